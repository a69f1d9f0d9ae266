import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import { currentMailbox } from '#app/routing/currentRoute';
import { Folders, type MailAccount, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { convertGuid } from '#base/guid';
import { fillHtml } from '#base/html/markup';
import { refusalOf } from '#list/rows/RowRemoval';
import { Locale } from '#locale/Locale';
import { isMessageDisabledForRecall, isServiceEnabled } from '#model/messages/messageRules';
import { Data } from '#service/user/userSettings';
import { onRefusal } from '#view/onRefusal';
import { confirmDeleteForever, notice, recalledNotice } from '../messageNotices';
import type { MenuRow } from './MenuRow';

export function restoreMessage({ guid }: MenuRow): void {
  vent.pub('view:message:on:restore:click', convertGuid(guid));
}

export function deleteMessage({ guid }: MenuRow): void {
  if (!isServiceEnabled('deleteMessage')) {
    const { NOT_AUTH_TITLE, NOT_AUTH_DELETE_TEXT } = Locale.ViewMessage.ERROR;
    vent.pub('alert:event', { title: NOT_AUTH_TITLE, text: NOT_AUTH_DELETE_TEXT });
    return;
  }
  const mailbox = currentMailbox();
  if (mailbox) deleteMail(mailbox, guid);
  else if (App.Globals.route?.folder === Folders[ModuleNames.Messages]?.byName.Trash)
    confirmDeleteForever(() => deleteRow(guid, true));
  else deleteRow(guid, false);
}

/** Moves a mail to the trash. Inside the trash, or where none is known, asks and deletes it permanently. */
function deleteMail(mailbox: MailAccount, mailId: string): void {
  const account = App[`${mailbox}Controller`];
  if (account?.trashId && !account.isTrash?.(App.Globals.route?.folder ?? '')) {
    vent.pub(`${mailbox}:move:message:to:delete`, mailId, account.trashId);
    return;
  }
  const { TITLE, MESSAGE } = { outlook: Locale.Outlook, google: Locale.Google }[mailbox].TRASH;
  vent.pub('confirm:event', {
    title: TITLE,
    message: fillHtml(MESSAGE),
    callback: (isConfirmed) => isConfirmed && vent.pub(`${mailbox}:delete:message`, mailId),
  });
}

/** Removes the row at once. If the service refuses, reloading the list brings it back. */
function deleteRow(guid: string, isForever: boolean): void {
  const request = () =>
    vent.pub('list:delete:items', [guid], isForever, (result) => {
      const refusal = refusalOf(result);
      if (!refusal) onDeleted(guid);
      else if (onRefusal(refusal, request)) vent.pub('refresh:module:list', false, 'list-delete');
    });
  vent.pub('list:remove:items', [guid]);
  request();
}

function onDeleted(guid: string): void {
  vent.pub('list:check:remove:items', [guid]);
  vent.pub('cache:refresh:module:list');
  vent.pub('folder:selector:get:counts');
}

export function recallMessage(row: MenuRow): void {
  const { ERROR } = Locale.ViewMessage;
  if (isMessageDisabledForRecall(row)) vent.pub('alert:event', recalledNotice());
  else if (isGuest(Data.settings)) vent.pub('alert:event', notice(ERROR.NOT_AUTH_TITLE, ERROR.NOT_AUTH_TEXT));
  else if (isServiceEnabled('messageRecall')) openRecallDialog(row);
  else vent.pub('alert:event', notice(ERROR.NOT_AUTH_PROFESSIONAL_TITLE, ERROR.NOT_AUTH_PROFESSIONAL_TEXT));
}

/** A row of a connected mailbox has the mail's id as its guid, and the message's in `secureGuid`. */
function openRecallDialog({ guid, secureGuid, attachments }: MenuRow): void {
  const files = attachments?.map(({ type = '' }) => ({ type }));
  vent.pub('view:message:on:recall:click', convertGuid(secureGuid || guid), files);
}
