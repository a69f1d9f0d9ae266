import { pageUrl } from './pageUrl';
import { QueryString } from './QueryString';
import { isRegularWeb, servicecode } from './servicecode';

let isRedirecting = false;

/**
 * Call it before navigating. The back/forward cache could restore this page half initialized, or with what its last user has
 * read.
 */
function leaveNothingInCache(): void {
  window.addEventListener('pagehide', () => document.body.replaceChildren());
  window.addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
}

/** Portal URLs and navigation away from the page. */
export const pageAddress = {
  /** True once the page is navigating to another address. Nothing else should start then. */
  get redirecting(): boolean {
    return isRedirecting;
  },
  set redirecting(value: boolean) {
    isRedirecting = value;
  },

  /** A portal's URL, or the root URL without a code. False in a frame or the phone app, which have only one page. */
  getPortalUrl: (portalCode = ''): string | false => isRegularWeb() && `${location.origin}/${portalCode}`,

  /** Navigates to a portal, unless it is the current one. */
  assignPortal(portalCode: string): void {
    const address = pageAddress.getPortalUrl(portalCode);
    if (address && portalCode !== (servicecode() || '')) pageAddress.redirectTo(address);
  },

  /** Navigates to the root URL, which has no portal. */
  removePortal: (): void => pageAddress.assignPortal(''),

  /** Reloads the page for whoever comes next: without its route, its sign-on parameters and the user's address. */
  startAfresh(): void {
    QueryString.hideTokens();
    QueryString.hideAddress();
    leaveNothingInCache();
    location.replace(pageUrl(location.search));
  },

  /** Navigates to an external page. Only http(s) is allowed, because the URL may come from the service. */
  redirectTo(address: string): void {
    const { protocol, href } = new URL(address, location.href);
    if (!/^https?:$/.test(protocol)) return;
    isRedirecting = true;
    leaveNothingInCache();
    location.assign(href);
  },
};
