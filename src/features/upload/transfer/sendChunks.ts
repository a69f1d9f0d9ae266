import { App } from '#app/App';
import type { UploadFileRecord } from '#model/files/Upload';
import { postChunk } from '#service/attachments/postChunk';
import type { AttachmentPlaceholder } from '#service/messages/oneMessage';
import { currentSessionToken } from '#service/session/storedSession';
import { failure } from '#service/transport/answer';
import { failRecord, signalOf } from '../records';
import { ChunkQueue, type PostResult, pause } from './ChunkQueue';
import { FileProgress } from './FileProgress';
import { postponeServerChecks, watchServerProgress } from './serverCheck';

type UploadChunk = NonNullable<AttachmentPlaceholder['chunks']>[number];

const queue = new ChunkQueue();
/** For a drive that is away for a moment. */
const rereadDelay = 3000;

/** Resolves when the service holds every chunk, or the record is no longer pending. A lost chunk fails the record. */
export async function sendChunks(record: UploadFileRecord, { chunks = [] }: AttachmentPlaceholder): Promise<void> {
  const signal = signalOf(record);
  const progress = new FileProgress(record, signal);
  const sent = chunks.map(async (chunk, index) => {
    const isStored = await queue.send({ index, signal, post: () => post(record, chunk, progress) });
    if (!isStored) failRecord(record);
  });
  await Promise.race([Promise.all(sent), watchServerProgress(record, progress)]);
}

async function post(record: UploadFileRecord, chunk: UploadChunk, progress: FileProgress): Promise<PostResult> {
  const { chunkNumber, bytesSize, byteStartIndex, byteEndIndex, uploadUri } = chunk;
  const bytes = await bytesOf(record, byteStartIndex, byteEndIndex).catch(() => undefined);
  const token = currentSessionToken();
  const count = progress.countPost();
  postponeServerChecks();
  const answer =
    bytes &&
    (await postChunk({
      address: uploadUri,
      bytes,
      fields: { attachmentGuid: record.attachmentGuid ?? '', chunkNumber },
      signal: signalOf(record),
      onProgress: (share) => count(share * bytesSize),
    }).catch(() => undefined));

  const { status, responseStatus } = answer ?? { ...failure(0, ''), status: 0 };
  const isStored = status === 200 && !responseStatus;
  count(isStored ? bytesSize : 0);
  if (status === 0) await failIfUnreadable(record, byteStartIndex);
  const isExpired = status === 401 || Number(responseStatus?.errorCode) === 811;
  return { isStored, readyToRetry: isExpired ? renewSession(token) : undefined };
}

/** A browser never reads a file again that was saved, moved or unplugged since it was chosen: no retry would help. */
async function failIfUnreadable(record: UploadFileRecord, start: number): Promise<void> {
  const isReadable = () =>
    bytesOf(record, start, start + 1)
      .then((byte) => byte?.arrayBuffer())
      .then(Boolean, () => false);
  if (await isReadable()) return;
  await pause(rereadDelay, signalOf(record));
  if (!(await isReadable())) failRecord(record);
}

/** Resolves when there is a newer session than the one of `refusedToken`, which may be so already. */
async function renewSession(refusedToken: string | undefined): Promise<void> {
  if (refusedToken !== currentSessionToken()) return;
  await new Promise<void>((resolve) => App.checkSessionExpiredAPI(failure('811', ''), resolve));
}

/** A slice of a browser's file stays on disk. A file of the phone app's shell is no `Blob`, and has to be read. */
async function bytesOf({ file }: UploadFileRecord, start: number, end: number): Promise<Blob | undefined> {
  const slice = file?.slice(start, end);
  if (!slice || slice instanceof Blob) return slice;
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(new Blob([reader.result as ArrayBuffer], { type: 'application/octet-stream' }));
    reader.onerror = reject;
    reader.readAsArrayBuffer(slice);
  });
}
