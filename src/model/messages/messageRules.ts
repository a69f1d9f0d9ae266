import { App } from '#app/App';
import { currentMailbox } from '#app/routing/currentRoute';
import type { FileStatus } from '#service/attachments/AttachmentRecord';
import type { MessageOptions, MessageStatus } from '#service/messages/MessageRecord';

/** The fields that the rules read from a row of the message list or of a mailbox list. */
export interface MessageFacts {
  /** In lower case for a file. */
  status?: MessageStatus | Lowercase<FileStatus>;
  /** The row's kind, such as "expire", or "basic" for an unencrypted mail. */
  type?: string;
  messageOptions?: MessageOptions;
}

const permissionNames = {
  replyMessage: 'isReplyMessageEnabled',
  replyAllMessage: 'isReplyAllMessageEnabled',
  forwardMessage: 'isForwardMessageEnabled',
  deleteMessage: 'isDeleteMessageEnabled',
  messageRecall: 'isMessageRecallEnable',
} as const;

/** An action on messages that the portal can switch off. */
export type MessageService = keyof typeof permissionNames;

export const isServiceEnabled = (name: MessageService): boolean => App.portalPermissionsManager[permissionNames[name]];

export const isMessageRecalled = (message?: MessageFacts): boolean => message?.status === 'Recalled';

export const isMessageShredded = (message?: MessageFacts): boolean => message?.status === 'Shredded';

export const isMessageExpired = (message?: MessageFacts): boolean => message?.type === 'expire';

export const isMessageDisabledForRecall = (message?: MessageFacts): boolean =>
  isMessageRecalled(message) || isMessageShredded(message);

const isMessageDisabled = (message?: MessageFacts): boolean =>
  isMessageDisabledForRecall(message) || isMessageExpired(message);

/** A message without options, such as an unencrypted mail, is not frozen. */
export const isMessageReplyFreeze = (message?: MessageFacts): boolean =>
  message?.messageOptions !== undefined && !message.messageOptions.allowReply;

export const isMessageForwardFreeze = (message?: MessageFacts): boolean =>
  message?.messageOptions !== undefined && !message.messageOptions.allowForward;

export const isFYEOMessage = (message?: MessageFacts): boolean =>
  message?.messageOptions?.fyeoType === 'UniquePassword';

/** An unencrypted mail in the connected mailbox that is on screen. */
export const isBasicMessage = (message?: MessageFacts): boolean =>
  message?.type === 'basic' && currentMailbox() !== undefined;

export const MessagePredicates = {
  isServiceEnabled,
  isMessageRecalled,
  isMessageShredded,
  isMessageExpired,
  isMessageDisabled,
  isMessageDisabledForRecall,
  isMessageReplyFreeze,
  isMessageForwardFreeze,
  isFYEOMessage,
  isBasicMessage,
};

/** The portal's switches do not apply to unencrypted mail. */
const isOffered = (message: MessageFacts, name: MessageService) =>
  (isBasicMessage(message) || isServiceEnabled(name)) && !isMessageDisabled(message);

export const isReplyAllowed = (message: MessageFacts): boolean =>
  isOffered(message, 'replyMessage') && !isMessageReplyFreeze(message);

export const isReplyAllAllowed = (message: MessageFacts): boolean =>
  isOffered(message, 'replyAllMessage') && !isMessageReplyFreeze(message);

export const isForwardAllowed = (message: MessageFacts): boolean =>
  isOffered(message, 'forwardMessage') && !isMessageForwardFreeze(message) && !isFYEOMessage(message);
