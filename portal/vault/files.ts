import { randomUUID } from 'node:crypto';
import type { StoredFile, Vault } from './Vault.ts';

/** Keeps a file whose content is there already, or is to come in chunks. */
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
