// How a signer proves their identity: with the account password, the document's PIN, or at the identity proxy.

import { html } from 'lit-html';
import { createRef, ref } from 'lit-html/directives/ref.js';
import { App } from '#app/App';
import { isSSOUser } from '#app/permissions/isSSOUser';
import { versionCompare, versionLabel } from '#app/portal/buildGates';
import type { Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Discovery } from '#service/portal/Discovery';
import type { DiscoveryRecord } from '#service/portal/portalLookup';
import { ServiceAPI } from '#service/portal/ServiceAPI';
import { ownAddress } from '#service/session/storedSession';
import { askRenewing } from '#service/transport/ask';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { tellUndone } from '#view/orders/carryOut';
import type { Preview } from '../Preview';
import { showQuestion } from './question';

export type Proof = 'none' | 'password' | 'pin' | 'proxy';

/** The proof that the open document needs. Returns undefined after telling the user that it could not be found out. */
export async function chooseProof({ record, signal }: Preview, order: Order): Promise<Proof | undefined> {
  const hasProtection = versionCompare(MessagingAPI.buildVersion, versionLabel.T7) > 0;
  const options = record.file?.attachmentOptions ?? record.details?.attachmentOptions;
  const protection = hasProtection ? options?.fyeoType : 'Disabled';
  if (!App.portalPermissionsManager.forceESignatureReauthentication && protection !== 'AccountPassword')
    return protection === 'UniquePassword' ? 'pin' : 'none';

  if (!App.singleMode.enabled || !App.portalPermissionsManager.isSingleSignOnEnabled)
    return isSSOUser() ? 'proxy' : 'password';
  // In single mode the session was handed over, so it does not tell how the user signs in.
  const found = await askRenewing<DiscoveryRecord>(
    (done) => ServiceAPI.publicGetDiscoveryUserService(ownAddress() ?? '', App.getPref().penGuid, done),
    signal,
  );
  if (!found.responseStatus) return found.results?.length ? 'proxy' : 'password';
  tellUndone(order, found);
  return undefined;
}

export interface Secret {
  text: string;
  /** The question for a PIN stays open while the request runs. */
  closeQuestion(): void;
}

/** Resolves with undefined after Cancel, and never if the question is dismissed. */
export async function askSecret(proof: 'password' | 'pin', signal: AbortSignal): Promise<Secret | undefined> {
  const account = Locale.Reauth.SIGN_PASSWORD_ENTRY;
  const texts = proof === 'pin' ? Locale.ESIGNATURE.FYEO_ESIGN : { ...account, CONTENT: account.TEXT };
  const field = createRef<HTMLInputElement>();
  const { answer, close } = showQuestion(
    html`
      <label for="esign-password">${texts.CONTENT}</label>
      <input id="esign-password" type="password" autocomplete="off" placeholder=${texts.PASSWORD} ${ref(field)}>`,
    { title: texts.TITLE, confirmText: texts.CONFIRM, cancelText: texts.CANCEL, closeOnConfirm: proof !== 'pin' },
    signal,
  );
  return (await answer) ? { text: field.value?.value ?? '', closeQuestion: close } : undefined;
}

/** Sends the user to the identity proxy. The signature goes on with "sign:document:reauth". */
export function reauthenticate(guid: string, name: string): void {
  const { LOAD_SSO_MESSAGE, NO_CONNECTOR } = Locale.Reauth;
  const proxy = App.resourceController.getReauthIdPx('orvane');
  const request = { reauthType: 'esignature', reauthGuid: guid, reauthAnswer: name, reauthToken: false } as const;
  if (!proxy || !Discovery.reauthCall?.(request, proxy))
    vent.pub('alert:event', { title: NO_CONNECTOR.TITLE, text: NO_CONNECTOR.MESSAGE });
  // The phone app stays on this page, under the proxy's frame.
  else if (App.redirecting) vent.pub('show:main:page:loader', LOAD_SSO_MESSAGE);
}
