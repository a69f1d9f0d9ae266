import { html, nothing } from 'lit-html';
import { ifDefined } from 'lit-html/directives/if-defined.js';
import { getPortalInfo } from '#app/portal/portalInfo';
import { store } from '#app/store';
import { webAddress } from '#base/webAddress';
import { Presenter } from '#view/Presenter';

/**
 * Shows the portal's banner in the header, or its icon and name on small screens and when there is no banner. Mounts on
 * construction.
 */
export class PortalBannerPresenter extends Presenter {
  /** The first banner URL received. Later changes are ignored. */
  private banner: string | undefined;
  private hasFailed = false;

  constructor(root: HTMLElement) {
    super(root, { state: ({ portal }) => portal });
    getPortalInfo();
    this.mount();
  }

  protected template() {
    const { penName = '', penIconSmall, penBanner, bannerLink } = store.getState().portal;
    this.banner ||= penBanner;
    const hasBanner = this.banner && !this.hasFailed;
    const size = hasBanner ? 'show-phone show-tablet' : '';
    return html`
      <a href=${ifDefined(webAddress(bannerLink))} target="_blank" rel="noopener">
        ${penIconSmall ? html`<img class="penIcon ${size}" src=${penIconSmall} width="48" height="48" alt="">` : nothing}
        ${
          hasBanner
            ? html`<img class="penBanner hide-phone hide-tablet" src=${this.banner} alt=${penName} @error=${this.onError}>`
            : nothing
        }
        <span class="portal-name ${size}">${penName}</span>
      </a>
      <div id="network-status-header"></div>`;
  }

  private onError(): void {
    this.hasFailed = true;
    this.update();
  }
}
