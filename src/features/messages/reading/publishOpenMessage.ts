import { App } from '#app/App';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { setAttachments } from '#model/files/attachmentsInfo';
import { isDocument } from '#model/files/fileLook';
import type { OpenMessage } from './OpenMessage';

/** Publishes the open message to the tracking sheet and the attachment list. */
export function publishOpenMessage(message: OpenMessage, isFromRow: boolean): void {
  const { record, reading, typed } = message;
  if (!record || !reading) return;
  vent.pub('set:trackleaf:message:view:options', typed ? { ...record, fyeoPassword: typed } : record, isFromRow);
  if (reading.state === 'expired' || reading.state === 'shredded') {
    showKnownFiles(message);
    return;
  }
  vent.pub('render:attachments', {
    messageGuid: record.guid,
    model: {
      attachments: record.attachments ?? [],
      isLocked: reading.state === 'locked',
      isViewMessage: true,
      messageStatus: record.status,
    },
    readonly: true,
    fyeoPassword: typed,
  });
  publishThreadFiles(message);
  openPreview();
}

/** Lists the files of a message whose content is not shown: it is still loading, or has expired. */
export function showKnownFiles({ guid, head }: OpenMessage): void {
  const model = { attachments: head.attachments ?? [], messageStatus: head.status, isViewMessage: true };
  setAttachments({ messageGuid: guid, model, readonly: true });
}

/** Publishes the files of the thread's other messages. */
export function publishThreadFiles({ conversation, record }: OpenMessage): void {
  if (!conversation || !record) return;
  const isOwn = (guid: string) => record.attachments?.some((file) => isSameGuid(file.guid, guid));
  const others = conversation.attachmentSummaries?.filter(({ guid, hasAccess }) => hasAccess && !isOwn(guid)) ?? [];
  const files = others.filter((one) => !isDocument(one));
  vent.pub('attachment:update:addition:assets:info', files, others.filter(isDocument));
}

/** Opens the attachment preview that the launch parameters ask for, if any. */
function openPreview(): void {
  const { preview, fullscreen } = App.getPref();
  if (!preview) return;
  App.setPref({ preview: false, fullscreen: false });
  vent.pub('preview:attachment', preview, `${fullscreen}` === 'true');
}
