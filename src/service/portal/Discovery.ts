import { App, provide } from '#app/App';
import '#app/launch/pageAddress';
import '#app/preferences/preferences';
import { QueryString } from '#app/launch/QueryString';
import { setting } from '#app/settings';
import { isEmail } from '#base/isEmail';
import { browserStorage } from '#base/storage/Items';
import { openSignOnFrame } from '../session/openSignOnFrame';
import type { PortalRecord } from './PortalRecord';

/** Outside accounts that have a button of their own. */
export type KnownProvider = 'microsoft' | 'google' | 'facebook';

/** The page's portal, and the way to those who sign people in elsewhere. */
export interface Discovery {
  /** The portal as the directory tells it; nothing until it is found. */
  discoveryData?: PortalRecord | undefined;
  /** The user is choosing among portals: a closed one is then no reason to stop. */
  fromSSOSelection?: boolean;
  /**
   * Whether the people of a portal sign in at its identity proxy. Unless it is only asked, the browser then leaves for
   * that page.
   */
  idProxyCheck(portal: PortalRecord, isOnlyAsked?: boolean): boolean;
  /**
   * The same where the user did not ask for it. It happens once: who comes back without a session sees the form and
   * reads why.
   */
  signOnByItself(portal: PortalRecord): boolean;
  /** The known provider that a name means, in any letter case. */
  parseIdProxy(name: string): KnownProvider | false;
  /** Leaves for the provider, where the owner of the address signs in. */
  userAuthCheck(authenticator: { name: string }, emailAddress: string, provider: string): void;
}

declare module '#app/App' {
  interface Application {
    Discovery: Discovery;
  }
}

declare module '#app/settings' {
  interface Settings {
    /** Under which name the identity proxy takes the provider; "Provider" unless given. */
    PROVIDER_KEY?: string;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Who signed the user in: an outside provider, or "trackleaf" for the portal's own password. */
    ssoType?: string;
  }
}

const known: KnownProvider[] = ['microsoft', 'google', 'facebook'];

/** Holds the route from which the page left by itself, until somebody is signed in. */
const attempt = 'sign-on';
const attempts = () => browserStorage('sessionStorage');

const hasSignOn = ({ ssoEnabled, ssoProxyUrl, urls }: PortalRecord) =>
  Boolean(ssoEnabled && (urls.IdProxy || ssoProxyUrl));

export const Discovery: Discovery = {
  idProxyCheck(portal, isOnlyAsked) {
    const { urls, ssoProxyUrl = '', ssoProxyGuid } = portal;
    if (isOnlyAsked || !hasSignOn(portal)) return hasSignOn(portal);
    return urls.IdProxy ? leaveForProxy(urls.IdProxy) : leaveForProxy(ssoProxyUrl, ssoProxyGuid);
  },

  signOnByItself(portal) {
    const storage = attempts();
    if (!storage || storage.getItem(attempt) !== null || QueryString.has('Error') || !hasSignOn(portal)) return false;
    storage.setItem(attempt, location.hash);
    return Discovery.idProxyCheck(portal);
  },

  parseIdProxy: (name) => known.find((id) => id === name.toLowerCase()) ?? false,

  userAuthCheck({ name }, emailAddress, provider) {
    App.setPref({ emailAddress, ssoType: provider });
    const address = Discovery.discoveryData?.urls.IdProxy;
    if (address) leaveForProxy(address, undefined, { [setting('PROVIDER_KEY') ?? 'Provider']: name });
  },
};

/** Goes back to the route from which the page left by itself; the identity proxy knows nothing of it. */
export function restoreRoute(): void {
  const route = !location.hash && attempts()?.getItem(attempt);
  if (route) history.replaceState(history.state, '', route);
}

/** Somebody has signed in or out: next time the page may leave by itself again. */
export const endSignOn = (): void => attempts()?.removeItem(attempt);

/** Opens an identity proxy, which sends the browser back with a session in the address. */
function leaveForProxy(address: string, proxyGuid?: string, more: Record<string, string> = {}): boolean {
  const { penGuid, penCode, emailAddress = '' } = App.getPref();
  if (!penGuid) return false;
  const proxy = new URL(address, location.href);
  const add = (name: string, value: string | false | undefined) => value && proxy.searchParams.set(name, value);
  const isOnPhone = App.platform === 'mobile';
  const { discoveryData } = Discovery;

  if (proxyGuid) add('IdPXGuid', proxyGuid);
  else {
    add('ServiceGuid', penGuid);
    // the people of a portal with single sign-on say there who they are
    if (!discoveryData || !hasSignOn(discoveryData)) add('EmailAddress', isEmail(emailAddress) && emailAddress);
  }
  if (!isOnPhone && !QueryString.has('Client')) add('Client', 'webapp');
  for (const [name, value] of Object.entries(more)) add(name, value);
  const page = penCode && App.getPortalUrl(penCode);
  add('Url', page && page + QueryString.appendUrl());

  if (isOnPhone) openSignOnFrame(proxy.href);
  else App.redirectTo(proxy.href);
  return true;
}

provide({ Discovery, isChoosingPortal: () => Discovery.fromSSOSelection === true });
