/*
 * Turns a tracking event, with the record of its message or file if one was found, into the flat
 * card that the feed displays. `formatSingleItemTracking` settles first who acted and whether the
 * event asks the user for a signature, since name, date, icon and possible action depend on both.
 * `summaryOf` adds the progress figures, `raised` counts one more recipient, and `actionOf`
 * derives the command from the finished card. Nothing is stored here: the functions return new
 * values and leave their arguments unchanged.
 */
import { App } from '#app/App';
import { dateUtils } from '#base/dates/dateUtils';
import { bareGuid } from '#base/guid';
import { lookUp } from '#locale/lookUp';
import { fileLook, isDocument } from '#model/files/fileLook';
import { getContactName } from '#model/people/contactNames';
import { isOwnAddress } from '#model/people/isOwnAddress';
import { hasAtSign } from '#model/people/trueName';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageListItem } from '#service/messages/MessageRecord';
import type { TrackingRecord } from '#service/ServiceTracking';
import { ownAddress } from '#service/session/storedSession';
import { getRecipientsEmails } from './feedUtils';

export type ItemType = 'message' | 'file' | 'esignature';

/** The record of the item that an event concerns. Both are missing if the search did not find it. */
export interface ItemDetail {
  message?: MessageListItem | undefined;
  file?: AttachmentRecord | undefined;
}

/**
 * `count` does not exceed `total`, because both `summaryOf` and `raised` cap it.
 */
export interface CardSummary {
  count: number;
  total: number;
}

/** One event of the feed. */
export interface GlowhallCard {
  /** Tells apart the events of one item. */
  key: string;
  /**
   * The guid of the message if the event has one, otherwise of the attachment, or empty if it has
   * neither.
   */
  guid: string;
  name: string;
  contactName: string;
  /** Of the event, or of the user's signature that it asked for. */
  date: string;
  trackingType: string;
  itemType: ItemType;
  icon: string;
  /**
   * Empty for messages.
   */
  fileIcon: string;
  isReceivedMessage: boolean;
  isUnread: boolean;
  /**
   * Someone else asked for the signature, the user has neither signed nor declined, and the
   * document is still open.
   */
  isEsignable: boolean;
  isEsigned: boolean;
  isEsignDeclined: boolean;
  /**
   * The user's own event on a document, which offers a reminder.
   */
  isRenotify: boolean;
  isRecallable: boolean;
  /** The item opens in the Sent folder. */
  isInSent: boolean;
  /**
   * Undefined when the record is missing or carries no figures, which differs from 0 of 0.
   */
  trackingSummary: CardSummary | undefined;
  attachments: AttachmentRecord[];
  recipients: string[];
}

/**
 * Used for the user's own events and for those without an actor.
 */
const icons = {
  MessageSent: 'icon-airplane',
  MessageReceived: 'icon-secure-email',
  MessageReviewed: 'icon-secure-email',
  MessageReplied: 'icon-reply',
  MessageReplyAll: 'icon-reply-all',
  MessageForwarded: 'icon-forward',
  MessagePrinted: 'icon-print',
  MessageDeleted: 'icon-trash-bin',
  MessageRecalled: 'icon-recall',
  AttachmentSent: 'icon-lock-note',
  AttachmentReviewed: 'icon-eye',
  AttachmentPreviewed: 'icon-eye',
  AttachmentDownloaded: 'icon-download',
  AttachmentPrinted: 'icon-print',
  AttachmentEsignSent: 'icon-airplane',
  AttachmentEsigned: 'icon-ribbon-b',
  AttachmentEsignDeclined: 'icon-ribbon-b',
};

/**
 * The entries after the spread replace the shared ones, so they must stay below it. The same type
 * then gets another icon by actor: a sent message is an airplane for the user and an envelope for
 * others.
 */
const iconsOfOthers = {
  ...icons,
  MessageSent: 'icon-secure-email',
  MessageReceived: 'icon-eye',
  MessageReviewed: 'icon-eye',
  AttachmentEsignSent: 'icon-ribbon-b',
};

