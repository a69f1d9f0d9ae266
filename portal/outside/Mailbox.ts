import { randomBytes } from 'node:crypto';

export type MailProvider = 'outlook' | 'google';

export interface Address {
  name: string;
  address: string;
}

export type FolderRole = 'inbox' | 'sent' | 'drafts' | 'trash' | 'junk';

/** An Outlook folder or a Gmail label. */
export interface Folder {
  id: string;
  /** Without the names of its parents. */
  name: string;
  parentId?: string;
  role?: FolderRole;
}

export interface MailFile {
  id: string;
  name: string;
  type: string;
  data: Buffer;
  /** What the text refers to after "cid:". */
  contentId?: string;
  /** Whether the sender has marked it as inline. By default, whatever has a `contentId` is. */
  isInline?: boolean;
}

export interface MailContent {
  from: Address;
  to: Address[];
  cc: Address[];
  bcc: Address[];
  subject: string;
  html?: string;
  text?: string;
  /** The encoding in which the text travels; UTF-8 by default. */
  charset?: 'UTF-8' | 'ISO-8859-1';
  /** Further headers. */
  headers: Record<string, string>;
  date: string;
  files: MailFile[];
  /** An invitation's iCalendar text. */
  calendar?: string;
  /** The MIME text, if the mail was handed in as such. */
  raw?: string;
}

export interface Mail extends MailContent {
  id: string;
  threadId: string;
  /** Gmail only: a saved draft's own id, which stays while each save gives its mail a new one. */
  draftId?: string;
  /** Exactly one in Outlook; any number of labels in Gmail. */
  folderIds: string[];
  isRead: boolean;
  /** The event that was made from `calendar`. */
  eventId?: string;
  /** What `calendar` says: it invites, cancels, or brings somebody's response. */
  meetingType?: 'request' | 'cancel' | Attendee['response'];
}

export interface Attendee extends Address {
  response: 'needsAction' | 'accepted' | 'tentative' | 'declined';
}

export interface CalendarEvent {
  id: string;
  /** The iCalendar UID. */
  uid: string;
  subject: string;
  description?: string;
  location?: string;
  /** ISO times in UTC. */
  start: string;
  end: string;
  isAllDay?: boolean;
  /** Outlook only: the organizer doesn't want to be told who comes. */
  needsNoAnswer?: boolean;
  isCancelled?: boolean;
  /** Of a weekly series only: how many dates it has. */
  weeks?: number;
  /** Set if this is one date of the series with the same `uid`: when that date was planned to start. */
  plannedStart?: string;
  created: string;
  organizer: Address;
  attendees: Attendee[];
}

/** A file, or a folder if it has no `data`. */
export interface DriveItem {
  id: string;
  name: string;
  /** The SharePoint library that holds it; absent in the personal drive. */
  libraryId?: string;
  parentId?: string;
  type?: string;
  data?: Buffer;
  modified: string;
  /** Google only. */
  isTrashed?: boolean;
}

export interface Contact extends Address {
  id: string;
  /** A PNG. */
  photo?: Buffer;
}

const standardFolders: Array<[role: FolderRole, outlookName: string, gmailLabel: string]> = [
  ['inbox', 'Inbox', 'INBOX'],
  ['drafts', 'Drafts', 'DRAFT'],
  ['sent', 'Sent Items', 'SENT'],
  ['trash', 'Deleted Items', 'TRASH'],
  ['junk', 'Junk Email', 'SPAM'],
];

/** One person's account at one provider, independent of that provider's wire format. */
export class Mailbox {
  folders: Folder[];
  mails: Mail[] = [];
  events: CalendarEvent[] = [];
  files: DriveItem[] = [];
  libraries: Array<{ id: string; name: string }> = [];
  contacts: Contact[] = [];
  /** Google only: the URLs of what the owner has permitted on the authorize page. Without it, everything. */
  permissions?: string[];
  /** Without one, the rest of the account can still be used, such as its drives. */
  hasMailbox = true;
  /** How many requests are being answered. */
  running = 0;

  constructor(
    readonly provider: MailProvider,
    readonly owner: Address,
  ) {
    this.folders = standardFolders.map(([role, name, label]) =>
      provider === 'outlook' ? { role, name, id: this.newId() } : { role, name: label, id: label },
    );
  }

  /** An id in the provider's style. Graph's are long, and hold characters that need encoding in a URL. */
  newId(): string {
    const bytes = randomBytes(this.provider === 'outlook' ? 45 : 8);
    return this.provider === 'outlook' ? `AAMk-${bytes.toString('base64url')}_AAA=` : bytes.toString('hex');
  }

  folder(role: FolderRole): Folder {
    return this.folders.find((folder) => folder.role === role)!;
  }

  /** The folder at a path of names joined by "/", created if missing. A role names its folder at either provider. */
  folderAt(path: string): Folder {
    let parent: Folder | undefined;
    for (const name of path.split('/')) {
      const siblings = this.folders.filter(({ parentId }) => parentId === parent?.id);
      const found = siblings.find((folder) => folder.name === name || folder.role === name.toLowerCase());
      parent = found ?? this.addFolder(name, parent?.id);
    }
    return parent!;
  }

  addFolder(name: string, parentId?: string): Folder {
    const folder = { id: this.newId(), name, parentId };
    this.folders.push(folder);
    return folder;
  }

  pathOf(folderId: string): string {
    const folder = this.folders.find(({ id }) => id === folderId);
    return folder?.parentId ? `${this.pathOf(folder.parentId)}/${folder.name}` : (folder?.name ?? folderId);
  }

  /** Newest first. */
  mailsIn(folderId: string): Mail[] {
    const mails = this.mails.filter(({ folderIds }) => folderIds.includes(folderId));
    return mails.reverse().sort((one, other) => other.date.localeCompare(one.date));
  }

  addMail(folder: Folder, fields: Partial<Mail>): Mail {
    const id = fields.id ?? this.newId();
    const blank = { from: this.owner, to: [], cc: [], bcc: [], subject: '', headers: {}, files: [], isRead: false };
    const mail = { ...blank, date: new Date().toISOString(), threadId: id, ...fields, id, folderIds: [folder.id] };
    if (!headerOf(mail, 'Message-ID')) mail.headers = { 'Message-ID': `<${id}@mail.example>`, ...mail.headers };
    this.mails.push(mail);
    return mail;
  }

  removeMail(mail: Mail): void {
    this.mails = this.mails.filter((one) => one !== mail);
  }

  addEvent(fields: Pick<CalendarEvent, 'subject' | 'start' | 'end'> & Partial<CalendarEvent>): CalendarEvent {
    const id = fields.id ?? this.newId();
    const blank = { attendees: [], created: new Date().toISOString() };
    const event = { ...blank, ...fields, id, uid: fields.uid ?? id, organizer: fields.organizer ?? this.owner };
    this.events.push(event);
    return event;
  }
}

export const headerOf = ({ headers }: Pick<Mail, 'headers'>, name: string): string | undefined =>
  Object.entries(headers).find(([key]) => key.toLowerCase() === name.toLowerCase())?.[1];

/** Whether the subject, the sender or the body has the text, in any letter case. */
export const mentions = ({ subject, from, html, text }: Mail, wanted: string): boolean =>
  [subject, from.name, from.address, html, text].some((field) => field?.toLowerCase().includes(wanted.toLowerCase()));
