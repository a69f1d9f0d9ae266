/*
 * Shows the offline text with a button to reconnect, and marks the surrounding banner container
 * for as long as it exists. It doesn't check the connection itself: a click only publishes the
 * request on the bus.
 */
import { html } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';

/** The banner in the page header while the connection is down. */
export class NetworkStatusBar extends Presenter {
  constructor(root: HTMLElement) {
    super(root, { className: 'banner icon-offline' });
    root.role = 'alert';
    const banner = root.closest('#portalBannerContainer');
    banner?.classList.add('disconnected');
    // The container outlives this bar, so the class has to be removed on teardown.
    this.stops.push(() => banner?.classList.remove('disconnected'));
    this.mount();
  }

  protected template() {
    const { HEADER_BAR_TEXT, RECONNECT } = Locale.InternetConnectionCheck;
    return html`${HEADER_BAR_TEXT} <button class="btn btn-text" @click=${this.onReconnectClicked}>${RECONNECT}</button>`;
  }

  private onReconnectClicked(): void {
    // The loader is published first, since a retry that ended at once would otherwise be followed
    // by a loader.
    vent.pub('show:main:page:loader', Locale.InternetConnectionCheck.RECONNECTING);
    vent.pub('retry:online:status', true);
  }
}
