import { vent } from '#base/bus';
import type { SignatoriesRequest } from '#model/signing/DocumentToSign';
import { showDeadlineDatepicker } from '#widgets/files/draft/deadline';
import { RequiredSignatoriesConfirmWindow } from './RequiredSignatoriesConfirmWindow';

/** Shows the signatories window and carries out what the user chooses in it. `signal` closes it. */
export function showSignatories(request: SignatoriesRequest, signal: AbortSignal): void {
  if (signal.aborted) return;
  const dialog = new RequiredSignatoriesConfirmWindow(request);
  const close = () => dialog.close();
  signal.addEventListener('abort', close);

  dialog.on('close', (choice?) => {
    signal.removeEventListener('abort', close);
    const { res, esign } = dialog;
    if (choice?.action === 'send') request.sendMessage(true, esign, res);
    if (choice?.action === 'design')
      vent.pub(
        'init:compose:esignature:design',
        choice.file,
        res.to.map(({ email }) => email),
      );
    if (choice?.action === 'deadline')
      showDeadlineDatepicker({
        ...choice.file,
        onDone(eSignatureDeadline) {
          const documents = esign.map((file) => (file === choice.file ? { ...file, eSignatureDeadline } : file));
          showSignatories({ ...request, res, esign: documents }, signal);
        },
      });
  });
  dialog.show();
}
