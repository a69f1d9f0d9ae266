import type * as Graph from '@microsoft/microsoft-graph-types';
import type { ListRequestParams } from '#service/transport/search';
import type { MailAddress } from './BasicMail';
import type {
  BatchCallback,
  ConnectorAnswer,
  ConnectorCallback,
  ConnectPlaceholderItem,
  SearchCompletion,
  StatusAnswer,
} from './ConnectorAnswer';

/** A Graph resource that was read from the service, and so has an id. */
type Stored<Resource, Key extends keyof Resource> = Pick<Resource, Key> & { id: string };

export type OutlookMessage = Stored<
  Graph.EventMessageResponse,
  | 'subject'
  | 'body'
  | 'from'
  | 'sender'
  | 'replyTo'
  | 'toRecipients'
  | 'ccRecipients'
  | 'bccRecipients'
  | 'sentDateTime'
  | 'receivedDateTime'
  | 'isRead'
  | 'isDraft'
  | 'hasAttachments'
  | 'parentFolderId'
  | 'meetingMessageType'
  | 'startDateTime'
  | 'endDateTime'
  | 'isAllDay'
  | 'proposedNewTime'
> & {
  /** The headers that name the mail which this one answers or forwards. Only in a response to a read. */
  singleValueExtendedProperties?: Graph.SingleValueLegacyExtendedProperty[];
  /** "#microsoft.graph.eventMessage" for an invitation or a response to one. */
  '@odata.type'?: string;
  /** Only in the response to "outlook:get:message:event". */
  event?: OutlookEvent | null;
};

export type OutlookAttachment = Stored<
  Graph.FileAttachment,
  'name' | 'contentType' | 'contentBytes' | 'contentId' | 'isInline' | 'size' | 'lastModifiedDateTime'
> & {
  /** Graph's name for the kind of attachment: a file, an Outlook item or a link. */
  '@odata.type'?: string;
};

export type OutlookEvent = Stored<
  Graph.Event,
  | 'subject'
  | 'body'
  | 'bodyPreview'
  | 'createdDateTime'
  | 'start'
  | 'end'
  | 'isAllDay'
  | 'isCancelled'
  | 'isOrganizer'
  | 'location'
  | 'organizer'
  | 'attendees'
  | 'responseRequested'
  | 'responseStatus'
  | 'hasAttachments'
>;

export type OutlookDriveItem = Stored<
  Graph.DriveItem,
  'name' | 'size' | 'file' | 'folder' | 'parentReference' | 'lastModifiedDateTime' | 'createdBy' | 'webUrl'
> & {
  '@microsoft.graph.downloadUrl'?: string;
  /** The SharePoint library that holds the file. */
  driveName?: string;
};

export type OutlookUser = Stored<Graph.User, 'displayName' | 'mail' | 'userPrincipalName'> & {
  /** With status 200, `data` is an object URL of the picture. */
  photo?: { status: number; data?: string };
};

/** A node of the mail folder tree or of the SharePoint tree. */
export interface OutlookTreeNode {
  id: string;
  /** The folder segment of the route. */
  filterId: string;
  parentFolderId?: string;
}

export interface OutlookFolder extends OutlookTreeNode {
  displayName: string;
  totalItemCount: number;
  /** The nesting level. */
  lv: number;
}

type Recipients = Array<{ emailAddress: MailAddress }>;

export interface OutgoingOutlookMessage {
  subject: string;
  body: { contentType: 'html'; content: string };
  toRecipients: Recipients;
  ccRecipients: Recipients;
  bccRecipients: Recipients;
}

/** A reply to a mail, or its forward. Without recipients, Outlook sends a reply to those whom it would propose. */
export interface OutlookReply extends Partial<Pick<OutgoingOutlookMessage, `${'to' | 'cc' | 'bcc'}Recipients`>> {
  /** The id of that mail. */
  guid: string;
  /** The new text, as HTML. */
  comment: string;
}

