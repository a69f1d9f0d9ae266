import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { fileUtils } from './FileUtils';

type NamedFile = Pick<AttachmentRecord, 'fileName' | 'originalFileExtension' | 'type'>;

export const isDocument = ({ type }: Pick<AttachmentRecord, 'type'>): boolean => /esignature/i.test(type);

/** How lists show a file. Documents for signature go without the extension of their names. */
export function fileLook(file: NamedFile): { name: string; extension: string; icon: string } {
  const { fileName, originalFileExtension } = file;
  const [ending = ''] = fileName.match(/\.[^.]*$/) ?? [];
  const extension = (originalFileExtension || ending).replace('.', '').toLowerCase();
  return {
    name: isDocument(file) ? fileName.slice(0, fileName.length - ending.length) : fileName,
    extension,
    icon: fileUtils.getFileIcon(extension),
  };
}
