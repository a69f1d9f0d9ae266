import { App } from '#app/App';
import '#app/preferences/preferences';
import '#app/launch/QueryString';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import type { OpenMessage } from './OpenMessage';

/** Hands the open message to those who show a part of it: the sheet with its details, and its files. */
export function publishOpenMessage(message: OpenMessage): void {
  const { record, reading, typed } = message;
  if (!record || !reading) return;
  vent.pub('set:trackleaf:message:view:options', typed ? { ...record, fyeoPassword: typed } : record);
  vent.pub('view:trackleaf:module:toggle:loading', false);
  if (reading.state === 'expired' || reading.state === 'shredded') return;
  vent.pub('render:attachments', {
    model: {
      attachments: record.attachments ?? [],
      unformattedAttachments: true,
      isLocked: reading.state === 'locked',
      isViewMessage: true,
      messageStatus: record.status,
    },
    readonly: true,
    fyeoPassword: typed,
  });
  tellThread(message);
  openPreview();
}

/** Hands over the files of the thread's other messages. The message's own take their place, and so come first. */
export function tellThread({ conversation, record }: OpenMessage): void {
  if (!conversation || !record) return;
  const isOwn = (guid: string) => record.attachments?.some((file) => isSameGuid(file.guid, guid));
  const others = conversation.attachmentSummaries?.filter(({ guid, hasAccess }) => hasAccess && !isOwn(guid)) ?? [];
  const isFile = ({ type }: { type: string }) => type === 'Normal';
  const documents = others.filter((one) => !isFile(one));
  vent.pub('attachment:update:addition:assets:info', others.filter(isFile), documents);
}

/** The program may have been started for one of the files. */
function openPreview(): void {
  const { preview, fullscreen } = App.getPref();
  if (!preview) return;
  App.setPref({ preview: false, fullscreen: false });
  vent.pub('preview:attachment', preview, `${fullscreen}` === 'true');
}
