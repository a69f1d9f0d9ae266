import { zipSync } from 'fflate';

/** A fixed date, so that the same files always give the same bytes. */
const mtime = new Date(2020, 0, 1);

/** Packs files without compression, which lets `vault/content.ts` read the text of a generated .docx directly. */
export function makeZip(files: Array<{ name: string; data: Buffer }>): Buffer {
  const entries = Object.fromEntries(files.map(({ name, data }) => [name, data]));
  return Buffer.from(zipSync(entries, { level: 0, mtime }));
}
