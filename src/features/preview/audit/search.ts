// The two ways to look for a document. Neither resolves once its signal has aborted.
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { type HashCalculation, type HashResult, ServiceHash } from '#service/attachments/ServiceHash';
import type { Answer, Failure } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';

export type SearchAnswer = Answer<{ results?: AttachmentRecord[] }>;

export const searchAttachmentHash = (hash: HashResult, signal: AbortSignal): Promise<SearchAnswer> =>
  askRenewing((done) => ServiceAttachment.searchAttachmentsHash(hash, done), signal);

/** Has the service hash the file, and searches for the first hash that it lists. */
export async function searchFile(file: Blob, signal: AbortSignal): Promise<SearchAnswer> {
  const calculation = await askRenewing<HashCalculation>(
    (done) => ServiceHash.preCreateHashCalculation({ totalBytesLength: file.size }, done),
    signal,
  );
  if (calculation.responseStatus) return calculation;

  const failedChunk = await uploadFile(file, calculation, signal);
  if (failedChunk) return failedChunk;

  const hashes = await askRenewing<{ results?: HashResult[] }>(
    (done) => ServiceHash.getHashCalculation({ hashToken: calculation.hashToken }, done),
    signal,
  );
  if (hashes.responseStatus) return hashes;
  const hash = hashes.results?.[0];
  return hash ? searchAttachmentHash(hash, signal) : {};
}

/** Posts all chunks at once. Resolves with the first failure, or with nothing once all have arrived. */
function uploadFile(file: Blob, { hashToken, chunks = [] }: HashCalculation, signal: AbortSignal) {
  return new Promise<Failure | undefined>((resolve) => {
    const posts = chunks.map(async ({ chunkNumber, byteStartIndex, byteEndIndex, uploadUri: url }) => {
      const chunk = { hashToken, chunkNumber, blob: file.slice(byteStartIndex, byteEndIndex), url, signal };
      const answer = await askRenewing<object>((done) => ServiceHash.uploadHashCalculationChunk(chunk, done), signal);
      if (answer.responseStatus) resolve(answer);
    });
    void Promise.all(posts).then(() => resolve(undefined));
  });
}
