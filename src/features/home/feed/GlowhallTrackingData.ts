import { isGuest } from '#app/permissions/userLevel';
import { bareGuid, isSameGuid } from '#base/guid';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { MessageListItem } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ServiceTracking, type TrackingRecord, type UserTrackingPayload } from '#service/ServiceTracking';
import type { Answer, ResultPage } from '#service/transport/answer';
import { askRenewingOrFail } from '#service/transport/askRenewingOrFail';
import type { Callback } from '#service/transport/operation';
import { Data } from '#service/user/userSettings';
import { isMe } from './feedUtils';
import { formatSingleItemTracking, type GlowhallCard, type ItemDetail } from './GlowhallCard';

const feedTypes = [
  'MessageSent',
  'MessageReviewed',
  'MessageRecalled',
  'MessageReplied',
  'MessageForwarded',
  'MessagePrinted',
  'MessageDeleted',
  'AttachmentSent',
  'AttachmentPreviewed',
  'AttachmentDownloaded',
  'AttachmentPrinted',
  'AttachmentEsignSent',
  'AttachmentEsigned',
  'AttachmentEsignDeclined',
];

const CARD_COUNT = 10;

/** Turns the user's tracking events into the cards of the feed. */
export class GlowhallTrackingData {
  private events: TrackingRecord[] = [];
  private noCache = false;

  /** The newest events of other people, without those whose item is gone. Undefined if a search failed. */
  async getUserTrackingData(types: readonly string[] = feedTypes): Promise<GlowhallCard[] | undefined> {
    const events = this.events.length > 1 ? this.events : await this.requestEvents();
    if (!events) return undefined;
    const selected = events
      .filter(({ actorUserEmail, trackingType }) => !isMe(actorUserEmail) && types.includes(trackingType))
      .slice(0, CARD_COUNT);
    const detailOf = await requestDetails(selected);
    if (!detailOf) return undefined;
    const cards = selected.flatMap((event) => {
      const detail = detailOf(event);
      return detail.message || detail.file ? formatSingleItemTracking(event, detail) : [];
    });
    return [...new Map(cards.map((card) => [card.key, card])).values()];
  }

  /** Makes the next load ask the service, bypassing the stored response too. */
  cleanCacheData(): void {
    this.events = [];
    this.noCache = true;
  }

  private async requestEvents(): Promise<TrackingRecord[] | undefined> {
    const request = { skipEvent: true, pageSize: 100, noCache: this.noCache };
    const events = await search<TrackingRecord>((done) => ServiceTracking.searchGlowUserTracking(request, done));
    if (!events) return undefined;
    const allowed = allowedTypes();
    this.noCache = false;
    this.events = events.filter(({ trackingType }) => allowed.includes(trackingType));
    return this.events;
  }
}

/** The card for a real-time notice, or undefined if the feed does not show it. */
export async function cardOfNotice(notice: UserTrackingPayload): Promise<GlowhallCard | undefined> {
  const event = ServiceTracking.processTracking({ ...notice, Timestamp: utcTimestamp(notice.Timestamp) });
  const hasItem = event.messageGuid ?? event.attachmentGuid;
  if (!hasItem || isMe(event.actorUserEmail) || event.trackingType === 'AttachmentReviewed') return undefined;
  const detailOf = await requestDetails([event]);
  return formatSingleItemTracking(event, detailOf?.(event) ?? {});
}

/** Notices carry UTC times with or without the zone letter, or as "/Date(<milliseconds>)/". */
export function utcTimestamp(timestamp: string): string {
  const [, milliseconds] = /^\/Date\((-?\d+)/.exec(timestamp) ?? [];
  if (milliseconds) return new Date(Number(milliseconds)).toISOString();
  return /z/i.test(timestamp) ? timestamp : `${timestamp}Z`;
}

function allowedTypes(): string[] {
  if (!isGuest(Data.settings)) return feedTypes;
  return feedTypes.filter((type) => Data.settings?.allowedTrackingEvents?.includes(type));
}

/** The rows that a search finds, or undefined if it fails. */
export async function search<Row>(send: (done: Callback<ResultPage<Row>>) => unknown): Promise<Row[] | undefined> {
  const answer: Answer<ResultPage<Row>> = await askRenewingOrFail(send);
  return answer.responseStatus ? undefined : (answer.results ?? []);
}

/** Fetches the items of the events, and resolves with a lookup for them. */
async function requestDetails(events: TrackingRecord[]): Promise<((event: TrackingRecord) => ItemDetail) | undefined> {
  const messageGuids = unique(events.flatMap(({ messageGuid }) => messageGuid ?? []));
  const attachmentGuids = unique(events.flatMap((event) => (event.messageGuid ? [] : (event.attachmentGuid ?? []))));
  // For an empty list of guids the service would return unrelated rows.
  const [messages, files] = await Promise.all([
    messageGuids.length === 0
      ? []
      : search<MessageListItem>((done) => ServiceMessage.searchGlowMessages({ filter: { messageGuids } }, done)),
    attachmentGuids.length === 0
      ? []
      : search<AttachmentRecord>((done) =>
          ServiceAttachment.searchGlowAttachments({ filter: { attachmentGuids } }, done),
        ),
  ]);
  if (!messages || !files) return undefined;
  return ({ messageGuid, attachmentGuid }) =>
    messageGuid
      ? { message: messages.find(({ guid }) => isSameGuid(guid, messageGuid)) }
      : { file: files.find(({ guid }) => isSameGuid(guid, attachmentGuid)) };
}

const unique = (guids: string[]): string[] => [...new Map(guids.map((guid) => [bareGuid(guid), guid])).values()];
