import type { MailAccount } from '#app/routing/route';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';

/** Has the list move a mail, or else the checked ones. Without `trashId`, they are in the trash already, and stay there. */
export function moveToTrash(account: MailAccount, trashId: string | undefined, mailId?: string): void {
  if (trashId) vent.pub(`${account}:move:message:to:delete`, mailId, trashId);
}

/**
 * Moves a mail, or else the checked ones, to the trash. Without `trashId`, they are in the trash already: asks, and deletes
 * them permanently.
 */
export function deleteOrAsk(account: MailAccount, trashId: string | undefined, mailId?: string): void {
  if (trashId) {
    moveToTrash(account, trashId, mailId);
    return;
  }
  const { TITLE, MESSAGE } = { outlook: Locale.Outlook, google: Locale.Google }[account].TRASH;
  vent.pub('confirm:event', {
    title: TITLE,
    message: fillHtml(MESSAGE),
    callback(isConfirmed) {
      if (!isConfirmed) return;
      if (mailId) vent.pub(`${account}:delete:message`, mailId);
      else vent.pub('list:delete:checked:items', 'forever');
    },
  });
}
