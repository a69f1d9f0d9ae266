/*
 * Turns an attachment record into a row of the e-signature list and finds the next row to sign.
 * `itemRefactor` lays the results of several helpers over the common base fields: `trackingOf`
 * gives the counts, and `rowState` the tile's classes and note. `signedOf` condenses the user's
 * own part into one value, which goes into the row and also, through `rowState`, into `ownState`.
 * `findNextUnsigned` works on finished rows and relies on the signing fields that `itemRefactor`
 * copied into them.
 */
import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import { Folders, ModuleNames } from '#app/routing/route';
import { dateUtils } from '#base/dates/dateUtils';
import { isGuid, isSameGuid } from '#base/guid';
import type { ListRow } from '#list/rows/ListItem';
import { Locale } from '#locale/Locale';
import {
  type FileTileRow,
  getBaseResult,
  getBaseSummary,
  getRecipientsList,
  isTrackingAllowed,
} from '#model/files/fileListRow';
import { fileLook } from '#model/files/fileLook';
import { getSignByDeadlineText } from '#model/signing/deadlineTexts';
import { countText, getPercentageValue } from '#model/tracking/counts';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { Data } from '#service/user/userSettings';

/** A summary is a text such as "2 of 3" or "Disabled"; it is absent while there is nothing to count. */
interface DocumentTracking {
  signedSummary?: string;
  previewedSummary?: string;
  downloadedSummary?: string;
  signedPercentage?: number;
  previewedPercentage?: number;
  downloadedPercentage?: number;
  trackingDisabled?: boolean;
}

export interface EsignatureListRow extends FileTileRow, DocumentTracking {
  /** False while the user has to sign; else the date of the user's signature, "declined" or "viewer". */
  signed: string | false;
  eSignatureRequired?: boolean;
  eSignatureDeadline?: string;
  meta: FileTileRow['meta'] & { eSignNote?: string };
}

interface RowState {
  classes: string[];
  note?: string;
}

/** Builds a row of the e-signature list without modifying the record. */
export function itemRefactor(record: AttachmentRecord): EsignatureListRow {
  const base = getBaseResult(record);
  const tracking = trackingOf(record);
  const { extension, icon } = fileLook(record);
  const isSentFolder = App.Globals.route?.folder === Folders[ModuleNames.ESignatures]?.byName.Sent;
  const name = isSentFolder ? getRecipientsList(record) : base.name;
  const { classes, note } = rowState(record);
  // The percentage stays absent without a summary, but falls back to 0 when a summary yields none.
  // For guests, `isTrackingDisabled: true` takes the place of all these values in `meta`.
  const trackingBar = {
    trackingSummaryCaption: tracking.signedSummary,
    trackingSummaryPercentage: record.trackingSummary && (tracking.signedPercentage ?? 0),
    isTrackingDisabled: tracking.trackingDisabled ?? false,
  };
  return {
    ...base,
    ...tracking,
    name,
    displayName: name,
    fileType: extension,
    signed: signedOf(record),
    eSignatureRequired: record.eSignatureRequired,
    eSignatureDeadline: record.eSignatureDeadline,
    meta: {
      dateFormatted: dateUtils.getShortDate(base.date),
      iconClass: icon,
      tileClass: classes.join(' '),
      eSignNote: note,
      ...(isGuest(Data.settings) ? { isTrackingDisabled: true } : trackingBar),
    },
  };
}

/** The first document below the given one that the user can still sign. */
export function findNextUnsigned(rows: ReadonlyArray<ListRow<EsignatureListRow>>, guid: string): string | false {
  // An unknown guid gives index -1 and so the answer false. The search does not wrap round to the
  // rows above.
  const index = rows.findIndex((row) => isSameGuid(row.guid, guid));
  const isToSign = (row: ListRow<EsignatureListRow>) =>
    !row.isHeading &&
    isGuid(row.guid) &&
    row.eSignatureRequired &&
    row.status === 'completed' &&
    !dateUtils.isPastTime(row.eSignatureDeadline);
  return index >= 0 && (rows.slice(index + 1).find(isToSign)?.guid ?? false);
}

function signedOf({ eSignatureRequired, dateSigned, eSignatureDeclined }: AttachmentRecord): string | false {
  // A signature that is still required outranks any date or refusal on the record; after that, a
  // date outranks a refusal.
  if (eSignatureRequired) return false;
  return dateSigned || (eSignatureDeclined ? 'declined' : 'viewer');
}

function trackingOf(record: AttachmentRecord): DocumentTracking {
  if (!record.trackingSummary) {
    // An empty result means that there is nothing to count yet, whereas a record that may not be
    // tracked says so in its summaries.
    if (isTrackingAllowed(record)) return {};
    const { DISABLED } = Locale.Common;
    const signedSummary = record.hasAccess ? DISABLED : undefined;
    return { trackingDisabled: true, signedSummary, previewedSummary: DISABLED, downloadedSummary: DISABLED };
  }
  const { totalRecipients = 0, totalEsigned = 0, totalESignaturesRequired: required = 0 } = record.trackingSummary;
  // The later spread wins, so with 2 of 3 required signatures given, the signed fields come from
  // these counts and not from `getBaseSummary`.
  return {
    ...(totalRecipients > 0 && getBaseSummary(record)),
    ...(required > 0 && {
      signedSummary: countText(totalEsigned, required),
      signedPercentage: getPercentageValue(totalEsigned, required),
    }),
  };
}

function rowState(record: AttachmentRecord): RowState {
  const { trackingSummary: summary, status, hasAccess } = record;
  // Missing totals count as 0, so a summary that requires no signature passes as all signed (0 ===
  // 0). A record without a summary passes too, which is why `completed` also asks for the summary.
  const areAllSigned = (summary?.totalESignaturesRequired ?? 0) === (summary?.totalEsigned ?? 0);
  const completed = summary && areAllSigned ? ['esign-completed'] : [];
  // Expiry is tested first, so an expired record without access becomes `expired`, not `deleted`.
  // Neither state gets a note or `esignable`.
  if (status === 'Expired') return { classes: ['expired', ...completed] };
  if (!hasAccess) return { classes: ['deleted', ...completed] };
  const { classes, note } = ownState(signedOf(record), areAllSigned ? undefined : record.eSignatureDeadline);
  // If the user has signed and 3 of 3 signatures are in, the classes are `esigned esign-completed
  // esignable`.
  return { classes: [...classes, ...completed, 'esignable'], note };
}

/** `deadline` is absent once everybody has signed. */
function ownState(signed: string | false, deadline: string | undefined): RowState {
  const { SIGN, SIGNED_AT, SIGNED_ON, SIGN_DECLINE, PASSED_SIGN_NOTE } = Locale.ESIGNATURE.ESIGN_TILE;
  if (signed === 'declined') return { classes: ['declined'], note: SIGN_DECLINE };
  if (signed && signed !== 'viewer') {
    const prefix = dateUtils.isLessThanOneDayAgo(signed) ? SIGNED_AT : SIGNED_ON;
    return { classes: ['esigned'], note: prefix + dateUtils.getShortDate(signed) };
  }
  // Only false and "viewer" get this far, so a passed deadline does not change the tile of
  // somebody who has signed or declined.
  const classes = signed ? ['viewer'] : [];
  if (dateUtils.isPastTime(deadline)) return { classes: [...classes, 'deadline-passed'], note: PASSED_SIGN_NOTE };
  if (signed) return { classes };
  return { classes, note: deadline ? getSignByDeadlineText(deadline) : SIGN };
}
