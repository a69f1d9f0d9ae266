import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { askRenewing } from '#service/transport/ask';
import { isWindowOpen } from '#view/windows/isWindowOpen';
import type { Preview } from '../Preview';
import { isMessageMode } from '../window/placement';

/** Milliseconds after an opening in which no refresh is offered: the preview itself causes a change notice. */
const quietTime = 10_000;

/** After a change notice: learns at once who has declined, and offers to open a document again that somebody has signed. */
export function followChange(preview: Preview): void {
  const { record, opening, signal } = preview;
  // The answer reaches the preview and the sheet by "api:get:signatures:complete", like that of any other caller.
  if (record.details) void askRenewing((done) => ServiceAttachment.getSignatures(record.guid, done), signal);
  const isQuiet = Date.now() - opening.startedAt < quietTime;
  if (isMessageMode() && !isQuiet && !record.ignoresChanges) offerRefresh(preview);
}

function offerRefresh(preview: Preview): void {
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
      answersAtOnce: true,
      callback: (isConfirmed) => isConfirmed && preview.reopen(),
    });
  });
}
