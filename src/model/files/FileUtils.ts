/** Patterns matched anywhere in an extension or MIME type, with their icon and file type. The first match wins. */
const kinds: ReadonlyArray<[letters: RegExp, icon: string, type: string]> = [
  [/txt|text/i, 'txt', 'Text'],
  [/doc|rtf|msword/i, 'doc', 'Document'],
  [/xls/i, 'excel', 'Excel'],
  [/ppt|pps/i, 'ppt', 'Power Point'],
  [/pdf/i, 'pdf', 'PDF'],
  [/gif|png|jpg|jpeg|tiff|bmp/i, 'image', 'Image'],
  [/zip/i, 'zip', 'Compressed'],
  [/rar/i, 'rar', 'Compressed'],
  [/mp3|wav/i, 'mp3', 'Unknown'],
  [/mp4|mov/i, 'mp4', 'Unknown'],
  [/^/, 'unknown', 'Unknown'],
];
const kindOf = (extension: string) => kinds.find(([letters]) => letters.test(extension))!;

const withPreview = ['doc', 'docx', 'xls', 'xlsx', 'ppt', 'pptx', 'gif', 'jpg', 'jpeg', 'png', 'pdf'];

/** Derives a file's extension, type and icon from its name. */
export class FileUtils {
  readonly fileName: string | undefined;
  /** The file belongs to a draft. */
  readonly isDraft: boolean;
  readonly extention: string;
  readonly type: string;
  readonly isImage: boolean;
  readonly isPDF: boolean;

  constructor({ fileName, isDraft = false }: { fileName?: string | undefined; isDraft?: boolean } = {}) {
    this.fileName = fileName;
    this.isDraft = isDraft;
    this.extention = this.getFileExtention(fileName);
    this.type = this.getFileType(this.extention);
    this.isImage = this.type === 'Image';
    this.isPDF = this.type === 'PDF';
  }

  getFileExtention(fileName = ''): string {
    return fileName.includes('.') ? fileName.slice(fileName.lastIndexOf('.') + 1) : 'unknown';
  }

  /** A name without an extension gets one. */
  changeFileExtension(fileName: string, extension: string): string {
    return `${fileName.replace(/\.[^.]*$/, '')}.${extension}`;
  }

  getFileType(extension = ''): string {
    return kindOf(extension)[2];
  }

  /** The class of the file's icon. */
  getFileIcon(extension = ''): string {
    return `file-icon-${kindOf(extension)[1]}`;
  }

  getMimeFileIcon(mimeType = ''): string {
    return mimeType.includes('spreadsheet') ? 'file-icon-excel' : this.getFileIcon(mimeType);
  }

  supportsPreview(file: { fileExt?: string; originalFileExtension?: string }): boolean {
    return withPreview.includes((file.fileExt || file.originalFileExtension || '').toLowerCase());
  }
}

/** A shared instance for the methods that do not depend on a file name. */
export const fileUtils = new FileUtils();
