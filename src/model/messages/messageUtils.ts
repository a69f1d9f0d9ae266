import type { MessageOptions, MessageStatus } from '#service/messages/MessageRecord';
import { isOwnAddress } from '../people/isOwnAddress';

/** The fields that these predicates read from a message or an error response. */
interface Message {
  status?: MessageStatus;
  sender?: { email?: string };
  body?: string;
  messageOptions?: MessageOptions;
  responseStatus?: { errorCode: string | number } | undefined;
}

const protectionOf = (message: Message) => message.messageOptions?.fyeoType;

/** Whether the signed-in user sent the message. */
const isMessageOwner = (message?: Message): boolean => isOwnAddress(message?.sender?.email);

/** Message state predicates. FYEO messages have their own password; confidential ones use the account password. */
export const messageUtils = {
  isMessageOwner,
  isMarkExpired: (message?: Message): boolean => message?.status === 'Expired' && !isMessageOwner(message),
  isMarkExpiredOwner: (message?: Message): boolean => message?.status === 'Expired' && isMessageOwner(message),
  isShreddedMessage: (message?: Message): boolean => message?.status === 'Shredded',

  /** Whether the message has its own password, judged by its record or by the error code. */
  isFYEOMessage(message: Message): boolean {
    if (!message.responseStatus) return protectionOf(message) === 'UniquePassword';
    const code = Number(message.responseStatus.errorCode);
    return code === 36 || code === 37 || (code === 38 && protectionOf(message) !== 'AccountPassword');
  },
  isUnlockedFYEOMessage: (message: Message): boolean => !!message.body && protectionOf(message) === 'UniquePassword',
  isConfidentialMessage: (message: Message): boolean => protectionOf(message) === 'AccountPassword',
  isUnlockedConfidentialMessage: (message: Message): boolean =>
    !!message.body && protectionOf(message) === 'AccountPassword',
};
