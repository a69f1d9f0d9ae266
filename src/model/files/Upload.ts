import { vent } from '#base/bus';
import { GuidMap } from '#base/GuidMap';
import { isSameGuid } from '#base/guid';
import type { AttachmentProgress } from '#service/attachments/attachmentDownload';
import type { AttachmentPlaceholder } from '#service/messages/oneMessage';
import type { UIAttachment } from './UIAttachment';

/** A file that the user chose for the message being composed. */
export interface ChosenFile {
  fileName: string;
  /** With its leading dot; empty when the name has no extension. */
  fileExt: string;
  fileSize: number;
  /** The size as display text. */
  size: string;
  /** A new client guid for every file. It becomes the key of the upload record. */
  dataFileGuid: string;
  file: Blob;
  totalBytesLength: number;
  /** The file is a document for signature. */
  signable: boolean;
}

/** A file that comes from a mailbox or a drive. */
interface FetchedFile {
  name: string;
  mime: string;
  /** Guid of the "retrieving" tile that this file replaces. */
  originalGuid?: string;
  /** The message that was being composed when the file was chosen. Defaults to the current one. */
  messageGuid?: string;
}

export interface Base64File extends FetchedFile {
  /** Standard Base64, without a data URL prefix. */
  data: string;
}

export interface RemoteFile extends FetchedFile {
  /** The download address. */
  file: string;
}

/** One file handed to the upload engine. It waits for its placeholder, transfers, or is completed, failed or deleted. */
export interface UploadFileRecord {
  /**
   * The record key: the client guid of a chosen file, or the server guid of a file built from data. Until its
   * placeholder arrives, a file from data has the guid of its "retrieving" tile.
   */
  dataFileGuid: string;
  /** When the engine took the file. */
  date: Date;
  fileName: string;
  fileExt?: string;
  fileSize: number;
  totalBytesLength: number;
  signable: boolean;
  /** The message that was being composed when the engine took the file. Absent until there is a first message. */
  messageGuid?: string;
  /** The message's subject, if it was sent while the file was uploading. */
  sentWith?: string;
  /** The server guid, known once the placeholder has arrived. */
  attachmentGuid?: string;
  /** The bytes and the chunk plan. Both are released when the record is completed, failed or deleted. */
  file?: Blob;
  attachmentData?: AttachmentPlaceholder;
  /** The bytes sent so far, as last published. */
  currentBytes?: number;
  /** The service holds every byte, and a new document for signature has its type. */
  completed?: boolean;
  completedTime?: Date;
  uploadFailed?: boolean;
  deleted?: boolean;
}

/** The last known progress of a file that another page or device is uploading. */
export interface IncompleteFile extends AttachmentProgress {
  /** When the service was first seen to hold this number of bytes. */
  since: number;
  /** There was no progress for a minute. */
  uploadFailed?: boolean;
}

export interface UploadProgress {
  /** The record key for this page's uploads, the server guid for all others. */
  guid: string;
  /** From 0 to 1; exactly 1 means complete. */
  value: number;
  currentBytes: number;
}

/** A tile whose type has changed. An upload comes without `attachmentInfo`, so that it is derived anew. */
export type MovedAttachment = Omit<UIAttachment, 'attachmentInfo'> & Partial<Pick<UIAttachment, 'attachmentInfo'>>;

