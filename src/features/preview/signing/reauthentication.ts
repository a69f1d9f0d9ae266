// The round trip to the identity proxy. It runs at sign-in, before the rest of the preview is loaded.

import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { vent } from '#base/bus';
import { browserStorage } from '#base/storage/Items';
import { Locale } from '#locale/Locale';
import { isOwnAddress } from '#model/people/isOwnAddress';
import type { IdentityProxy } from '#model/signing/IdentityProxy';
import { proxyAddress } from '#service/portal/Discovery';
import { ownAddress } from '#service/session/storedSession';
import { visitProvider } from '#service/session/visitProvider';
import type { ReauthRequest } from '../events';
import { pendingSignatureKey } from './hasLeftToSign';

/** What the user was about to sign when they went to the proxy. */
interface PendingSignature {
  guid: string;
  name: string;
  emailAddress: string | undefined;
  route: string;
  /** A random value that the proxy returns. Without it, a link could make the user sign. */
  state: string;
}

/** Returns whether the proxy is being opened. */
export function reauthCall({ reauthType, reauthGuid, reauthAnswer }: ReauthRequest, proxy: IdentityProxy): boolean {
  const pending: PendingSignature = {
    guid: reauthGuid,
    name: reauthAnswer,
    emailAddress: ownAddress(),
    route: location.hash,
    state: crypto.getRandomValues(new Uint32Array(4)).join('-'),
  };
  const address = proxyAddress(proxy.url, undefined, { Reauth: reauthType, State: pending.state });
  if (!address) return false;
  // A frame of another site may have no storage. Then this page stays, as in the phone app, and remembers by itself.
  const storage = App.platform === 'web' ? browserStorage('sessionStorage') : undefined;
  storage?.setItem(pendingSignatureKey, JSON.stringify(pending));
  void visitProvider(address, !storage).then((query) => resume(pending, query));
  return true;
}

/** Continues the signature for which the user has left the page. */
export function checkReauth(): void {
  const { search } = location;
  const pending = takePending();
  if (pending || QueryString.has('ReauthToken')) QueryString.hideReauthentication();
  if (pending) resume(pending, search);
}

/** `query` is that of the address to which the proxy returned. */
function resume(pending: PendingSignature, query: string): void {
  const outcome = new URLSearchParams(query);
  // A "+" in the token is literal, not an encoded space.
  const token = new URLSearchParams(query.replaceAll('+', '%2B')).get('ReauthToken');
  if (pending.state !== outcome.get('State') || !isOwnAddress(pending.emailAddress)) return;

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
  const text = storage?.getItem(pendingSignatureKey);
  storage?.removeItem(pendingSignatureKey);
  return text ? JSON.parse(text) : undefined;
}
