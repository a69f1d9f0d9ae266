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
