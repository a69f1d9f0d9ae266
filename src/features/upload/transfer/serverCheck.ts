// Asks the service how far this page's own uploads are. On iOS a post may end without the page being told.
import { device } from '#app/platform/deviceBridge';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Upload, type UploadFileRecord } from '#model/files/Upload';
import type { AttachmentProgress } from '#service/attachments/attachmentDownload';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { completeRecord, hasPendingRecords, signalOf } from '../records';
import { request } from '../request';
import type { FileProgress } from './FileProgress';

const iosCheckInterval = 12_000;

/** What each running transfer does with the result of a check. */
const watchers = new Map<UploadFileRecord, (entry: AttachmentProgress) => void>();
let timer: ReturnType<typeof setInterval> | undefined;

/** The share of a file that the service holds, from 0 to 1. */
export function shareOf({ status, uploadedBytes, totalBytes }: AttachmentProgress): number {
  if (status === 'Completed') return 1;
  return totalBytes > 0 ? uploadedBytes / totalBytes : 0;
}

/** Resolves with undefined if the query fails. */
export async function queryProgress(guids: string[]): Promise<AttachmentProgress[] | undefined> {
  const answer = await request<{ attachmentProgresses?: AttachmentProgress[] }>((done) =>
    ServiceAttachment.getAttachmentsUploadProgress(guids, done),
  );
  return answer.responseStatus ? undefined : (answer.attachmentProgresses ?? []);
}

async function queryProgressOf(guid: string): Promise<AttachmentProgress | undefined> {
  const [entry] = (await queryProgress([guid])) ?? [];
  return isSameGuid(entry?.attachmentGuid, guid) ? entry : undefined;
}

/** Passes the results of the file's checks to `progress`. Resolves when one finds the whole file at the service. */
export function watchServerProgress(record: UploadFileRecord, progress: FileProgress): Promise<void> {
  return new Promise((resolve) => {
    watchers.set(record, (entry) => (shareOf(entry) === 1 ? resolve() : progress.raiseTo(entry.uploadedBytes)));
    signalOf(record).addEventListener('abort', () => {
      watchers.delete(record);
      if (!hasPendingRecords()) stopServerChecks();
    });
  });
}

/** A failed file is not checked: the user has been told that it is lost, so it must not turn up as complete. */
export async function checkProgress(record: UploadFileRecord): Promise<void> {
  if (!record.attachmentGuid || record.deleted || record.uploadFailed) return;
  const entry = await queryProgressOf(record.attachmentGuid);
  if (!entry || record.deleted) return;
  if (record.completed) completeRecord(record);
  else watchers.get(record)?.(entry);
}

export function checkAllProgress(): void {
  for (const record of Upload.fileData.values()) void checkProgress(record);
}

/** On iOS, restarts the periodic check, so that it runs only while no post starts. */
export function postponeServerChecks(): void {
  if (device()?.platform.toLowerCase() !== 'ios') return;
  stopServerChecks();
  if (hasPendingRecords()) timer = setInterval(() => vent.pub('progress:attachment'), iosCheckInterval);
}

export function stopServerChecks(): void {
  clearInterval(timer);
}
