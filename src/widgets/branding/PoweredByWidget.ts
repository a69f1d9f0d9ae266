import { html } from 'lit-html';
import { store } from '#app/store';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';

/** Shows the "Powered by" logo if the portal configures one. Mounts itself on construction. */
export class PoweredByWidget extends Presenter {
  constructor(root: HTMLElement) {
    super(root, { state: ({ portal }) => portal, className: 'poweredBy' });
    this.mount();
  }

  protected template() {
    const { poweredByImage, poweredByLink } = store.getState().portal;
    if (!poweredByImage) return html``;
    const link = webAddress(poweredByLink);
    const image = html`<img class="penIcon" src=${poweredByImage} alt=${link ? new URL(link).hostname : ''}>`;
    return html`
      ${Locale.Login.POWERED_BY}
      ${link ? html`<a href=${link} target="_blank" rel="noopener">${image}</a>` : image}`;
  }
}
