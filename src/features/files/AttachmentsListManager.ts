import { vent } from '#base/bus';
import {
  type AddedFile,
  addAttachments,
  attachmentUploadFailed,
  cleanAttachments,
  moveAttachment,
  removeAttachment,
  resetAttachments,
  setAdditionAttachments,
  setAttachmentDeadline,
  setAttachmentLinking,
  setAttachmentPassword,
  setAttachmentPreviewing,
  setAttachmentProgress,
  setAttachments,
  setDocumentAnswer,
  showAdditionAttachments,
} from '#model/files/attachmentsInfo';
import type { Answer } from '#service/transport/answer';
import type { Echo } from '#service/transport/MessagingAPI';

/** After each of these events the lists belong to another item. */
const resetEvents = [
  'clear:attachments',
  'view:trackleaf:clean:attachments',
  'view:compose:on:create:message',
  'view:compose:module:discard:draft',
  'view:campaign:message',
] as const;

/** Turns the events of the screens and of the upload engine into actions of the slice `attachmentsInfo`. */
export class AttachmentsListManager {
  private readonly added: AddedFile[] = [];

  constructor() {
    vent.on('render:attachments', setAttachments, this);
    vent.on('attachment:update:addition:assets:info', setAdditionAttachments, this);
    vent.on('attachment:show:addition:assets', () => showAdditionAttachments(), this);
    for (const event of resetEvents) vent.on(event, () => resetAttachments(), this);
    vent.on('view:compose:on:send:message:success', cleanAttachments, this);

    vent.on('add:attachment', this.add, this);
    vent.on('add:base64:attachment', (upload) => addAttachments([{ ...upload, signable: false }]), this);
    vent.on(
      'pre:add:base64:attachment',
      ({ guid, fileName }) => addAttachments([{ dataFileGuid: guid, fileName, fileSize: '?' }]),
      this,
    );
    vent.on('attachment:progress', ({ guid, value }) => setAttachmentProgress(guid, value), this);
    vent.on('attachment:error', attachmentUploadFailed, this);
    vent.on('attachment:removed', removeAttachment, this);
    vent.on('attachment:moved', moveAttachment, this);
    vent.on('attachment:set:deadline', (guid, date) => setAttachmentDeadline({ guid, date }), this);
    vent.on('esignature:signed', (guid) => setDocumentAnswer(guid, { dateSigned: new Date().toISOString() }), this);
    vent.on('esignature:declined', (guid) => setDocumentAnswer(guid, { eSignatureDeclined: true }), this);

    vent.on('api:linking:attachment:complete', onLinkingComplete, this);
    vent.on('api:create:attachment:download:token:complete', forgetRefusedPassword, this);
    vent.on('pdfviewer:removed', () => setAttachmentPreviewing(), this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  /** Files that are chosen together change the store once, since every change draws the lists again. */
  private add(file: AddedFile): void {
    if (this.added.push(file) === 1) queueMicrotask(() => addAttachments(this.added.splice(0)));
  }
}

/** A failed request is either repeated, or its sender sets the tick back, which also ends the linking. */
function onLinkingComplete({ responseStatus }: Answer<object>, { attachmentGuid }: Echo): void {
  if (!responseStatus) setAttachmentLinking(`${attachmentGuid}`, false);
}

/** The preview requests its own token, so this is where a password typed for it turns out to be wrong. */
function forgetRefusedPassword({ responseStatus }: Answer<object>, { attachmentGuid }: Echo): void {
  if ([38, 803, 907].includes(Number(responseStatus?.errorCode))) setAttachmentPassword(`${attachmentGuid}`, '');
}
