import { ModuleAction, ModuleNames, type RouteRecord } from '#app/routing/route';
import type { Html } from '#base/html/markup';
import type { ComposeAction, RecipientField } from '#model/messages/ComposeOptions';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import type { Recipient } from '#widgets/autocomplete/suggestions';

export type { Recipient };

export type Recipients = Record<RecipientField, readonly Recipient[]>;

/**
 * Only in "editing" does the screen take commands and the auto-save run. "failed" means that the message is locked or
 * can't be edited any more; "waiting" that a mailbox draft is being saved or made secure; "closed" is final.
 */
export type Phase = 'starting' | 'failed' | 'editing' | 'waiting' | 'sending' | 'discarding' | 'closed';

/** The message being composed. Its body is kept by the editor, and its security options by the sheet. */
export interface Draft extends Recipients {
  action: ComposeAction;
  phase: Phase;
  /** "basic" is unencrypted mail, sent by a connected mailbox. */
  mode: 'secure' | 'basic';
  /** Empty until the service has created the message. */
  guid: string;
  /** The message that this one answers or forwards. */
  parentGuid: string | undefined;
  /** The parent of a reply or forward, or the reopened draft, as first read. */
  originalMessage: MessageAnswer | undefined;
  /** The parent's files. They are linked to the draft, never uploaded. */
  parentAttachment: readonly AttachmentRecord[];
  /** The PIN or account password that opens the parent; empty when none is known. */
  fyeoPassword: string;
  subject: string;
  /** The parent is a message of the user's own, who may send its words again after its expiry. */
  isParentOwn: boolean;
  /** The quoted parent, which is shown read-only and saved below the body. */
  quote: Html | undefined;
  /** The same, once it is a part of the body, where the user may have written into it. */
  quoteInBody: Html | undefined;
  /** The message is addressed to the portal's administrator. */
  supportMail: boolean;
  /** When the service last confirmed a save. */
  savedAt: Date | string | undefined;
  /** A save other than an auto-save is under way. */
  isSaving: boolean;
}

const actionsByRoute: Record<string, ComposeAction> = {
  [ModuleAction.Reply]: 'reply',
  [ModuleAction.ReplyAll]: 'replyAll',
  [ModuleAction.Forward]: 'forward',
  [ModuleAction.Compose]: 'newDraftMessage',
};

/** The empty record for a route. In a connected mailbox the route's guid names a mail, so the secure message is new. */
export function draftFor({ module, action: routeAction, guid }: RouteRecord, fyeoPassword = ''): Draft {
  const source = module === ModuleNames.Messages ? (guid ?? '') : '';
  const action = (source && actionsByRoute[routeAction ?? '']) || 'new';
  return {
    action,
    phase: 'starting',
    mode: 'secure',
    guid: action === 'newDraftMessage' ? source : '',
    parentGuid: isAnswer(action) ? source : undefined,
    originalMessage: undefined,
    parentAttachment: [],
    fyeoPassword,
    to: [],
    cc: [],
    bcc: [],
    subject: '',
    isParentOwn: false,
    quote: undefined,
    quoteInBody: undefined,
    supportMail: false,
    savedAt: undefined,
    isSaving: false,
  };
}

export const isReply = (action: ComposeAction): boolean => action === 'reply' || action === 'replyAll';

/** A reply, a reply to all or a forward. */
export const isAnswer = (action: ComposeAction): boolean => isReply(action) || action === 'forward';

export const addressesOf = (recipients: readonly Recipient[]): string[] => recipients.map(({ address }) => address);

/** Keeps the first recipient of each address. */
export function withoutDuplicates(recipients: readonly Recipient[]): Recipient[] {
  const seen = new Set<string>();
  return recipients.filter(({ address }) => !seen.has(address.toLowerCase()) && seen.add(address.toLowerCase()));
}
