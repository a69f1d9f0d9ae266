import type { MailAccount } from '#app/routing/route';
import { enterRequest } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { Draft } from '../draft/Draft';
import { gmail } from './gmail';
import type { Mailbox } from './Mailbox';
import { composeContentOf } from './mailContent';
import { outlook } from './outlook';

export const mailboxes: Record<MailAccount, Mailbox> = { outlook, google: gmail };

/**
 * Sends the service's notification HTML. Without any, as after a lost answer, it only says that the recipients were not
 * notified.
 */
export type Notifier = (html?: string) => void;

/** Notifies the recipients that the draft has now. */
export function notifierFor(account: MailAccount, draft: Draft): Notifier {
  const content = composeContentOf(draft, '');
  return async (body) => {
    const answer = body && (await enterRequest(mailboxes[account].sendNotification({ ...content, body }, draft.guid)));
    // the service has sent none, so the recipients would never hear of the message
    const { TITLE, TEXT } = Locale.Compose.NOT_NOTIFIED;
    if (!answer || answer.error) vent.pub('alert:event', { title: TITLE, text: TEXT });
  };
}
