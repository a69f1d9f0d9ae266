import { randomUUID } from 'node:crypto';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { serviceSettings } from '../settings.ts';
import { findDraft, findFile, findOwnFile } from '../vault/access.ts';
import { algorithms, digestOf } from '../vault/content.ts';
import { noteChange } from '../vault/events.ts';
import { extensionOf } from '../vault/fileKinds.ts';
import { addFile, setUploadedShare } from '../vault/files.ts';
import { readJsv } from '../vault/jsv.ts';
import { attach, type ChunkedContent, dashed, vaultOf } from '../vault/Vault.ts';

/** The service keeps every byte in memory, so it accepts no more than this in all. */
const storageLimit = 3_000_000_000;

/** Larger files get larger chunks, because the client waits before each post. */
const chunkSizeFor = ({ world }: Call, size: number): number =>
  world.chunkSize ?? Math.min(Math.max(Math.ceil(size / 40), 1_000_000), 25_000_000);

/** Content with one empty slot per chunk. An empty file still has one chunk. */
function emptyContent(call: Call, size: number): ChunkedContent {
  const chunkSize = chunkSizeFor(call, size);
  return { size, chunkSize, chunks: Array(Math.max(1, Math.ceil(size / chunkSize))).fill(undefined) };
}

/**
 * The byte range and upload URL of each chunk. The URLs are relative, because the client forces absolute ones to https
 * and drops their port.
 */
const planOf = ({ portal }: Call, kind: string, guid: string, { size, chunks, chunkSize = size }: ChunkedContent) =>
  chunks.map((_, i) => {
    const [byteStartIndex, byteEndIndex] = [i * chunkSize, Math.min(size, (i + 1) * chunkSize)];
    return {
      chunkNumber: i + 1,
      byteStartIndex,
      byteEndIndex,
      bytesSize: byteEndIndex - byteStartIndex,
      uploadUri: `/svc/${portal.code}/api/v1/upload/${kind}/${guid}/${i + 1}`,
    };
  });

/** Validates the chunk in a multipart request and stores it in its slot. A repeated chunk replaces itself. */
async function receive({ bytes, headers, params }: Call, { size, chunks, chunkSize = size }: ChunkedContent) {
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
  if (keptBytes(call) + size > storageLimit)
    throw new Refusal('800', 'The local service keeps no more than 3 GB of files. Restart or reset it to free them.');
}

const keptBytes = ({ world }: Call): number =>
  [...world.vaults.values()]
    .flatMap(({ files }) => [...files.values()])
    .reduce((sum, { size, chunks }) => sum + (chunks.length ? size : 0), 0);

function precreate(call: Call) {
  const draft = findDraft(call, call.body.messageGuid);
  const placeholders: Array<{ fileName: string; totalBytesLength: number }> = call.body.attachmentPlaceholders ?? [];
  return {
    attachmentPlaceholders: placeholders.map(({ fileName, totalBytesLength }) => {
      checkFile(call, fileName, totalBytesLength);
      const file = addFile(vaultOf(call), {
        ...emptyContent(call, totalBytesLength),
        ...{ fileName, uploadedBy: call.user.emailAddress, uploadDate: new Date().toISOString() },
      });
      attach(vaultOf(call), draft, file.guid);
      return { attachmentGuid: file.guid, fileName, chunks: planOf(call, 'chunk', file.guid, file) };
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
    const file = findOwnFile(call);
    await receive(call, file);
    if (file.chunks.every(Boolean)) noteChange(vaultOf(call), file);
  },
  'POST /hash': (call) => {
    const content = emptyContent(call, call.body.totalBytesLength);
    const hashToken = randomUUID();
    vaultOf(call).digests.set(hashToken, { owner: call.user.emailAddress, ...content });
    return { hashToken, chunks: planOf(call, 'hash', hashToken, content) };
  },
  'POST /upload/hash/{token}/{number}': (call) => receive(call, findDigest(call)),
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

/** Finds a file in any portal, whoever owns it. */
function findAnyFile({ world, params }: Call) {
  for (const vault of world.vaults.values()) {
    const file = vault.files.get(dashed(params.guid));
    if (file) return { vault, file };
  }
  throw new Refusal('907', 'There is no such file.', 404);
}

function describeFile(call: Call) {
  const { vault, file } = findAnyFile(call);
  const { guid, fileName, size, type, deadline, chunks } = file;
  const messages = [...vault.messages.values()].filter(({ fileGuids }) => fileGuids.includes(guid));
  const isComplete = chunks.length > 0 && chunks.every(Boolean);
  return {
    ...{ fileName, size, type, deadline },
    uploadedBytes: sizeOf(chunks),
    messageGuids: messages.map((message) => message.guid),
    sha256: isComplete ? digestOf('SHA2_256', chunks) : undefined,
  };
}

export const uploadControlRoutes: Routes = {
  'GET /files/{guid}': describeFile,
  'POST /files/{guid}': (call) => {
    const { vault, file } = findAnyFile(call);
    if (!file.simulatedContent) throw new Refusal('928', 'This file was not delivered with "uploaded".');
    setUploadedShare(file, file.simulatedContent, Number(call.body.uploaded));
    if (file.chunks.every(Boolean)) noteChange(vault, file);
  },
  'POST /uploads': ({ world, body: { chunkSize } }) => {
    if (!Number.isInteger(chunkSize) || chunkSize < 1) throw new Refusal('928', 'A chunk needs at least one byte.');
    world.chunkSize = chunkSize;
  },
};
