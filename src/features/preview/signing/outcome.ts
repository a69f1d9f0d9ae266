import { html } from 'lit-html';
import { App } from '#app/App';
import { Portal } from '#app/platform/Portal';
import { currentMailbox, isInESignatures, isInMessages, isViewing } from '#app/routing/currentRoute';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { askAborting } from '../opening/requests';
import type { Preview } from '../Preview';
import { isBesideSheet } from '../window/placement';
import { announce, pause, refreshLists, updateSheet, waitForNotifications } from './announcements';
import { showQuestion } from './question';

/** Milliseconds after a signature at which the sheet beside the document is set up again. */
const sheetDelay = 2000;

/**
 * What follows once the service has counted the user's signature or decline. `preview` is the document's window, if it
 * had one; if that has closed meanwhile, only the lists are told.
 */
export async function onOutcome(
  outcome: 'signed' | 'declined',
  guid: string,
  preview?: Preview,
  declineReason = '',
): Promise<void> {
  const hasSigned = outcome === 'signed';
  if (preview && !preview.signal.aborted) {
    preview.endSurface();
    preview.change({ [outcome]: new Date().toISOString(), esign: false, declineReason });
    updateSheet(guid);
    if (hasSigned && isBesideSheet()) return reopenBesideSheet(preview);
  }
  announce(outcome, guid);
  if (preview) await waitForNotifications(preview);
  // Before the offer, because Escape dismisses it without a callback.
  refreshLists();
  if (!preview || preview.signal.aborted) return;
  if (hasSigned) await offerNext(preview);
  else await preview.reopen();
}

async function reopenBesideSheet(signed: Preview): Promise<void> {
  vent.pub('sign:attachment');
  const preview = await signed.reopen();
  if (!preview?.record.showWithTl) return;
  const { guid, esign, fyeoPassword } = preview.record;
  preview.change({ esignUpdate: true });
  await pause(sheetDelay, preview.signal);
  if (preview.signal.aborted) return;
  vent.pub('init:trackleaf:view');
  const signers = await askAborting((done) => ServiceAttachment.getSignatures(guid, done), preview.signal);
  if (!signers.responseStatus) vent.pub('set:trackleaf:file:view:options', { guid, esign, fyeoPassword });
}

/** The next document that the user has to sign, in the list of documents or in the open message. */
function findNextDocument(guid: string): string | false {
  let next: string | false = false;
  const take = (found: string | false) => {
    next = found;
  };
  if (App.singleMode.enabled) return false;
  if (isInESignatures()) vent.pub('esignature:list:find:next:unsign', guid, take);
  else if ((isInMessages() || currentMailbox()) && isViewing()) vent.pub('message:view:get:next:esign', guid, take);
  return next;
}

/**
 * Tells the signer that the document is signed, and where they can go on. The window lacks the signature, so whoever stays
 * in it gets the document anew.
 */
export async function offerNext(preview: Preview): Promise<void> {
  const next = findNextDocument(preview.record.guid);
  const texts = Locale.ESIGNATURE;
  const question = {
    title: texts.ESIGNATURE_SUCCESS_TITLE,
    confirmText: texts.ESIGN_OPTION_BUTTON_2,
    cancelText: next ? texts.ESIGN_OPTION_BUTTON_1_TO_NEXT : texts.ESIGN_OPTION_BUTTON_1,
    hideCloseIcon: true,
    escapecallback: () => void preview.reopen(),
  };
  const { answer } = showQuestion(html`<p>${texts.ESIGN_LOADING_MESSAGE_3}</p>`, question, preview.signal);
  if (await answer) await preview.reopen();
  else moveOn(preview, next);
}

function moveOn(preview: Preview, next: string | false): void {
  if (!next && App.isChrome) Portal.close();
  if (App.singleMode.enabled) void preview.reopen();
  else if (isInESignatures())
    App.setRoute({ action: next ? ModuleAction.View : null, guid: next || null, subAction: null });
  else if (next) vent.pub('preview:attachment:limit', next, '.msg-attachments', preview.record.fyeoPassword);
  else preview.closeWithItem();
}
