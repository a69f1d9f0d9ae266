import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { isWindowOpen } from '#view/windows/isWindowOpen';
import type { Preview } from '../Preview';

/** After a change notice: if somebody has signed the open document, offers to open it again. */
export function offerRefresh(preview: Preview): void {
  const { guid } = preview.record;
  forgetDetails();
  ServiceAttachment.searchESignaturesSingle({ filter: { attachmentGuids: [guid] } }, (answer) => {
    if (preview.signal.aborted || answer.responseStatus || answer.results.length !== 1) return;
    const file = answer.results[0]!;
    if (!isSameGuid(file.guid, guid)) return;
    const { file: before, details } = preview.record;
    // The record of a document that was opened again is older than its details.
    const signedBefore = Math.max(
      before?.trackingSummary?.totalEsigned ?? Number.POSITIVE_INFINITY,
      details?.trackingSummary?.totalEsigned ?? 0,
    );
    preview.change({ file });
    if ((file.trackingSummary?.totalEsigned ?? 0) <= signedBefore || preview.record.ignoresChanges) return;
    // Once the user has entered the PIN or the reason that a question asks for, the offer would be out of date. While a
    // signature is under way, the notice may be about that signature.
    if (isWindowOpen() || preview.isOccupied) return;

    const { TITLE, USER_UNKNOWN_CONTENT, OK, CLOSE } = Locale.ESIGNATURE.REFRESH_SIGNED;
    vent.pub('confirm:event', {
      title: TITLE,
      text: USER_UNKNOWN_CONTENT,
      confirmText: OK,
      cancelText: CLOSE,
      callback: (isConfirmed) => isConfirmed && preview.reopen(),
    });
  });
}
