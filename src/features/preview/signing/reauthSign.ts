import { App } from '#app/App';
import { isSSOUser } from '#app/permissions/isSSOUser';
import { isInESignatures } from '#app/routing/currentRoute';
import { ModuleNames } from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { findAttachment } from '#model/files/attachmentsInfo';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ask } from '#service/transport/ask';
import { onRefusal } from '#view/onRefusal';
import { carryOut } from '#view/orders/carryOut';
import type { Preview } from '../Preview';
import { offerNext, onOutcome } from './outcome';
import { reauthenticate } from './proof';
import { signingNotices } from './refusals';

interface Windows {
  /** Whether the document is shown, or about to be. */
  isOpen(guid: string): boolean;
  /** Resolves once the document is shown, which after a page load may still take a while. */
  windowOf(guid: string): Promise<Preview>;
}

/** Signs with the token that the identity proxy has returned. */
export async function reauthSign(guid: string, name: string, windows: Windows): Promise<void> {
  if (!App.Globals.route) await new Promise((resolve) => vent.once('app:on:route', resolve));
  vent.pub('show:main:page:loader', Locale.ESIGNATURE.ESIGN_LOADING_MESSAGE_1);
  const order = { kind: 'signature', guid } as const;
  const answer = await carryOut(order, () => ask<object>((done) => ServiceAttachment.signAttachment(guid, name, done)));
  forgetDetails();
  vent.pub('hide:main:page:loader');
  const onSigned = () => void complete(guid, windows);
  if (answer.responseStatus)
    onRefusal(answer, () => reauthenticate(guid, name), { ...signingNotices(answer, onSigned), order });
  else onSigned();
}

async function complete(guid: string, windows: Windows): Promise<void> {
  const route = App.Globals.route ?? {};
  // A page that has stayed still has the window, and the route of a document opens it again.
  if (windows.isOpen(guid) || (isInESignatures() && route.guid))
    return onOutcome('signed', guid, await windows.windowOf(guid));

  await onOutcome('signed', guid);
  const isPreviewed = isSSOUser() && route.module === ModuleNames.Messages && route.guid;
  if (isPreviewed) previewWithMessage(guid);
  // The offer can also close the extension's window.
  if (isPreviewed && App.mode === 'chrome') return offerNext(await windows.windowOf(guid));
  const { ESIGNATURE_SUCCESS_TITLE: title, ESIGN_LOADING_COMPLETE: text } = Locale.ESIGNATURE;
  vent.pub('alert:event', { title, text });
}

/** Previews the document as soon as the open message lists it, unless the user goes elsewhere first. */
function previewWithMessage(guid: string): void {
  const unsubscribe = store.subscribe(check);
  vent.on('app:on:route', stop, check);
  vent.on('session:end', stop, check);
  check();

  function stop(): void {
    unsubscribe();
    vent.destroy(check);
  }

  function check(): void {
    if (!findAttachment(guid)) return;
    stop();
    vent.pub('preview:attachment:after:sso:reauth', guid);
  }
}
