import { App, provide } from '../App';
import { QueryString } from './QueryString';
import { isRegularWeb, servicecode } from './servicecode';

type PageAddress = typeof pageAddress;

declare module '../App' {
  interface Application extends PageAddress {
    /** The page is on its way to another address: nothing else starts now. */
    redirecting: boolean;
  }
}

/** Portals by the page's address, and the ways to leave the page. */
const pageAddress = {
  /** Address of a portal's page, or of the page without a portal; false in a frame and on phones, which have one page. */
  getPortalUrl: (portalCode = ''): string | false => isRegularWeb() && `${location.origin}/${portalCode}`,

  /** Opens a portal's page, unless it is this one. */
  assignPortal(portalCode: string): void {
    const address = pageAddress.getPortalUrl(portalCode);
    if (address && portalCode !== (servicecode() || '')) pageAddress.redirectTo(address);
  },

  /** Opens the page without a portal. */
  removePortal: (): void => pageAddress.assignPortal(''),

  /** Loads the page anew without its route, and without what a sign-on has left in the address. */
  startAfresh(): void {
    QueryString.hideTokens();
    location.replace(location.pathname + location.search);
  },

  /** Leaves for a page of another program. The address may come from the service, so that only pages are opened. */
  redirectTo(address: string): void {
    const { protocol, href } = new URL(address, location.href);
    if (!/^https?:$/.test(protocol)) return;
    App.redirecting = true;
    // the browser's Back button may bring this page as it was left, half started
    window.addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
    location.assign(href);
  },
};

provide({ ...pageAddress, redirecting: false });