export function formatSingleItemTracking(event: TrackingRecord, { message, file }: ItemDetail): GlowhallCard {
  const { trackingType, actorUserEmail: actor } = event;
  const guid = event.messageGuid ?? event.attachmentGuid ?? '';
  const name = event.attachmentName ?? event.messageSubject ?? '';
  // Without a record the type cannot be told, so an event on a document that was not found is
  // treated as a plain file and offers no reminder.
  const fileType = file && isDocument(file) ? 'esignature' : 'file';
  const itemType = event.messageGuid ? 'message' : fileType;
  // Matches 'AttachmentEsignSent' in any letter case, but not 'AttachmentEsigned'. A request that
  // the user sent is excluded, because it awaits the answer of others.
  const isRequest = !isOwnAddress(actor) && /esignsent/i.test(trackingType);
  const isEsigned = file?.dateSigned !== undefined;
  const isEsignDeclined = file?.eSignatureDeclined === true;
  // From here on the card speaks of the user's answer: it takes their name, and the date of the
  // signature if there is one. A declined request keeps the date of the event.
  const isAnswered = isRequest && (isEsigned || isEsignDeclined);
  const wasOpened = trackingType === 'MessageReviewed' || trackingType === 'MessageReceived';
  // Date, type, actor and guid together form the key, so two events that agree in all four share
  // one. `isUnread` tests for false itself, so a message that was not found does not pass as
  // unread.
  return {
    key: [event.date, trackingType, actor, bareGuid(guid)].join(' '),
    guid,
    name,
    // the card tells the answer, not the request
    contactName: isAnswered ? getContactName(ownAddress() ?? '') : actorName(event),
    date: (isRequest && file?.dateSigned) || event.date,
    trackingType,
    itemType,
    icon: lookUp(actor && !isOwnAddress(actor) ? iconsOfOthers : icons, trackingType) ?? '',
    fileIcon: itemType === 'message' ? '' : fileLook({ fileName: name, type: fileType }).icon,
    isReceivedMessage: message?.method === 'Received',
    isUnread: message?.retrieved === false,
    isEsignable: isRequest && !isAnswered && !isClosed(file),
    isEsigned,
    isEsignDeclined,
    isRenotify: isOwnAddress(actor) && itemType === 'esignature',
    isRecallable: wasOpened && message?.status !== 'Recalled' && isOwnAddress(message?.sender.email),
    isInSent: trackingType === 'MessageReplied' || trackingType === 'MessageForwarded' || message?.method === 'Sent',
    trackingSummary: summaryOf({ message, file }),
    attachments: message?.attachments ?? [],
    recipients: getRecipientsEmails(file?.recipients),
  };
}

/** Whether nobody can sign the document any more. */
const isClosed = (file?: AttachmentRecord): boolean =>
  file?.hasAccess === false ||
  ['Expired', 'Deleted', 'Recalled'].includes(file?.status ?? '') ||
  dateUtils.isPastTime(file?.eSignatureDeadline);

/** Prefers the name in the event, because the contacts may not have loaded yet. */
function actorName({ actorUserName: name, actorUserEmail: address = '' }: TrackingRecord): string {
  // A name that is blank or contains an at sign is passed over in favour of the contact for the
  // address.
  return name?.trim() && !hasAtSign(name) ? name : getContactName(address);
}

/**
 * The message's figures take precedence over the file's. Missing figures count as 0, and the count
 * is capped: 3 signatures where 2 are required give 2 of 2.
 */
export function summaryOf({ message, file }: ItemDetail): CardSummary | undefined {
  const summary = (count = 0, total = 0) => ({ count: Math.min(count, total), total });
  if (message?.trackingSummary)
    return summary(message.trackingSummary.totalReviewed, message.trackingSummary.totalRecipients);
  if (!file?.trackingSummary) return undefined;
  const { totalEsigned, totalESignaturesRequired, totalPreviewed, totalSeen, totalRecipients } = file.trackingSummary;
  if (isDocument(file)) return summary(totalEsigned, totalESignaturesRequired);
  // like the list of files, this counts who has downloaded the file without a preview
  return summary(totalSeen ?? totalPreviewed, totalRecipients);
}

/** The summary with one more recipient counted, up to the total. */
export const raised = (summary: CardSummary | undefined): CardSummary | undefined =>
  summary && { ...summary, count: Math.min(summary.count + 1, summary.total) };

/**
 * Reads the permission at each call, so the answer follows the current setting.
 */
export const reminderCommand = () =>
  App.portalPermissionsManager.isESignatureManualRemindersEnabled ? 'renotify' : 'renotify-disabled';

/**
 * The two flags exclude each other on a formatted card, as one needs the user as actor and the
 * other someone else.
 */
export function actionOf({ isRenotify, isEsignable }: GlowhallCard) {
  if (isRenotify) return reminderCommand();
  return isEsignable ? 'sign' : 'view';
}
