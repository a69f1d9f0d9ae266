/*
 * Turns an attachment record into plain data for the details area: labelled rows with tooltips,
 * and totals with a count and a percentage. Both functions derive a prefix, DOCUMENT or FILE, from
 * `isDocument` and build text and tooltip keys from it, so such a key needs an entry for both
 * prefixes. They keep no state and read the locale anew on each call.
 */
import { convertBytes } from '#base/bytes';
import { convertGuid, isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { getContactName } from '#model/people/contactNames';
import { countText } from '#model/tracking/counts';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { CellKind } from '../grid/Grid';
import { dateFact, type Fact, retentionFact } from '../parts/facts';
import { percentOf, type Total } from '../parts/totals';
import { statusTip, titled } from '../tooltips/tooltips';
import { fileTitle } from './fileTitle';

/** The details of a file or document. Guests get no tracking number. */
export function fileFacts(details: AttachmentRecord, isDocument: boolean, isGuest: boolean): Fact[] {
  const { Tooltips, ...texts } = Locale.Trackleaf;
  const { guid, fileName, status = '' } = details;
  const item = isDocument ? 'DOCUMENT' : 'FILE';
  const date = dateFact(details.uploadDate);
  // The table is keyed in upper case. A status without an entry is shown as the service sent it.
  const statusText = lookUp(texts.ATTACHMENT_STATUS, status.toUpperCase()) ?? status;
  // The last dot decides: `a.tar.gz` gives GZ. `README` gives undefined, which the format row
  // turns into the text for an unknown format.
  const extension = /\.([^.]+)$/.exec(fileName)?.[1]?.toUpperCase();
  // The shares can belong to other assets, so the right one is found by guid. Its `unshareDate`
  // serves as the expiry if the record has no `expiryDate`.
  const ownShare = details.shares?.find(({ assetGuid }) => isSameGuid(assetGuid, guid));
  const rows: Array<Fact | false> = [
    { label: texts.METHOD, value: fileTitle(isDocument), tip: titled(Tooltips[`${item}_METHOD`]) },
    {
      className: 'tl-status',
      label: texts.STATUS,
      value: statusText,
      tip: statusTip(`${item}_STATUS`, status === 'Completed' ? 'active' : status),
    },
    { label: texts.UPLOADED_ON, value: date, tip: titled(Tooltips[`${item}_DATE`]) },
    {
      label: texts.UPLOADED_BY,
      value: getContactName(details.uploadedBy),
      tip: titled(Tooltips[`${item}_BY`]),
    },
    {
      label: texts.FORMAT,
      value: isDocument ? texts.PDF_ESIGN : (extension ?? texts.UNKNOWN),
      tip: titled(Tooltips[`${item}_FORMAT`]),
    },
    { label: texts.SIZE, value: convertBytes(details.fileSize, true), tip: titled(Tooltips.FILE_SIZE) },
    isDocument && {
      label: texts.DEADLINE,
      value: dateFact(details.eSignatureDeadline),
      tip: titled(Tooltips.DOCUMENT_DEADLINE),
    },
    {
      label: texts.EXPIRY,
      value: dateFact(details.expiryDate ?? ownShare?.unshareDate),
      tip: titled(Tooltips.MESSAGE_EXPIRY),
    },
    { label: texts.ARCHIVED, value: dateFact(details.lastArchiveDate), tip: titled(Tooltips[`${item}_ARCHIVE`]) },
    { label: texts.RETENTION, value: retentionFact(details.retentionDate), tip: titled(Tooltips.MESSAGE_RETENTION) },
    !isGuest && {
      className: 'tl-guid guid-row',
      label: texts[`${item}_ID`],
      value: convertGuid(guid),
      tip: titled(Tooltips[`${item}_GUID`]),
      support: { kind: isDocument ? 'document' : 'file', id: guid, date, status: statusText },
    },
  ];
  // Rows that do not apply stand in the list as false: the deadline of a file, and the tracking
  // number for a guest.
  return rows.filter((row) => row !== false);
}

/** The totals of a file or document, from the service's own counters. */
export function fileTotals({ trackingSummary, canPreview }: AttachmentRecord, isDocument: boolean): Total[] {
  const texts = Locale.Trackleaf;
  const item = isDocument ? 'DOCUMENT' : 'FILE';
  // Without a summary there are zero recipients, and that alone makes every total below read as
  // not available.
  const { totalRecipients = 0, totalESignaturesRequired = 0, ...counts } = trackingSummary ?? {};
  const unknown = { count: Locale.Common.NOT_AVAILABLE, percent: 0, label: '0%' };
  // For 2 of 3 the label is "66%", as it is rounded down. A missing counter counts as 0, and a
  // percentage of 0 leaves the label empty.
  const figures = (count = 0, total = totalRecipients) => {
    const percent = percentOf(count, total);
    return { count: countText(count, total), percent, label: percent ? `${Math.floor(percent)}%` : '' };
  };
  // `known` is used only if there are recipients and it is not false. In the other cases the
  // figures for "not available" are spread in.
  const total = (kind: CellKind, title: string, known: typeof unknown | false): Total => ({
    kind,
    title,
    ...((totalRecipients > 0 && known) || unknown),
  });
  // Signatures are measured against those required, not against the recipients. The override has
  // to come after the figures to replace their percentage and label; the count stays "0 of 0".
  const signed = {
    ...figures(counts.totalEsigned, totalESignaturesRequired),
    // a document that needs no signature is complete
    ...(totalESignaturesRequired === 0 && { percent: 100, label: '100%' }),
  };
  // Only an explicit false rules out the preview. It then makes both the previewed and the printed
  // total unavailable, while downloads still count.
  const isPreviewable = canPreview !== false;
  return [
    total('previewed', texts[`${item}_PREVIEWED`], isPreviewable && figures(counts.totalPreviewed)),
    total('downloaded', texts[`${item}_DOWNLOADED`], figures(counts.totalDownloaded)),
    ...(isDocument ? [total('esigned', texts.DOCUMENT_ESIGNED, signed)] : []),
    total('printed', texts[`${item}_PRINTED`], isPreviewable && figures(counts.totalPrinted)),
  ];
}
