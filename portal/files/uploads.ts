import { randomUUID } from 'node:crypto';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { serviceSettings } from '../settings.ts';
import { findDraft, findFile, findOwnFile } from '../vault/access.ts';
import { algorithms, digestOf } from '../vault/content.ts';
import { extensionOf } from '../vault/fileKinds.ts';
import { addFile } from '../vault/files.ts';
import { readJsv } from '../vault/jsv.ts';
import { dashed, vaultOf } from '../vault/Vault.ts';

const chunkSize = 1_000_000;

/** Creates one empty slot per chunk. An empty file still has one chunk. */
const chunkSlots = (size: number): Array<Buffer | undefined> =>
  Array(Math.max(1, Math.ceil(size / chunkSize))).fill(undefined);

/**
 * The byte range and upload URL of each chunk. The URLs are relative, because the client forces absolute ones to https
 * and drops their port.
 */
const planOf = ({ portal }: Call, kind: string, guid: string, size: number) =>
  chunkSlots(size).map((_, i) => {
    const [byteStartIndex, byteEndIndex] = [i * chunkSize, Math.min(size, (i + 1) * chunkSize)];
    return {
      chunkNumber: i + 1,
      byteStartIndex,
      byteEndIndex,
      bytesSize: byteEndIndex - byteStartIndex,
      uploadUri: `/svc/${portal.code}/api/v1/upload/${kind}/${guid}/${i + 1}`,
    };
  });

/** Validates the chunk in a multipart request and stores it in its slot. */
async function receive({ bytes, headers, params }: Call, chunks: Array<Buffer | undefined>, size: number) {
  const form = await new Response(new Uint8Array(bytes), { headers: { 'Content-Type': `${headers['content-type']}` } })
    .formData()
    .catch(() => undefined);
  const upload = form?.get('upload');
  const index = Number(params.number) - 1;
  if (!(upload instanceof Blob) || Number(form?.get('chunkNumber')) !== index + 1 || !(index in chunks))
    throw new Refusal('928', 'This is no chunk of the upload.');
  if (upload.size !== Math.min(size - index * chunkSize, chunkSize))
    throw new Refusal('928', 'This chunk has the wrong size.');
  chunks[index] = Buffer.from(await upload.arrayBuffer());
}

const sizeOf = (chunks: Array<Buffer | undefined>): number =>
  chunks.reduce((sum, chunk) => sum + (chunk?.length ?? 0), 0);

function checkFile(call: Call, fileName: string, size: number): void {
  const {
    secureEmail,
    secureLargeFiles,
    maxMessageFileSizeLimitBytes = 0,
    restrictedExtensions,
  } = serviceSettings(call);
  if (!secureEmail?.enabled && !secureLargeFiles?.enabled) throw new Refusal('1080', 'Secure mail is disabled.');
  if (size > maxMessageFileSizeLimitBytes) throw new Refusal('1081', 'This file is too large.');
  if (restrictedExtensions?.enabled && restrictedExtensions.extensions?.includes(extensionOf(fileName)))
    throw new Refusal('800', 'Files of this kind are not allowed.');
}

function precreate(call: Call) {
  const draft = findDraft(call, call.body.messageGuid);
  const placeholders: Array<{ fileName: string; totalBytesLength: number }> = call.body.attachmentPlaceholders ?? [];
  return {
    attachmentPlaceholders: placeholders.map(({ fileName, totalBytesLength }) => {
      checkFile(call, fileName, totalBytesLength);
      const file = addFile(vaultOf(call), {
        ...{ fileName, size: totalBytesLength, chunks: chunkSlots(totalBytesLength) },
        ...{ uploadedBy: call.user.emailAddress, uploadDate: new Date().toISOString() },
      });
      draft.fileGuids.push(file.guid);
      return { attachmentGuid: file.guid, fileName, chunks: planOf(call, 'chunk', file.guid, file.size) };
    }),
  };
}

function progress(call: Call) {
  const guids = [readJsv(call.query.get('attachmentGuids') ?? '')].flat();
  return {
    attachmentProgresses: guids.map((guid) => {
      const { file } = findFile(call, guid);
      const isComplete = file.chunks.every(Boolean);
      return {
        attachmentGuid: file.guid,
        uploadedBytes: sizeOf(file.chunks),
        totalBytes: file.size,
        status: isComplete ? 'Completed' : 'Uploading',
        chunkProgresses: file.chunks.map((chunk, i) => ({
          chunkNumber: i + 1,
          status: chunk ? 'Completed' : 'Created',
        })),
      };
    }),
  };
}

function findDigest(call: Call) {
  const digest = vaultOf(call).digests.get(dashed(call.params.token));
  if (digest?.owner !== call.user.emailAddress) throw new Refusal('907', 'There is no such calculation.');
  return digest;
}

export const uploadRoutes: Routes = {
  'POST /attachments/precreate': precreate,
  'GET /attachments/progress': progress,
  'POST /upload/chunk/{guid}/{number}': async (call) => {
    const { chunks, size } = findOwnFile(call);
    await receive(call, chunks, size);
  },
  'POST /hash': (call) => {
    const { totalBytesLength: size } = call.body;
    const hashToken = randomUUID();
    vaultOf(call).digests.set(hashToken, { owner: call.user.emailAddress, size, chunks: chunkSlots(size) });
    return { hashToken, chunks: planOf(call, 'hash', hashToken, size) };
  },
  'POST /upload/hash/{token}/{number}': async (call) => {
    const { chunks, size } = findDigest(call);
    await receive(call, chunks, size);
  },
  'GET /hash/{token}': (call) => {
    const { chunks } = findDigest(call);
    if (!chunks.every(Boolean)) throw new Refusal('800', 'Some chunks are missing.');
    const results = Object.keys(algorithms).map((hashAlgorithm) => ({
      hashAlgorithm,
      hashValue: digestOf(hashAlgorithm, chunks),
    }));
    return { results };
  },
};
