import { versionCompare, versionLabel } from '#app/portal/buildGates';
import { vent } from '#base/bus';
import type { ResultPage } from './transport/answer';
import { MessagingAPI } from './transport/MessagingAPI';
import { type OperationEvents, operation, service } from './transport/operation';
import { withStoredPage } from './transport/pageCache';
import { type ListRequestParams, searchQuery } from './transport/search';
import { storedAnswer } from './transport/storedAnswer';
import type { PersonRecord } from './user/PersonRecord';
import { Data } from './user/userSettings';

/** Something that somebody did with a message or a file. Guids have dashes. */
export interface TrackingRecord {
  /** Such as "MessageReceived" or "AttachmentEsigned". */
  trackingType: string;
  date: string;
  actorUserEmail?: string;
  actorUserName?: string;
  /** Whose copy it concerns. */
  ownerUserEmail?: string;
  messageGuid?: string;
  messageSubject?: string;
  attachmentGuid?: string;
  attachmentName?: string;
  /** The message that a reply or a forward made. */
  relatedMessageGuid?: string;
  relatedMessageRecipients?: PersonRecord[];
  clientName?: string;
  clientVersion?: string;
  ipAddress?: string;
}

interface LabelCount {
  labelGuid: string;
  count: number;
}

export interface TrackingCounts {
  /** Unread messages of the inbox. */
  unreadInboxFolderCount?: number;
  messageLabelCounts?: LabelCount[];
  attachmentLabelCounts?: LabelCount[];
  eSignatureLabelCounts?: LabelCount[];
}

/** Older servers count unread messages only, and these by another operation. */
export const hasCounts = (): boolean => versionCompare(MessagingAPI.buildVersion, versionLabel.T7) >= 0;

/** An event as the real-time channel tells it. */
export interface UserTrackingPayload {
  /** A tracking type that begins with a small letter. */
  Type: string;
  AssetGuid: string;
  AssetName?: string;
  /** Who did it. */
  UserEmail?: string;
  UserName?: string;
  Timestamp: string;
  RelatedMessageGuid?: string;
}

type Page = ResultPage<TrackingRecord>;
type FeedParams = ListRequestParams & {
  /** Neither takes the stored page nor stores the answer. */
  noCache?: boolean;
};

declare module './transport/storedAnswer' {
  interface StoredAnswers {
    /** The latest events around the user. */
    glowtracking: Page;
  }
}

const search = (area: '' | '/message' | '/attachment' | '/user', params: ListRequestParams) => ({
  path: `/tracking${area}/search`,
  query: searchQuery({ ...params, extra: undefined }),
  echo: { ...params },
});

const trackingOperations = {
  getCounts: operation<TrackingCounts>()('api:get:counts', () => ({ path: '/tracking/counts' })),
  searchAttachmentTracking: operation<Page>()('api:search:tracking:attachment', (params: ListRequestParams = {}) =>
    search('/attachment', params),
  ),
  searchMessageTracking: operation<Page>()('api:search:tracking:message', (params: ListRequestParams = {}) =>
    search('/message', params),
  ),
  searchUserTracking: operation<Page>()('api:search:tracking:user', (params: ListRequestParams = {}) =>
    search('/user', params),
  ),
  /** The home page's feed. */
  searchGlowUserTracking: operation<Page>()('api:search:glow:tracking:user', (params: FeedParams) =>
    search('/user', { ...params, filter: params.filter ?? {} }),
  ),
  searchTracking: operation<Page>()('api:search:tracking', (params: ListRequestParams = {}) => search('', params)),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof trackingOperations> {
    /** Somebody did something right now. */
    'notification:payload:usertracking': [event: UserTrackingPayload];
  }
}

const feedSize = 100;
const feedLifetime = 21_600_000;

const storedFeed = () =>
  storedAnswer('glowtracking', {
    lifetime: feedLifetime,
    user: Data.settings?.emailAddress,
    fits: ({ results }) => results.length > 0,
  });

const isFeed = ({ page = 1, pageSize, noCache }: FeedParams) => page === 1 && pageSize === feedSize && !noCache;

/** The types of events that the stored feed shows. */
let feedTypes: string[] = [];

const tracking = service(trackingOperations, (plain) => {
  const searchFeed = withStoredPage(plain.searchGlowUserTracking, {
    place: (params: FeedParams) => (isFeed(params) ? storedFeed() : undefined),
    tell: (page, request) => vent.pub('api:search:glow:tracking:user:complete', page, request),
  });
  return {
    searchGlowUserTracking(params, callback) {
      if (isFeed(params)) feedTypes = [params.filter?.types ?? []].flat();
      return searchFeed(params, callback);
    },
  };
});

/** A pushed event as the searches would tell it. */
function processTracking(event: UserTrackingPayload): TrackingRecord {
  const { Type, AssetGuid, AssetName, UserEmail, UserName, Timestamp } = event;
  return {
    trackingType: Type.charAt(0).toUpperCase() + Type.slice(1),
    date: Timestamp,
    actorUserEmail: UserEmail,
    actorUserName: UserName,
    ...(/message/i.test(Type)
      ? { messageGuid: AssetGuid, messageSubject: AssetName }
      : /attachment/i.test(Type) && { attachmentGuid: AssetGuid, attachmentName: AssetName }),
  };
}

/** Puts a pushed event on top of the stored feed, so that the home page opens with it. */
function updateGlowTracking(event: UserTrackingPayload): void {
  const added = processTracking(event);
  const stored = storedFeed();
  const feed = feedTypes.includes(added.trackingType) ? stored.read() : undefined;
  if (!feed) return;
  const results = [added, ...feed.results].slice(0, feedSize);
  stored.write({ ...feed, results, totalItems: feed.totalItems + 1 });
}

/** What people did with messages and files. */
export const ServiceTracking = {
  ...tracking,
  processTracking,
  updateGlowTracking,

  bind(): void {
    tracking.bind();
    vent.on('notification:payload:usertracking', updateGlowTracking);
  },

  unbind(): void {
    tracking.unbind();
    vent.off('notification:payload:usertracking', updateGlowTracking);
  },
};
