/** One address of a mail header. `name` is empty when the header has none. */
export interface MailAddress {
  name: string;
  address: string;
}

/** The text of a mail or an event. */
export interface MailBody {
  content: string;
  isHtml: boolean;
}

/** A sender or recipient in the form of Microsoft Graph. */
export interface MailParty {
  emailAddress?: { name?: string | null; address?: string | null } | null;
}

/** An unencrypted mail, as the sheet shows it. An Outlook message fits as it is; a Gmail message is converted. */
export interface BasicMail {
  id?: string;
  subject?: string | null;
  /** ISO text or milliseconds. */
  sentDateTime?: string | number | null;
  from?: MailParty | null;
  toRecipients?: MailParty[] | null;
  ccRecipients?: MailParty[] | null;
  bccRecipients?: MailParty[] | null;
  hasAttachments?: boolean | null;
  /** Only their number matters: the tiles come from the store. */
  attachments?: readonly unknown[] | null;
}
