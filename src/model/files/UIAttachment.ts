import { App } from '#app/App';
import { convertBytes } from '#base/bytes';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageStatus } from '#service/messages/MessageRecord';
import { nameOrAddress } from '../people/contactNames';
import { type SigningState, signingState } from '../signing/signingState';
import { extensionOf, fileLook, isDocument } from './fileLook';
import { Upload } from './Upload';

/** What `formatAttachment` accepts: a service record, an upload, a file of a connected mailbox, or its own result. */
export interface AttachmentSource extends Partial<Omit<AttachmentRecord, 'fileSize' | 'status'>> {
  status: string;
  /** "?" while the file is being fetched from a mailbox or a drive. */
  fileSize?: number | '?';
  /** The key of the upload record, for a file that this page added. */
  dataFileGuid?: string;
  /** The extension of an upload, without its dot. */
  fileExt?: string;
  /** Added as, or turned into, a document for signature. */
  signable?: boolean;
  /** Moved between files and documents while composing. */
  isDraft?: boolean;
  /** A file of the parent message in a forward or a reply; `isSelected` says whether it is sent along. */
  isForward?: boolean;
  isReply?: boolean;
  isSelected?: boolean;
  /** The mailbox that holds a file of type "basic". */
  source?: 'outlook' | 'gmail';
  mimeType?: string;
  esignatureCompleted?: boolean;
  /** Fields given here win over those derived from the record. */
  attachmentInfo?: Partial<AttachmentInfo>;
  /** The service record behind a list row. It supplies the fields that the row lacks. */
  originalData?: AttachmentRecord;
}

export interface AttachmentInfo {
  /** Display text; absent for a status that has none. */
  status: string | undefined;
  /** The extension in upper case, or the text for an unknown one. */
  ext: string;
  /** The uploader's display name. */
  uploadedBy: string;
  uploadedByEmail: string;
  /** The upload date as the service sent it. */
  date: string | undefined;
  /** The upload date as display text. */
  uploadDate: string;
}

export interface AttachmentMeta extends SigningState {
  displayName: string;
  /** The icon's class. */
  fileIcon: string;
  /** The icon is the generic one, so the tile writes the extension on it. */
  isUnknownFile: boolean;
  isCreated: boolean;
  isUploading: boolean;
  isCompleted: boolean;
  isExpired: boolean;
  /** Both are also true when the user has lost access. */
  isDeleted: boolean;
  isRecalled: boolean;
  /** The upload will not be completed. */
  uploadFailed: boolean;
}

/** The record behind an attachment tile. It is shared and never modified: a change makes a new record. */
export interface UIAttachment extends AttachmentSource {
  /** The server guid, or the record key of an upload. Requests take `Upload.findGuid`. */
  guid: string;
  /** The server guid; absent for uploads. */
  oguid?: string;
  /** Always whole; `meta.displayName` is what a tile shows. */
  fileName: string;
  /** Lower case: "created", "uploading", "retrieving", "completed", "active", "deleted", "recalled" or "expired". */
  status: string;
  /** Lower case: "normal", "esignature", or "basic" for a file of an unencrypted mail. */
  type: string;
  fileSize: number | '?';
  totalBytesLength: number | '?';
  /** The size as display text. */
  size: string;
  originalFileExtension: string;
  canPreview: boolean;
  isEsignature: boolean;
  /** A document whose signing state is shown. False in a message that is expired, recalled or shredded. */
  isEsignable: boolean;
  isForward: boolean;
  isReply: boolean;
  isSelected: boolean;
  /** A link or unlink request is under way. */
  isLinking?: boolean;
  /** The user has deleted the file, and the service has yet to confirm it. */
  isRemoving?: boolean;
  /** The host page has decided that the file is sent along, so the user can't untick it. */
  isTickLocked?: boolean;
  /** The message is protected and has not been unlocked. */
  isLocked: boolean;
  isUploading: boolean;
  isRetrieving: boolean;
  /** Upload progress in whole percent. */
  uploadingValue?: number;
  /** One of the files of the thread's other messages. */
  isAdditionalItem?: boolean;
  attachmentInfo: AttachmentInfo;
  options: {
    /** The password that opens the file; empty when none is known. */
    fyeoPassword: string;
    messageStatus: MessageStatus | '';
    /** False in a compose list, absent when the record was formatted outside any list. */
    readonly?: boolean;
  };
  meta: AttachmentMeta;
}

export interface FormatRequest {
  attachment: AttachmentSource;
  fyeoPassword?: string;
  messageStatus?: MessageStatus | '';
  readonly?: boolean;
  isLocked?: boolean;
}