declare module '#base/bus' {
  interface AppEvents {
    // --- Handled by the upload engine ---
    'add:attachment': [file: ChosenFile];
    'upload:base64:attachment': [file: Base64File];
    'upload:file:attachment': [file: RemoteFile];
    /** Files that are added from now on belong to this message. */
    'set:upload:message:guid': [messageGuid: string];
    /** The message is no longer composed: its failed files are not the user's concern any more. */
    'end:upload:message': [];
    /** Takes a record key or a server guid. */
    'remove:attachment': [guid: string];
    'remove:attachment:by:message:guid': [messageGuid: string];
    /** Changes the file's type at the service: to a document for signature when `signable` is set, else to a file. */
    'move:attachment': [attachment: UIAttachment];
    /** Asks the service for the progress of all of this page's uploads. */
    'progress:attachment': [];
    /** Asks the service once for the progress of one file. */
    'progress:singleattachment': [attachmentGuid: string];
    /** Queues the file for the next poll. Only files with a visible tile are polled. */
    'progress:attachment:loop': [attachmentGuid: string];
    /** More tiles may have become visible. */
    'progress:loop:check': [];
    /** Answered inside the publish. */
    'get:all:attachments:complete': [answer: (isComplete: boolean) => void];

    // --- Published by the upload engine ---
    'attachment:progress': [progress: UploadProgress];
    /** May come more than once for a file, as may the next event. */
    'attachment:uploaded': [recordKey: string];
    'all:attachments:uploaded': [];
    /** The upload has failed for good. */
    'attachment:error': [recordKey: string];
    'attachment:removed': [guid: string];
    'attachment:moved': [attachment: MovedAttachment];
    /** A file built from data has received its placeholder. */
    'add:base64:attachment': [record: UploadFileRecord];
  }
}

declare module '#app/Globals' {
  interface Globals {
    /** Guid of the file in the preview; empty or absent when none is open. */
    currentViewingGuid?: string;
  }
}

type Tile = Pick<UIAttachment, 'guid' | 'dataFileGuid'>;

/** The state of the upload engine. Every feature may read it; only the upload feature writes the tables and `clean`. */
export const Upload = {
  /** The message being composed; false before the first one. */
  msgGuid: false as string | false,
  /** True while no upload is pending. */
  clean: true,
  /** The records by record key. */
  fileData: new GuidMap<UploadFileRecord>(),
  /** The record keys by server guid. */
  fileHash: new GuidMap<string>(),
  /** Uploads of other pages and devices, by server guid. */
  incompleteFile: new GuidMap<IncompleteFile>(),
  /** Uploads that have ended with an earlier page of this user, who has been told of them, by server guid. */
  lost: new GuidMap<true>(),

  initMsg(messageGuid: string): void {
    Upload.msgGuid = messageGuid;
    vent.pub('set:upload:message:guid', messageGuid);
  },

  endMsg: (): void => vent.pub('end:upload:message'),

  uploadBase64Attachment(file: Base64File): void {
    vent.pub('upload:base64:attachment', file);
  },

  /** The record for a record key or a server guid. */
  recordOf(guid: string | undefined): UploadFileRecord | undefined {
    if (!guid) return undefined;
    return Upload.fileData.get(Upload.fileHash.get(guid) ?? guid);
  },

  /** The message's records that are not deleted, including those that have no placeholder and so are in no draft. */
  recordsOf(messageGuid: string): UploadFileRecord[] {
    return [...Upload.fileData.values()].filter(
      (record) => !record.deleted && isSameGuid(record.messageGuid, messageGuid),
    );
  },

  /** The guid that requests must carry: the server guid of an upload once it has one, else the tile's own. */
  findGuid({ guid, dataFileGuid }: Tile): string {
    return Upload.recordOf(dataFileGuid ?? guid)?.attachmentGuid ?? guid;
  },

  /** Whether this page is transferring the file, or waiting for its placeholder. */
  stillUploading({ guid, dataFileGuid }: Partial<Tile>): boolean {
    const record = Upload.recordOf(dataFileGuid ?? guid);
    return record !== undefined && !record.completed && !record.uploadFailed && !record.deleted;
  },

  /** Whether the file won't arrive, as this page knows of its own uploads, and the service's progress shows of others. */
  hasFailed(guid: string): boolean {
    if (Upload.lost.has(guid)) return true;
    return (Upload.recordOf(guid) ?? Upload.incompleteFile.get(guid))?.uploadFailed === true;
  },
};
