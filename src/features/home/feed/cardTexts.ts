import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { actionOf, type GlowhallCard } from './GlowhallCard';

const statusWords = {
  MessageSent: 'sent',
  MessageReceived: 'retrieved',
  MessageReviewed: 'reviewed',
  MessageReplied: 'replied',
  MessageReplyAll: 'replied',
  MessageForwarded: 'forward',
  MessagePrinted: 'printed',
  MessageDeleted: 'deleted',
  MessageRecalled: 'recalled',
  AttachmentSent: 'reviewed',
  AttachmentDownloaded: 'downloaded',
  AttachmentEsigned: 'esigned',
  AttachmentEsignSent: 'esigned',
  AttachmentEsignDeclined: 'declined',
  AttachmentReviewed: 'previewed',
  AttachmentPreviewed: 'previewed',
  AttachmentPrinted: 'printed',
  AttachmentDeleted: 'deleted',
};

export const statusWord = ({ trackingType }: GlowhallCard): string => lookUp(statusWords, trackingType) ?? '';

/** The event in a word or two, shown beside its icon. */
export function eventWord({ trackingType, isRenotify, isEsigned, isEsignDeclined }: GlowhallCard): string {
  if (trackingType === 'AttachmentEsignSent') {
    const { AttachmentEsigned, AttachmentEsignDeclined } = Locale.TimelineTracking;
    // the user's own request concerns the others too
    if (!isRenotify && isEsigned) return AttachmentEsigned;
    if (!isRenotify && isEsignDeclined) return AttachmentEsignDeclined;
    return Locale.Glowhall.CARD.APPROVAL_REQUIRED;
  }
  return lookUp(Locale.TimelineTracking, trackingType === 'AttachmentSent' ? 'AttachmentShared' : trackingType) ?? '';
}

/** Explains the event. Undefined if there is no explanation for this kind of item. */
export function tooltipTitle(card: GlowhallCard): string | undefined {
  const { TRACKING, DOCUMENT_TRACKING, FILE_TRACKING } = Locale.Trackleaf.Tooltips;
  const status = statusWord(card);
  const titleIn = (table: object) => lookUp(table as Record<string, { TITLE?: string }>, status.toUpperCase())?.TITLE;
  if (card.itemType === 'message')
    return ['reviewed', 'forward', 'printed', 'replied'].includes(status) ? titleIn(TRACKING) : TRACKING.SENT.TITLE;
  if (card.itemType === 'file') return titleIn(card.isEsignDeclined ? DOCUMENT_TRACKING : FILE_TRACKING);
  if (card.isEsignDeclined) return DOCUMENT_TRACKING.DECLINED.TITLE;
  return actionOf(card) === 'sign' ? DOCUMENT_TRACKING.SENT.TITLE : titleIn(DOCUMENT_TRACKING);
}
