import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import { Folders, ModuleNames } from '#app/routing/route';
import { bytesToSize } from '#base/bytes';
import { dateUtils } from '#base/dates/dateUtils';
import { bareGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import type {
  AttachmentOptions,
  AttachmentRecord,
  AttachmentTrackingSummary,
  FileStatus,
} from '#service/attachments/AttachmentRecord';
import { Data } from '#service/user/userSettings';
import { getContactName } from '../people/contactNames';
import { isOwnAddress } from '../people/isOwnAddress';
import { nameOf } from '../people/nameOf';
import { countText, getPercentageValue } from '../tracking/counts';
import { isConfidentialAttachment, isFYEOAttachment } from './attachmentRules';
import { fileLook } from './fileLook';

/** The fields that rows of the Files list and of the e-signature list share. */
export interface BaseFileRow {
  /** Without dashes, as in routes. */
  guid: string;
  /** "Normal" or "ESignature". */
  type: string;
  /** The uploader's display name or, in the Sent folder of Files, the recipients. */
  name: string;
  /** The file name; for a document, without its extension. */
  subject: string;
  /** The size as display text. */
  size: string;
  fileSize: number;
  status: Lowercase<FileStatus>;
  /** The upload date, by which lists group and sort. */
  date: string;
  expiryDate?: string;
  canPreview?: boolean;
  attachmentOptions?: AttachmentOptions;
  hasAccess?: boolean;
  uploadedBy: string;
  /** The service record, unmodified. */
  originalData: AttachmentRecord;
}

/** A summary is a text such as "2 of 3", "N/A" or "Disabled"; it is absent while the service reports no tracking. */
export interface FileTracking {
  seenSummary?: string;
  previewedSummary?: string;
  downloadedSummary?: string;
  printedSummary?: string;
  previewedPercentage?: number;
  downloadedPercentage?: number;
  printedPercentage?: number;
  trackingSummary: AttachmentTrackingSummary | false;
  /** Tracking is off for the portal or the file, or is not shared with this user. */
  trackingDisabled?: boolean;
}

/** What a tile of either list shows. */
export interface FileTileRow extends BaseFileRow {
  displayName: string;
  /** The extension in lower case; may be empty. */
  fileType: string;
  isChecked?: boolean;
  showTrackingDetails?: boolean;
  meta: {
    dateFormatted: string;
    iconClass: string;
    /** The row's states, such as "expired" and "deleted", separated by blanks. */
    tileClass: string;
    /** The label and the fill of the tile's tracking bar. Guests get neither. */
    trackingSummaryCaption?: string;
    trackingSummaryPercentage?: number;
    isTrackingDisabled: boolean;
    isSelected?: boolean;
  };
}

export interface FileListRow extends FileTileRow, FileTracking {}

export const getRecipientsList = ({ recipients = [] }: AttachmentRecord): string => recipients.map(nameOf).join(', ');

export function getBaseResult(record: AttachmentRecord): BaseFileRow {
  const { type, fileSize, expiryDate, canPreview, attachmentOptions, hasAccess, uploadedBy } = record;
  return {
    guid: bareGuid(record.guid),
    type,
    name: getContactName(uploadedBy),
    subject: fileLook(record).name,
    size: bytesToSize(fileSize),
    fileSize,
    status: record.status.toLowerCase() as Lowercase<FileStatus>,
    date: record.uploadDate,
    expiryDate,
    canPreview,
    attachmentOptions,
    hasAccess,
    uploadedBy,
    originalData: record,
  };
}

export function getBaseSummary({ trackingSummary = {} }: AttachmentRecord) {
  const { totalPreviewed = 0, totalDownloaded = 0 } = trackingSummary;
  const total = recipientCount(trackingSummary);
  return {
    previewedSummary: countText(totalPreviewed, total),
    previewedPercentage: getPercentageValue(totalPreviewed, total),
    downloadedSummary: countText(totalDownloaded, total),
    downloadedPercentage: getPercentageValue(totalDownloaded, total),
  };
}

/** Whether the user may see this file's tracking, whether or not the service has reported any. */
export function isTrackingAllowed({ attachmentOptions = {}, uploadedBy }: AttachmentRecord): boolean {
  const { trackingEnabled = false, trackingShared = false } = attachmentOptions;
  const isVisible = trackingShared || isOwnAddress(uploadedBy);
  return App.portalPermissionsManager.isMessageTrackingEnabled && trackingEnabled && isVisible;
}

export const FileListHelpers = {
  getPercent: countText,
  getPercentageValue,
  getRecipientsList,
  getBaseResult,
  getBaseSummary,
  isTrackingAllowed,
};

/** Builds a row of the Files list without modifying the record. */
export function fileListRow(record: AttachmentRecord): FileListRow {
  const base = getBaseResult(record);
  const tracking = trackingOf(record);
  const { extension, icon } = fileLook(record);
  const name = isSentFolder() ? getRecipientsList(record) : base.name;
  return {
    ...base,
    ...tracking,
    name,
    displayName: name,
    fileType: extension,
    meta: {
      dateFormatted: dateUtils.getShortDate(base.date),
      iconClass: icon,
      tileClass: tileClassOf(base, tracking),
      ...(isGuest(Data.settings) ? { isTrackingDisabled: true } : trackingBarOf(tracking)),
    },
  };
}

/** A file without recipients counts against a total of 1. */
const recipientCount = ({ totalRecipients }: AttachmentTrackingSummary) => totalRecipients || 1;

function isSentFolder(): boolean {
  return App.Globals.route?.folder === Folders[ModuleNames.Files]?.byName.Sent;
}

function trackingOf(record: AttachmentRecord): FileTracking {
  const { trackingSummary } = record;
  if (trackingSummary && App.portalPermissionsManager.isMessageTrackingEnabled) {
    const { totalSeen = 0, totalPrinted = 0 } = trackingSummary;
    const total = recipientCount(trackingSummary);
    const printed = isGuest(Data.settings)
      ? { printedSummary: Locale.Common.NOT_AVAILABLE }
      : { printedSummary: countText(totalPrinted, total), printedPercentage: getPercentageValue(totalPrinted, total) };
    return { trackingSummary, seenSummary: countText(totalSeen, total), ...getBaseSummary(record), ...printed };
  }
  if (isTrackingAllowed(record)) return { trackingSummary: false };
  const { DISABLED } = Locale.Common;
  return {
    trackingSummary: false,
    trackingDisabled: true,
    seenSummary: DISABLED,
    previewedSummary: DISABLED,
    downloadedSummary: DISABLED,
    printedSummary: DISABLED,
  };
}

function trackingBarOf({ seenSummary, trackingSummary: summary, trackingDisabled = false }: FileTracking) {
  return {
    trackingSummaryCaption: seenSummary,
    trackingSummaryPercentage: summary
      ? getPercentageValue(summary.totalSeen ?? 0, recipientCount(summary))
      : undefined,
    isTrackingDisabled: trackingDisabled,
  };
}

function tileClassOf(row: BaseFileRow, { trackingDisabled }: FileTracking): string {
  const isExpired = row.status === 'expired';
  const classes = [
    isExpired && 'expired',
    !isExpired && !row.hasAccess && 'deleted',
    (isFYEOAttachment(row) || isConfidentialAttachment(row)) && 'fyeo',
    trackingDisabled && 'tracking-disabled',
  ];
  return classes.filter(Boolean).join(' ');
}
