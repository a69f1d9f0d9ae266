import { html } from 'lit-html';
import { App } from '#app/App';
import { DefaultFolder, ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { bareGuid, convertGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { onRefusal } from '#view/onRefusal';
import type { ItemType } from './GlowhallCard';

export interface ActionRequest {
  cmd: 'view' | 'sign' | 'renotify' | 'renotify-disabled' | 'recall';
  guid: string;
  type: ItemType;
  /** The addresses that a reminder goes to. */
  recipients: string[];
  /** The files that a recall affects. */
  attachments: AttachmentRecord[];
  /** Defaults to the module's first folder. */
  folder?: string | undefined;
}

const places = {
  message: { module: ModuleNames.Messages, badge: 'message' },
  file: { module: ModuleNames.Files, badge: 'attachment' },
  esignature: { module: ModuleNames.ESignatures, badge: 'esignature' },
};

export function onTakeAction(request: ActionRequest): void {
  const { cmd, guid, recipients, attachments } = request;
  const { TITLE, DISABLED } = Locale.Glowhall.REMINDER;
  if (cmd === 'recall') vent.pub('view:message:on:recall:click', convertGuid(guid), attachments);
  else if (cmd === 'renotify') onRenotify(guid, recipients);
  else if (cmd === 'renotify-disabled') vent.pub('alert:event', { title: TITLE, text: DISABLED });
  else onView(request);
}

function onView({ guid, type, folder = DefaultFolder }: ActionRequest): void {
  const { module, badge } = places[type];
  vent.pub('folder:selector:counts:updated', { [badge]: 0 });
  vent.pub('view:glowhall:action');
  App.setRoute({ module, folder, action: ModuleAction.View, guid: bareGuid(guid) });
}

function onRenotify(guid: string, recipients: string[]): void {
  ServiceAttachment.sendEsignatureReminder(guid, recipients, (answer) => {
    if (answer.responseStatus) {
      onRefusal(answer, () => onRenotify(guid, recipients));
      return;
    }
    const { TITLE, SENT } = Locale.Glowhall.REMINDER;
    const message = html`<div><b>${SENT}</b></div><ul>${recipients.map((address) => html`<li>${address}</li>`)}</ul>`;
    vent.pub('alert:event', { title: TITLE, message, customClass: 'glowhall-esign-reminder' });
  });
}
