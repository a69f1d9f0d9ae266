import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { DocumentToSign, SignatoriesRequest } from '#model/signing/DocumentToSign';
import type { MessageRecord } from '#service/messages/MessageRecord';
import { askToConfirm } from '#view/windows/askToConfirm';
import { deadlineAfterExpiry } from './draftChecks';
import { illustrated } from './refusals';

type WindowAnswer = Parameters<SignatoriesRequest['sendMessage']>;

/** Has the user confirm who signs what, and by when. Never settles if a window is closed without an answer. */
export async function confirmSignatories(res: MessageRecord, esign: DocumentToSign[]): Promise<boolean> {
  const [isConfirmed, documents, remaining] = await new Promise<WindowAnswer>((resolve) =>
    vent.pub('esignature:confirm:signatories', { res, esign, sendMessage: (...answer) => resolve(answer) }),
  );
  if (!isConfirmed) return false;

  // the window can change deadlines
  const lateDeadline = deadlineAfterExpiry(documents, res.expiryDate);
  if (lateDeadline) {
    vent.pub('alert:event', lateDeadline);
    return false;
  }
  if (!documents.some(({ eSignatureDeadline: deadline }) => deadline && dateUtils.isPastTime(deadline))) return true;

  const { TITLE, CONTENT_FOR_OWNER, CONTENT_FOR_OWNER_CONFIRM } = Locale.ESIGNATURE.DEADLINE_SEND_PASS;
  const isToChange = await askToConfirm({
    title: TITLE,
    message: illustrated('icon-expired', CONTENT_FOR_OWNER),
    confirmText: CONTENT_FOR_OWNER_CONFIRM,
  });
  return isToChange && confirmSignatories(remaining, documents);
}
