import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { enterRequest, type Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { ownRecord, storedFullName } from '#model/signing/signerNames';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { askRenewing } from '#service/transport/ask';
import { encodePassword } from '#service/transport/encodePassword';
import { ServiceUser } from '#service/user/ServiceUser';
import { carryOut, tellUndone } from '#view/orders/carryOut';
import { displayName } from '../OpenDocument';
import type { Preview } from '../Preview';
import { isSignName } from '../window/SignPanels';
import { onOutcome } from './outcome';
import { askSecret, chooseProof, reauthenticate } from './proof';
import { signingNotices } from './refusals';
import { type PictureKind, SignatureConfirmWindow } from './SignatureConfirmWindow';

/** Checks the name, asks for the user's confirmation and proof, and signs the open document. */
export async function onESignature(preview: Preview): Promise<void> {
  if (!maySign(preview)) return;
  const { fullName } = preview.record;
  if (!preview.esignInPlace && !isSignName(fullName)) {
    const { ESIGNATURE_ERROR_TITLE: title, ERROR_MSG } = Locale.ESIGNATURE;
    const callback = () => preview.view.focus('#requireSign');
    vent.pub('alert:event', {
      title,
      message: fillHtml(fullName?.trim() ? ERROR_MSG.INCORRECT : ERROR_MSG.EMPTY),
      callback,
    });
    return;
  }

  const [isConfirmed, toChange] = await confirmSignature(preview);
  if (isConfirmed) await proveAndSign(preview, storedFullName(ownRecord()));
  else if (toChange) openDesigner(toChange, () => void onESignature(preview));
}

function maySign({ record, panels, isBusy, signal }: Preview): boolean {
  if (isBusy || signal.aborted) return false;
  const areBoxesFilled = record.counts !== undefined && record.counts.valid === record.counts.total;
  return panels.includes('name') || (panels.includes('boxes') && areBoxesFilled);
}

const orderOf = ({ record }: Preview): Order => ({ kind: 'signature', guid: record.guid, name: displayName(record) });

async function confirmSignature(preview: Preview): Promise<[isConfirmed?: boolean, toChange?: PictureKind]> {
  const { signal } = preview;
  preview.showLoader(Locale.Lists.LOADING, { isCancellable: false });
  const request = askRenewing<string>(ServiceUser.downloadUserSignature, signal);
  const picture = await enterRequest(request, orderOf(preview));
  preview.hideLoader();
  const dialog = new SignatureConfirmWindow({ imageData: typeof picture === 'string' ? picture : undefined });
  signal.addEventListener('abort', () => dialog.close());
  dialog.show();
  return new Promise((resolve) => dialog.on('close', (...choice) => resolve(choice)));
}

function openDesigner(kind: PictureKind, onClosed: () => void): void {
  vent.pub('open:popup:module', {
    title: Locale.ESIGNATURE.USER_ESIGNATURE_DESIGNER,
    route: { parts: { module: ModuleNames.Settings, guid: 'esignature', subAction: kind } },
    options: { designMode: true },
    onBeforeClose: (_, close) => vent.pub('user:signature:close', close),
    onClose() {
      vent.pub('user:signature:view:reset');
      onClosed();
    },
  });
}

async function proveAndSign(preview: Preview, name: string): Promise<void> {
  const { signal, record } = preview;
  if (signal.aborted) return;
  const showLoader = () => preview.showLoader(Locale.ESIGNATURE.ESIGN_LOADING_MESSAGE_1, { isCancellable: false });
  showLoader();
  const order = orderOf(preview);
  const proof = await enterRequest(chooseProof(preview, order), order);
  // Escape closes a question without a callback, so no loader may wait behind it.
  preview.hideLoader();
  if (!proof) return;
  if (proof === 'proxy') return reauthenticate(record.guid, name);
  const secret = proof === 'none' ? undefined : await askSecret(proof, signal);
  if (proof !== 'none' && !secret) return;

  showLoader();
  // The request outlives the window: the lists must learn of a signature in any case.
  const request = askRenewing((done) => {
    App.password = secret ? encodePassword(secret.text) : false;
    ServiceAttachment.signAttachment(record.guid, name, done);
  });
  const answer = await carryOut(order, () => request);
  forgetDetails();
  secret?.closeQuestion();
  preview.hideLoader();
  const onSigned = () => onOutcome('signed', record.guid, preview);
  if (!answer.responseStatus) await onSigned();
  else tellUndone(order, answer, signingNotices(answer, onSigned));
}
