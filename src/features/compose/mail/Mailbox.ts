import type { MailAccount } from '#app/routing/route';
import type { Html } from '#base/html/markup';
import type { Base64File } from '#model/files/Upload';
import type { MailAddress } from '#model/mail/BasicMail';
import type { ConnectorAnswer, ConnectorFailure } from '#model/mail/ConnectorAnswer';
import type { GmailHeaders } from '#model/mail/google';
import type { RecipientField } from '#model/messages/ComposeOptions';

/** "draft" is a mail of the mailbox's own Drafts folder. */
export type MailAction = 'new' | 'reply' | 'replyall' | 'forward' | 'draft';

/** The mail that a compose starts from. */
export interface BasicMailContent extends Record<RecipientField, MailAddress[]> {
  id: string;
  /** Gmail only: names a draft for good, whereas each save gives it another `id`. */
  draftId?: string | undefined;
  /** Gmail only. */
  threadId?: string;
  /** Gmail only: the headers that keep an answer in the thread or, if this is a draft, the draft itself. */
  threadHeaders?: GmailHeaders;
  subject: string;
  /** Sanitised. */
  body: Html;
  from: MailAddress | undefined;
  /** Whether the user has sent it. */
  isOwn: boolean;
  /** Who gets the replies, if not the sender. */
  replyTo: MailAddress[];
  /** ISO text or milliseconds. */
  time: string | number | undefined;
  /** Outlook does not count files that are marked as inline, although the text may not show them. */
  hasFiles: boolean;
  /** Downloads the files, with the pictures of the text. Absent if it is certain that there are none. */
  fetchFiles?: () => Promise<FetchedFiles>;
  /** Downloads the pictures that the body refers to by "cid:", perhaps with other files. Absent if there are none. */
  fetchPictures?: () => Promise<FetchedFiles>;
}

export interface FetchedFiles {
  files: Array<Base64File & { contentId?: string }>;
  isComplete: boolean;
}

/** What the compose screen holds. */
export interface ComposeContent extends Record<RecipientField, MailAddress[]> {
  subject: string;
  /** The editor's HTML. */
  body: string;
  quote: Html | undefined;
}

/** How a compose began. */
export type Origin =
  { action: 'new'; mail?: undefined } | { action: Exclude<MailAction, 'new'>; mail: BasicMailContent };

export type Outcome = Promise<ConnectorAnswer<object>>;

/** What compose needs of Outlook and of Gmail. */
export interface Mailbox {
  account: MailAccount;
  /** The route key of the Drafts folder. */
  draftFolder: string;
  ownAddress(): string | undefined;
  /** Whether the connector has shown a window of its own for this failure. */
  isReported(failure: ConnectorFailure): boolean;
  read(mailId: string): Promise<ConnectorAnswer<BasicMailContent>>;
  /** Reads a draft as it is stored now, also by its `draftId`. */
  readDraft(mailId: string): Promise<ConnectorAnswer<BasicMailContent>>;
  /** Resolves with the mail id that the draft has then. */
  save(content: ComposeContent, origin: Origin): Promise<ConnectorAnswer<{ id: string }>>;
  send(content: ComposeContent, origin: Origin): Outcome;
  /** Deletes a draft for good. Resolves with the failure, if there is one; a draft that is gone is none. */
  delete(mailId: string): Promise<ConnectorFailure | undefined>;
  /** Sends the notification of a secure message in place of the service; `body` is the service's HTML. */
  sendNotification(content: ComposeContent, messageGuid: string): Outcome;
}
