import { isGuest } from '#app/permissions/userLevel';
import { vent } from '#base/bus';
import { bareGuid, isSameGuid } from '#base/guid';
import { isOwnAddress } from '#model/people/isOwnAddress';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { MessageListItem } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ServiceTracking, type TrackingRecord, type UserTrackingPayload } from '#service/ServiceTracking';
import type { Answer, ResultPage } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Echo } from '#service/transport/MessagingAPI';
import type { Callback } from '#service/transport/operation';
import { orEmptyPage } from '#service/transport/readAllPages';
import { Data } from '#service/user/userSettings';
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
  /** Called when the stored events, which a load has used, turn out to be out of date. */
  onNewEvents: (() => void) | undefined;
  private events: TrackingRecord[] = [];
  private noCache = false;

  /** The newest events of other people, without those whose item is gone. Undefined if a search failed. */
  async getUserTrackingData(types: readonly string[] = feedTypes): Promise<GlowhallCard[] | undefined> {
    const events = this.events.length > 1 ? this.events : await this.requestEvents();
    if (!events) return undefined;
    const selected = events
      .filter(({ actorUserEmail, trackingType }) => !isOwnAddress(actorUserEmail) && types.includes(trackingType))
      .slice(0, CARD_COUNT);
    const detailOf = await requestDetails(selected);
    if (!detailOf) return undefined;
    const cards = selected.flatMap((event) => {
      const detail = detailOf(event);
      return detail.message || detail.file ? formatSingleItemTracking(event, detail) : [];
    });
    return newestCards(cards);
  }

  /** Makes the next load ask the service, bypassing the stored response too. */
  cleanCacheData(): void {
    this.events = [];
    this.noCache = true;
  }

  private async requestEvents(): Promise<TrackingRecord[] | undefined> {
    const request = { pageSize: 100, noCache: this.noCache };
    const events = await search<TrackingRecord>((done) =>
      ServiceTracking.searchGlowUserTracking(request, (answer, echo) => {
        if (echo.isCached) vent.on('api:search:glow:tracking:user:complete', this.onFreshPage, this);
        done(answer, echo);
      }),
    );
    if (!events) return undefined;
    this.noCache = false;
    this.events = events.filter(isAllowed);
    return this.events;
  }

  private onFreshPage(answer: Answer<ResultPage<TrackingRecord>>, { isCached }: Echo): void {
    if (isCached) return;
    vent.destroy(this);
    if (answer.responseStatus) return;
    const events = (answer.results ?? []).filter(isAllowed);
    if (JSON.stringify(events) === JSON.stringify(this.events)) return;
    // After `cleanCacheData`, this page may be too old as well, and the next load asks for another.
    if (!this.noCache) this.events = events;
    this.onNewEvents?.();
  }
}

/** As many cards as the feed shows, each event once. `cards` starts with the newest. */
export const newestCards = (cards: GlowhallCard[]): GlowhallCard[] =>
  cards.filter(({ key }, place) => place === cards.findIndex((card) => card.key === key)).slice(0, CARD_COUNT);

/** The newest cards for real-time notices, without those that the feed does not show. */
export async function cardsOfNotices(notices: UserTrackingPayload[]): Promise<GlowhallCard[]> {
  const events = notices.map(ServiceTracking.processTracking).filter(hasCard).slice(-CARD_COUNT).reverse();
  const detailOf = await requestDetails(events);
  return events.map((event) => formatSingleItemTracking(event, detailOf?.(event) ?? {}));
}

const hasCard = ({ messageGuid, attachmentGuid, actorUserEmail, trackingType }: TrackingRecord): boolean =>
  Boolean(messageGuid ?? attachmentGuid) && !isOwnAddress(actorUserEmail) && trackingType !== 'AttachmentReviewed';

function isAllowed({ trackingType }: TrackingRecord): boolean {
  const { allowedTrackingEvents = [] } = Data.settings ?? {};
  return feedTypes.includes(trackingType) && (!isGuest(Data.settings) || allowedTrackingEvents.includes(trackingType));
}

/** The rows that a search finds, or undefined if it fails. */
export async function search<Row>(send: (done: Callback<ResultPage<Row>>) => unknown): Promise<Row[] | undefined> {
  const answer = orEmptyPage(await askRenewing(send));
  return answer.responseStatus ? undefined : (answer.results ?? []);
}

/** Fetches the items of the events, and resolves with a lookup for them. */
async function requestDetails(events: TrackingRecord[]): Promise<((event: TrackingRecord) => ItemDetail) | undefined> {
  const messageGuids = unique(events.flatMap(({ messageGuid }) => messageGuid ?? []));
  const attachmentGuids = unique(events.flatMap((event) => (event.messageGuid ? [] : (event.attachmentGuid ?? []))));
  // For an empty list of guids the service would return unrelated rows. The stored lists of files may be older than the
  // events, and would have a card contradict its own event.
  const [messages, files] = await Promise.all([
    messageGuids.length === 0
      ? []
      : search<MessageListItem>((done) => ServiceMessage.searchGlowMessages({ filter: { messageGuids } }, done)),
    attachmentGuids.length === 0
      ? []
      : search<AttachmentRecord>((done) =>
          ServiceAttachment.searchFiles({ filter: { attachmentGuids }, softRefresh: true }, done),
        ),
  ]);
  if (!messages || !files) return undefined;
  return ({ messageGuid, attachmentGuid }) =>
    messageGuid
      ? { message: messages.find(({ guid }) => isSameGuid(guid, messageGuid)) }
      : { file: files.find(({ guid }) => isSameGuid(guid, attachmentGuid)) };
}

const unique = (guids: string[]): string[] => [...new Map(guids.map((guid) => [bareGuid(guid), guid])).values()];