declare module '#app/preferences/mailAccounts' {
  interface OutlookAccount {
    /** False once Microsoft has said that there is none, as in the account of another organisation's guest. */
    hasMailbox?: boolean;
    /** The mail folders, keyed by `filterId` and by `id` respectively. */
    folderRoute?: Record<string, OutlookFolder>;
    folderHash?: Record<string, OutlookFolder>;
    /** The SharePoint libraries and their folders, keyed in the same two ways. */
    sites?: { siteRoute: Record<string, OutlookTreeNode>; siteHash: Record<string, OutlookTreeNode> };
    /** The route key of the Drafts folder. */
    DRAFT_FOLDER?: string;
    /** The connected account; `mail` is its address. */
    profile?: OutlookUser;
  }
}

/** The requests whose answer is also published, as their name plus ":complete". */
type Completed =
  | `${'get' | 'read' | 'move' | 'create' | 'update'}:message`
  | `get:message:${'attachment' | 'attachment:list' | 'event'}`
  | `${'' | 'create:'}${'reply' | 'replyall' | 'forward'}:message`
  | `send:${'mail' | 'draft:mail' | 'messages'}`;

type AnswerOf<Name extends Completed> = Name extends 'get:message:attachment:list'
  ? { value: OutlookAttachment[] }
  : Name extends 'get:message:attachment'
    ? OutlookAttachment
    : Name extends `send:${string}` | `${'reply' | 'replyall' | 'forward'}:message`
      ? StatusAnswer
      : OutlookMessage;

/** Most of these have no subscriber, because the application passes a callback with the request. */
type Completions = { [Name in Completed as `outlook:${Name}:complete`]: [answer: ConnectorAnswer<AnswerOf<Name>>] };

/** `id` is that of the event or mail that was replied to. */
type InvitationCompletions = Record<
  `outlook:${'accept' | 'maybe' | 'decline'}:${'calendar:event' | 'event:message'}:complete`,
  [answer: ConnectorAnswer<object>, id: string]
>;

declare module '#base/bus' {
  interface AppEvents extends Completions, InvitationCompletions {
    // --- Folders ---
    'outlook:get:folder': [id: string, callback?: ConnectorCallback<{ id: string; unreadItemCount: number }>];
    'outlook:create:folder': [name: string, callback: ConnectorCallback<{ id: string }>];
    /** Deletes the folder with its contents. */
    'outlook:delete:folder': [id: string, callback?: ConnectorCallback];
    /** The folders or their counts have changed. */
    'outlook:list:folder:update': [];
    /** Microsoft has said that the connected account has no mailbox. */
    'outlook:mailbox:missing': [];

    // --- Lists ---
    'api:search:outlook': [request: ListRequestParams];
    'api:search:outlook:complete': SearchCompletion<OutlookMessage | ConnectPlaceholderItem>;
    'api:search:outlook:calendar': [request: ListRequestParams];
    'api:search:outlook:calendar:complete': SearchCompletion<OutlookEvent | ConnectPlaceholderItem>;
    'api:search:outlook:drive': [request: ListRequestParams];
    'api:search:outlook:drive:complete': SearchCompletion<OutlookDriveItem | ConnectPlaceholderItem>;
    'api:search:outlook:sharepoint': [request: ListRequestParams];
    'api:search:outlook:sharepoint:complete': SearchCompletion<OutlookDriveItem | ConnectPlaceholderItem>;
    'api:search:outlook:contacts': [request: ListRequestParams];
    'api:search:outlook:contacts:complete': SearchCompletion<OutlookUser>;

    // --- Reading ---
    'outlook:get:message': [mailId: string, callback?: ConnectorCallback<OutlookMessage>];
    /** Marks the mail as read. */
    'outlook:read:message': [mailId: string, callback?: ConnectorCallback<OutlookMessage>];
    'outlook:get:message:attachment:list': [
      mailId: string,
      callback?: ConnectorCallback<{ value: OutlookAttachment[] }>,
    ];
    'outlook:get:message:attachment': [mailId: string, id: string, callback?: ConnectorCallback<OutlookAttachment>];
    'outlook:delete:message:attachments': [mailId: string, ids: string[], done?: BatchCallback];
    /** Saves the attachment as a file. */
    'outlook:download:attachment': [attachment: OutlookAttachment];

