import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { getAttachmentsInfo } from '#model/files/attachmentsInfo';
import { isDocument } from '#model/files/fileLook';
import type { AttachmentSource } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { TemplateMessage } from '../store/Campaign';
import { type TemplateOptions, templateOptions } from './CampaignSaver';

export const setSheetLoading = (isLoading: boolean): void =>
  vent.pub('view:trackleaf:module:toggle:loading', isLoading);

/** Hands the template to the sheet, which edits or shows its security options and files. */
export function showInSheet(template: TemplateMessage, isReadOnly: boolean): void {
  if (isReadOnly) {
    vent.pub('set:trackleaf:type', 'message', undefined, { isCampaign: true });
    vent.pub('set:trackleaf:campaign:view:options', template);
    return;
  }
  const attachments = template.attachments?.map(asDraftFile);
  vent.pub('create:trackleaf:compose');
  vent.pub('set:trackleaf:campaign:compose:options', { ...template, ...(attachments && { attachments }) });
}

/**
 * A file that can still be deleted. The sheet takes a document with the status "Uploading" for finished, as in a sent
 * message; with "Created", its progress is asked for.
 */
const asDraftFile = (file: AttachmentRecord): AttachmentRecord & Pick<AttachmentSource, 'isDraft'> => ({
  ...file,
  isDraft: true,
  ...(file.status === 'Uploading' && { status: 'Created' }),
});

/** Whether the sheet lists the files that will be sent, each as what it will be sent as. */
export function showsFilesOf({ attachments = [] }: TemplateMessage): boolean {
  const { current } = getAttachmentsInfo();
  const isShown = (file: AttachmentRecord) =>
    current.some((tile) => isSameGuid(Upload.findGuid(tile), file.guid) && isDocument(tile) === isDocument(file));
  return attachments.length === current.length && attachments.every(isShown);
}

export function sheetOptions(): TemplateOptions | undefined {
  let options: TemplateOptions | undefined;
  vent.pub('view:trackleaf:module:get:compose:options', (shown) => {
    options = templateOptions(shown, shown.expiryDate);
  });
  return options;
}
