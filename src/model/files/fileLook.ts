import { forwardName } from '#base/readingDirection';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { fileUtils } from './FileUtils';

export type NamedFile = Pick<AttachmentRecord, 'fileName' | 'originalFileExtension' | 'type'>;

export const isDocument = ({ type }: Pick<AttachmentRecord, 'type'>): boolean => /esignature/i.test(type);

/** The text after the last dot of a file name, in its own letter case; empty when there is no dot. */
export const extensionOf = (fileName: string): string => /\.([^.]*)$/.exec(forwardName(fileName))?.[1] ?? '';

/** A file's display name, extension and icon. E-signature documents are named without their extension. */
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