/** Builds the record of a tile. The argument is not modified, and formatting a result again gives the same record. */
export function formatAttachment(request: FormatRequest): UIAttachment {
  const { attachment, fyeoPassword = '', messageStatus = '', readonly, isLocked = false } = request;
  const { originalData, dataFileGuid } = attachment;
  const guid = attachment.guid ?? dataFileGuid ?? '';
  const fileName = attachment.fileName ?? originalData?.fileName ?? '';
  const fileSize = attachment.fileSize ?? originalData?.fileSize ?? 0;
  const status = attachment.status.toLowerCase();
  const type = attachment.signable ? 'esignature' : (attachment.type?.toLowerCase() ?? 'normal');
  const extension = extensionOf(fileName).toUpperCase();
  const isEsignature = isDocument({ type });

  return formatAttachmentExtra({
    messageStatus,
    attachment: {
      ...attachment,
      ...(guid !== dataFileGuid && { oguid: guid }),
      ...(isEsignature && documentFields(attachment)),
      guid,
      fileName,
      status,
      type,
      fileSize,
      totalBytesLength: fileSize,
      size: fileSize === '?' ? '?' : convertBytes(fileSize, true),
      originalFileExtension: attachment.originalFileExtension || originalData?.originalFileExtension || extension,
      canPreview: attachment.canPreview === true && fileSize !== '?',
      isEsignature,
      isForward: !readonly && attachment.isForward === true,
      isReply: !readonly && attachment.isReply === true,
      isSelected: !readonly && attachment.isSelected === true,
      isLocked,
      isUploading: status === 'uploading',
      isRetrieving: status === 'retrieving',
      attachmentInfo: { ...attachmentInfoOf(attachment, extension), ...attachment.attachmentInfo },
      options: { fyeoPassword, messageStatus, readonly },
    },
  });
}

/** Returns a copy with `meta` and `isEsignable` derived anew from the record, the message status and the route. */
function formatAttachmentExtra(request: {
  attachment: Omit<UIAttachment, 'meta' | 'isEsignable'>;
  messageStatus?: MessageStatus | '';
}): UIAttachment {
  const { attachment, messageStatus } = request;
  const { status, hasAccess } = attachment;
  const { name, icon } = fileLook(attachment);
  const signing = isDocument(attachment) ? signingState(attachment, messageStatus, App.Globals.route) : undefined;
  const hasLostAccess = hasAccess !== undefined && !hasAccess;
  return {
    ...attachment,
    isEsignable: signing !== undefined,
    meta: {
      displayName: name,
      fileIcon: icon,
      isUnknownFile: icon === 'file-icon-unknown',
      isCreated: status === 'created',
      isUploading: status === 'uploading',
      isCompleted: status === 'completed',
      isExpired: status === 'expired',
      isDeleted: status === 'deleted' || hasLostAccess,
      isRecalled: status === 'recalled' || hasLostAccess,
      uploadFailed: (status === 'created' || status === 'uploading') && Upload.hasFailed(attachment.guid),
      ...signing,
    },
  };
}

/** Returns a copy whose upload is marked as finished. Any status but "completed" changes nothing. */
export function updateAttachmentStatus({ attachment, status }: { attachment: UIAttachment; status: string }) {
  if (status !== 'completed') return attachment;
  const meta = { ...attachment.meta, isCreated: false, isUploading: false, isCompleted: true, uploadFailed: false };
  return { ...attachment, status, isUploading: false, meta } satisfies UIAttachment;
}

/** The state classes of a tile, in the form that `classMap` takes. */
export function cssClasses(attachment: UIAttachment): Record<string, boolean> {
  const { type, canPreview, isEsignable, isSelected, options, meta } = attachment;
  return {
    normal: type === 'normal',
    esignature: type === 'esignature',
    basic: type === 'basic',
    'enable-preview': canPreview,
    'disable-preview': !canPreview,
    expired: meta.isExpired,
    deleted: meta.isDeleted,
    'fail-upload': meta.uploadFailed,
    unselected: options.readonly === false && !isSelected,
    esignable: isEsignable,
    esigned: meta.isEsigned === true,
    declined: meta.isDeclined === true,
    viewer: meta.isViewer === true,
  };
}

function documentFields({ eSignatureDeclined, esignatureCompleted, trackingSummary, originalData }: AttachmentSource) {
  const required = trackingSummary?.totalESignaturesRequired;
  return {
    eSignatureDeclined: eSignatureDeclined ?? originalData?.eSignatureDeclined,
    esignatureCompleted: esignatureCompleted ?? (required !== undefined && required === trackingSummary?.totalEsigned),
  };
}

function attachmentInfoOf(attachment: AttachmentSource, extension: string): AttachmentInfo {
  const { status, uploadedBy = '', uploadDate } = attachment;
  const statusTexts: Record<string, string | undefined> = Locale.Trackleaf.ATTACHMENT_STATUS;
  return {
    status: statusTexts[status.toUpperCase()],
    ext: extension || Locale.Trackleaf.UNKNOWN,
    uploadedBy: uploadedBy && nameOrAddress(uploadedBy),
    uploadedByEmail: uploadedBy,
    date: uploadDate,
    uploadDate: dateUtils.getDateTime(uploadDate),
  };
}

export const isUnfinished = ({ meta }: UIAttachment): boolean => meta.isCreated || meta.isUploading;
