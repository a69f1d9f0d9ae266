/*
 * Chooses the class, texts and icon that present unencrypted mail, by mailbox or neutrally without
 * one.
 */
import type { MailAccount } from '#app/routing/route';
import { Locale } from '#locale/Locale';

interface MailboxLook {
  /** The pane's class. */
  mark: string;
  /**
   * Replaces {type} in the pane's warning.
   */
  type: string;
  method: string;
  icon: string;
}

/** How the sheet presents unencrypted mail. */
export function mailboxLook(mailbox: MailAccount | undefined): MailboxLook {
  const { MS, GMAIL, NORMAL, NORMAL_EMAIL } = Locale.Trackleaf.BASIC_EMAIL_INFO_COMPOSE_TYPE;
  // A full Record, so a new MailAccount won't compile until it has a look here.
  const looks: Record<MailAccount, MailboxLook> = {
    outlook: { mark: 'ms-basic', type: MS, method: MS, icon: 'icon-app-outlook' },
    google: { mark: 'gmail-basic', type: GMAIL, method: GMAIL, icon: 'icon-app-gsuite' },
  };
  return mailbox ? looks[mailbox] : { mark: 'basic', type: NORMAL, method: NORMAL_EMAIL, icon: 'icon-secure-email' };
}
