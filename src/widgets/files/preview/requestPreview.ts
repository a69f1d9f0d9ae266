import { vent } from '#base/bus';
import { isOversizedAttachment } from '#model/files/attachmentRules';
import { setAttachmentPreviewing } from '#model/files/attachmentsInfo';
import { FileUtils } from '#model/files/FileUtils';
import type { PreviewRequest, SigningRole } from '#model/files/PreviewRequest';
import type { AttachmentSource, UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { showNotice } from '../fileNotices';
import { type PreviewForm, previewOffNotice } from './previewRules';

export interface PreviewOptions extends Pick<PreviewRequest, 'fullscreen' | 'showWithTl' | 'downloadBase'> {
  isDraft?: boolean;
}

/** Whether a preview may open. If not, says why; an unfinished upload is refused without a notice. */
export function isPreviewable(
  file: Partial<AttachmentSource> & { isUploading?: boolean } = {},
): boolean | 'large_file' {
  if (file.isUploading) return false;
  const oversize = isOversizedAttachment(file);
  const notice = oversize ?? previewOffNotice();
  if (!notice) return true;
  if (oversize) vent.pub('hide:main:page:loader');
  showNotice(notice);
  return oversize ? 'large_file' : false;
}

const roles: Record<PreviewForm, (file: UIAttachment) => SigningRole> = {
  plain: () => ({ esign: false, signed: false }),
  signing: () => ({ esign: true, signed: false, actor: false }),
  signed: ({ dateSigned }) => ({ esign: false, signed: dateSigned ?? false }),
  viewer: () => ({ esign: true, signed: false, viewer: true }),
};

/** Asks for the preview, with the password in the record's `options`, and marks the file's tile. */
export function requestPreview(file: UIAttachment, form: PreviewForm, options: PreviewOptions = {}): void {
  if (isPreviewable(file) !== true) return;
  const { isDraft, ...placement } = options;
  vent.pub('view:attachment', {
    guid: Upload.findGuid(file),
    file,
    fileUtils: new FileUtils({ fileName: file.fileName, isDraft }),
    fyeoPassword: file.options.fyeoPassword,
    ...roles[form](file),
    ...placement,
  });
  setAttachmentPreviewing(file.guid);
}

const previewAs = (form: PreviewForm) => (file: UIAttachment, options?: PreviewOptions) =>
  requestPreview(file, form, options);

export const onPreviewAttachment = previewAs('plain');
export const onPreviewAttachmentSigned = previewAs('signed');
export const onPreviewAttachmentViewer = previewAs('viewer');
export const onSignAttachment = previewAs('signing');
