// The round trip to the identity proxy. It runs at sign-in, before the rest of the preview is loaded.

import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { vent } from '#base/bus';
import { browserStorage } from '#base/storage/Items';
import { Locale } from '#locale/Locale';
import { isOwnAddress } from '#model/people/isOwnAddress';
import type { IdentityProxy } from '#model/signing/IdentityProxy';
import { leaveForProxy } from '#service/portal/Discovery';
import { ownAddress } from '#service/session/storedSession';
import type { ReauthRequest } from '../events';

/** Kept in this tab while the user is at the proxy. */
interface PendingSignature {
  guid: string;
  name: string;
  emailAddress: string | undefined;
  route: string;
  /** A random value that the proxy returns. Without it, a link could make the user sign. */
  state: string;
}

const storageKey = 'pending-signature';

/** Returns whether the proxy is being opened. */
export function reauthCall({ reauthType, reauthGuid, reauthAnswer }: ReauthRequest, proxy: IdentityProxy): boolean {
  const storage = browserStorage('sessionStorage');
  if (!storage) return false;
  const pending: PendingSignature = {
    guid: reauthGuid,
    name: reauthAnswer,
    emailAddress: ownAddress(),
    route: location.hash,
    state: crypto.getRandomValues(new Uint32Array(4)).join('-'),
  };
  storage.setItem(storageKey, JSON.stringify(pending));
  return leaveForProxy(proxy.url, undefined, { Reauth: reauthType, State: pending.state });
}

/** Continues the signature for which the user went to the proxy. `query` is that of the address it returned to. */
export function checkReauth(query = location.search): void {
  const outcome = new URLSearchParams(query);
  // A "+" in the token is literal, not an encoded space.
  const token = new URLSearchParams(query.replaceAll('+', '%2B')).get('ReauthToken');
  const pending = takePending();
  if (token || pending) QueryString.hideReauthentication();
  if (!pending || pending.state !== outcome.get('State') || !isOwnAddress(pending.emailAddress)) return;

  if (pending.route) history.replaceState(history.state, '', pending.route);
  // After a page load, the sign-in page has already shown the error and removed it from the address.
  if (outcome.has('Error'))
    vent.pub('alert:event', { title: ' ', text: outcome.get('ErrorMsg') || Locale.ViewLogin.ATTEMPT_FAILED });
  else if (token) {
    App.reauthToken = token;
    vent.pub('sign:document:reauth', pending.guid, pending.name);
  }
}

function takePending(): PendingSignature | undefined {
  const storage = browserStorage('sessionStorage');
  const text = storage?.getItem(storageKey);
  storage?.removeItem(storageKey);
  return text ? JSON.parse(text) : undefined;
}
