import { createHash } from 'node:crypto';
import { makePdf, makePicturePdf } from '../bytes/pdf.ts';
import { extensionOf, isImage, mimeOf } from './fileKinds.ts';
import type { StoredFile } from './Vault.ts';

/** Maps the API's hash algorithm names to Node's. */
export const algorithms: Record<string, string> = {
  SHA2_256: 'sha256',
  SHA2_512: 'sha512',
  SHA3_256: 'sha3-256',
  SHA3_512: 'sha3-512',
};

export const storedChunks = (chunks: Array<Buffer | undefined>): Buffer[] =>
  chunks.filter((chunk) => chunk !== undefined);

export function digestOf(algorithm: string, chunks: Array<Buffer | undefined>): string {
  const hash = createHash(algorithms[algorithm] ?? 'sha256');
  for (const chunk of storedChunks(chunks)) hash.update(chunk);
  return hash.digest('hex');
}

export function rememberVersion(file: StoredFile, data: Buffer): void {
  file.versionDigests ??= new Set();
  for (const algorithm of Object.keys(algorithms))
    file.versionDigests.add(`${algorithm}:${digestOf(algorithm, [data])}`);
}

/** Whether the uploaded bytes, or a version that was handed out, have this digest. */
export const hasDigest = ({ chunks, versionDigests }: StoredFile, algorithm: string, digest: string): boolean =>
  versionDigests?.has(`${algorithm}:${digest}`) || digestOf(algorithm, chunks) === digest;

export interface Content {
  data: Buffer;
  name: string;
  type: string;
}

export const contentOf = ({ chunks, fileName }: StoredFile): Content => ({
  data: Buffer.concat(storedChunks(chunks)),
  name: fileName,
  type: mimeOf(fileName),
});

function linesOf({ data, type }: Content): string[] {
  const text = data.toString();
  if (type.startsWith('text/')) return text.split(/\r?\n/);
  // The sample docx files are uncompressed, so their XML can be searched directly.
  const paragraphs = [...text.matchAll(/<w:t>([^<]*)<\/w:t>/g)].map(([, words = '']) => words);
  return paragraphs.length ? paragraphs : ['The local service shows no more of this kind of file.'];
}

/** Returns a PDF unchanged. A PNG or JPEG becomes a page; any other file a PDF with its name and any extractable text. */
export async function asPdf(file: StoredFile): Promise<Content> {
  const content = contentOf(file);
  const { name, type } = content;
  if (type === 'application/pdf') return content;
  const title = extensionOf(name) ? name.slice(0, name.lastIndexOf('.')) : name;
  const picturePdf = isImage(name) ? await makePicturePdf(content.data).catch(() => undefined) : undefined;
  return {
    data: picturePdf ?? (await makePdf(title, linesOf(content))),
    name: `${title}.pdf`,
    type: 'application/pdf',
  };
}

/** The image itself if the file is one and the client asked for an image, otherwise a PDF. */
export const previewOf = async (file: StoredFile, fileType: string | null): Promise<Content> =>
  fileType === 'image' && isImage(file.fileName) ? contentOf(file) : asPdf(file);
