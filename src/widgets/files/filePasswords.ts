import { findAttachment, setAttachmentPassword } from '#model/files/attachmentsInfo';
import type { UIAttachment } from '#model/files/UIAttachment';
import type { Failure } from '#service/transport/answer';
import { askFilePassword } from './askFilePassword';
import { fileNotices, showNotice } from './fileNotices';

export const isProtected = ({ attachmentOptions }: UIAttachment): boolean =>
  (attachmentOptions?.fyeoType ?? 'Disabled') !== 'Disabled';

/** The password of the file's message, or the one typed for this file. Empty when neither is known. */
export const knownPassword = (file: UIAttachment): string =>
  findAttachment(file.guid)?.options.fyeoPassword || file.options.fyeoPassword;

export const withPassword = <File extends UIAttachment>(file: File, fyeoPassword: string): File => ({
  ...file,
  options: { ...file.options, fyeoPassword },
});

/** Calls back with a record that carries the file's password, and asks for it first if it is needed and unknown. */
export function unlock<File extends UIAttachment>(file: File, onUnlocked: (file: File) => void): void {
  const password = knownPassword(file);
  if (password || !isProtected(file)) onUnlocked(withPassword(file, password));
  else askAndRemember(file, onUnlocked);
}

function askAndRemember<File extends UIAttachment>(file: File, onUnlocked: (file: File) => void): void {
  const isListed = () => findAttachment(file.guid) !== undefined;
  const wasListed = isListed();
  askFilePassword(file.attachmentOptions, (password) => {
    // recalled or deleted meanwhile: the service would refuse it with the code of a wrong password
    if (wasListed && !isListed()) {
      showNotice(fileNotices.gone(file.isEsignature));
      return;
    }
    setAttachmentPassword(file.guid, password);
    onUnlocked(withPassword(file, password));
  });
}

/**
 * Handles a refusal that is about the password: a wrong one is forgotten, and a request that carried none is repeated
 * with a typed one. Returns true in that case; the caller reports every other refusal.
 */
export function repeatsWithPassword<File extends UIAttachment>(
  file: File,
  { responseStatus }: Failure,
  repeat: (file: File) => void,
): boolean {
  const code = Number(responseStatus.errorCode);
  const isAboutPassword = code === 38 || code === 803 || (code === 907 && isProtected(file));
  if (!isAboutPassword) return false;
  if (file.options.fyeoPassword) {
    setAttachmentPassword(file.guid, '');
    return false;
  }
  const attachmentOptions = { fyeoType: code === 803 ? 'UniquePassword' : 'AccountPassword' };
  askAndRemember(isProtected(file) ? file : { ...file, attachmentOptions }, repeat);
  return true;
}
