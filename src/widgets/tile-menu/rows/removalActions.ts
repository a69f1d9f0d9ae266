import { isGuest } from '#app/permissions/userLevel';
import { currentMailbox, isInMessageFolder } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
import { convertGuid } from '#base/guid';
import { removeMessages } from '#list/rows/removeItems';
import { Locale } from '#locale/Locale';
import { isMessageDisabledForRecall, isServiceEnabled } from '#model/messages/messageRules';
import type { Removal } from '#service/messages/requestRemoval';
import { Data } from '#service/user/userSettings';
import { confirmDeleteForever, notice, recalledNotice } from '../messageNotices';
import type { MenuRow } from './MenuRow';

export function restoreMessage({ guid }: MenuRow): void {
  void removeMessages([guid], 'restore');
}

/**
 * Deletes a message or, in a connected mailbox, the mail with this id. In the trash this is permanent, so it asks first.
 * `onStart` is called before a message's row is removed.
 */
export function deleteMessage({ guid }: Pick<MenuRow, 'guid'>, onStart?: () => void): void {
  if (!isServiceEnabled('deleteMessage')) {
    const { NOT_AUTH_TITLE, NOT_AUTH_DELETE_TEXT } = Locale.ViewMessage.ERROR;
    vent.pub('alert:event', { title: NOT_AUTH_TITLE, text: NOT_AUTH_DELETE_TEXT });
    return;
  }
  const remove = (removal: Removal) => {
    onStart?.();
    void removeMessages([guid], removal);
  };
  const mailbox = currentMailbox();
  if (mailbox) vent.pub(`${mailbox}:delete:message:confirm`, guid);
  else if (isInMessageFolder('Trash')) confirmDeleteForever(() => remove('forever'));
  else remove('trash');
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
