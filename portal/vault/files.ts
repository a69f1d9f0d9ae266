import { randomUUID } from 'node:crypto';
import type { StoredFile, Vault } from './Vault.ts';

/** Stores a file. Its chunks may be complete or still to be uploaded. */
export function addFile(
  vault: Vault,
  known: Pick<StoredFile, 'fileName' | 'size' | 'chunks' | 'uploadedBy' | 'uploadDate'> & Partial<StoredFile>,
): StoredFile {
  const file: StoredFile = {
    ...{ guid: randomUUID(), type: 'Normal', isDeleted: false, isSent: false, signers: [], extensions: [] },
    ...known,
  };
  vault.files.set(file.guid, file);
  return file;
}

const simulatedChunks = 20;

/** Simulates an upload of `content` that has got as far as `share`, from 0 to 1. */
export function setUploadedShare(file: StoredFile, content: Buffer, share: number): void {
  const startOf = (index: number) => Math.ceil((index * content.length) / simulatedChunks);
  file.simulatedContent = content;
  file.chunks = Array.from({ length: simulatedChunks }, (_, index) =>
    (index + 1) / simulatedChunks <= share ? content.subarray(startOf(index), startOf(index + 1)) : undefined,
  );
}

/** Deletes a file and frees its bytes, unless a message still has it. */
export function freeIfUnused({ messages }: Vault, file: StoredFile): void {
  if ([...messages.values()].some(({ fileGuids }) => fileGuids.includes(file.guid))) return;
  Object.assign(file, { isDeleted: true, chunks: [], simulatedContent: undefined });
}