    // --- Moving, and deleting for good ---
    'outlook:move:message': [mailId: string, folderId: string, callback?: ConnectorCallback<OutlookMessage>];
    'api:move:outlook:messages': [mailIds: string[], folderId: string, done?: BatchCallback];
    /** Moves the mail to the trash or, where it is there already, deletes it after a confirmation. */
    'outlook:delete:message:confirm': [mailId?: string];
    /** Moves the mail to the trash, unless it is there already. */
    'outlook:trash:message': [mailId: string];
    'outlook:delete:message': [mailId: string, callback?: ConnectorCallback];
    'outlook:delete:message:complete': [answer: ConnectorAnswer<object>, mailId: string];
    'api:delete:outlook:messages': [mailIds: string[], done?: BatchCallback];

    // --- Drafts ---
    'outlook:create:message': [mail: OutgoingOutlookMessage, callback?: ConnectorCallback<OutlookMessage>];
    'outlook:update:message': [
      mailId: string,
      changes: Partial<OutgoingOutlookMessage>,
      callback?: ConnectorCallback<OutlookMessage>,
    ];
    'outlook:create:reply:message': [reply: OutlookReply, callback?: ConnectorCallback<OutlookMessage>];
    'outlook:create:replyall:message': [reply: OutlookReply, callback?: ConnectorCallback<OutlookMessage>];
    'outlook:create:forward:message': [reply: OutlookReply, callback?: ConnectorCallback<OutlookMessage>];

    // --- Sending. Success is status 202 ---
    'outlook:send:mail': [mail: OutgoingOutlookMessage, callback?: ConnectorCallback<StatusAnswer>];
    /** Updates the draft whose id is `draft`, then sends it. */
    'outlook:send:draft:mail': [
      mail: OutgoingOutlookMessage & { draft: string },
      callback?: ConnectorCallback<StatusAnswer>,
    ];
    'outlook:reply:message': [reply: OutlookReply, callback?: ConnectorCallback<StatusAnswer>];
    'outlook:replyall:message': [reply: OutlookReply, callback?: ConnectorCallback<StatusAnswer>];
    /** No publisher: the mail would take all its files along. */
    'outlook:forward:message': [reply: OutlookReply, callback?: ConnectorCallback<StatusAnswer>];

    // --- Calendar ---
    'outlook:get:event': [eventId: string, callback?: ConnectorCallback<OutlookEvent>];
    /** Reads an invitation together with its `event`. */
    'outlook:get:message:event': [mailId: string, callback?: ConnectorCallback<OutlookMessage>];
    'outlook:accept:calendar:event': [eventId: string, callback?: ConnectorCallback];
    'outlook:maybe:calendar:event': [eventId: string, callback?: ConnectorCallback];
    'outlook:decline:calendar:event': [eventId: string, callback?: ConnectorCallback];
    'outlook:accept:event:message': [mailId: string, callback?: ConnectorCallback];
    'outlook:maybe:event:message': [mailId: string, callback?: ConnectorCallback];
    'outlook:decline:event:message': [mailId: string, callback?: ConnectorCallback];

    // --- Drives ---
    /** `type` is "onedrive" or "sharepoint", and `guid` the item's id. */
    'download:outlook:file': [file: { type: string; guid: string }];
    /** Attaches the file at `url` in place of the "retrieving" tile `guid`. No publisher: there is no file picker. */
    'upload:basic:outlook:file': [file: { name: string; mime: string; url: string; guid: string }];

    // --- People ---
    /** A directory user's photo has arrived. The name ends in the user's email address. */
    [photoEvent: `outlook:contact:photo:new:${string}`]: [user: OutlookUser];
  }
}
