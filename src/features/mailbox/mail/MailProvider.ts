import type { MailAccount } from '#app/routing/route';
import type { Locale } from '#locale/Locale';
import type { BasicMail, MailBody } from '#model/mail/BasicMail';
import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import type { Answer } from '#service/transport/answer';
import type { Carried } from './carried';

export interface MailFile {
  id: string;
  name: string;
  type: string;
  size: number;
  date: string;
  uploadedBy?: string;
  /** What the body refers to after "cid:". Only a picture that the body shows has it. */
  contentId?: string;
  /** Belongs to the body only, and gets no tile. */
  isInline?: boolean;
  /** Base64, if it came with the mail or the list of files. */
  data?: string;
}

/** A mail of either provider. Everything in it but the id is untrusted. */
export interface OutsideMailRecord extends BasicMail {
  id: string;
  /** The first line of its row. */
  displayName: string;
  /** The date of its row. */
  date: string;
  isRead: boolean;
  body: MailBody;
  carried: Carried;
  /** These two are Gmail's only: Outlook lists its files on request. */
  attachments?: MailFile[];
  /** Files that belong to the body only. */
  pictures?: MailFile[];
  /** Outlook only. */
  meetingMessageType?: string;
  /** The address that actually sent the mail, which is a delegate's if it differs from `from`. Outlook only. */
  senderAddress?: string;
}

/** Everything in which the list and the page of one provider differ from the other's. */
export interface MailProvider {
  prefix: MailAccount;
  /** Starts the class names of the list and the page. */
  name: 'Outlook' | 'Gmail';
  listName: string;
  /** The last line and the icon of an ordinary mail's row. */
  action: string;
  icon: string;
  /** The route key of the drafts. */
  draftFolder: string;
  /** The names of the folders whose secure messages show their recipients. */
  showRecipientFolders: string[];
  /** Published when a mail has been marked as read. */
  readEvent: 'outlook:read:message:complete' | 'google:modify:message:complete';
  texts(): typeof Locale.Outlook | typeof Locale.Google;
  /** Converts an entry of a list page. Undefined for one that is no mail. */
  toMail(entry: object): OutsideMailRecord | undefined;
  /** The date on the mail's page. */
  dateText(mail: OutsideMailRecord): string;

  /** Fetches a mail and marks it as read. */
  read(id: string): Promise<ConnectorAnswer<OutsideMailRecord>>;
  listFiles(mail: OutsideMailRecord): Promise<ConnectorAnswer<{ files: MailFile[] }>>;
  /** The file's content as Base64, or undefined if it could not be fetched. */
  fileData(mailId: string, file: MailFile): Promise<string | undefined>;
  /** Resolves to whether the file could be fetched. */
  download(mailId: string, file: MailFile): Promise<boolean>;
  /** The folders whose mails stay there when they are filed in another one. */
  fixedFolders: string[];
  /** Moves mails out of the folder `source`. After a failure, some of them may have moved. */
  move(ids: string[], target: string, source?: string): Promise<Answer<object>>;
  /** Outlook's drafts all count. Undefined if the count is not available. */
  unreadCount(folder: string): Promise<number | undefined>;
}
