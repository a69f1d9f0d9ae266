import { lookUp } from '#locale/lookUp';
import type { CampaignTrackingSummary } from '#service/ServiceCampaign';

const messageTypes = {
  totalSent: 'MessageSent',
  totalRetrieved: 'MessageReviewed',
  totalReplied: 'MessageReplied',
  totalForwarded: 'MessageForwarded',
  totalPrinted: 'MessagePrinted',
  totalDeleted: 'MessageDeleted',
} as const;

const attachmentTypes = {
  totalDownloaded: 'AttachmentDownloaded',
  totalEsigned: 'AttachmentEsigned',
  totalPreviewed: 'AttachmentPreviewed',
  totalPrinted: 'AttachmentPrinted',
  totalEsignDeclined: 'AttachmentEsignDeclined',
  totalReminded: 'ReminderSent',
} as const;

type ValueOf<Table> = Table[keyof Table];
export type TrackingType = ValueOf<typeof messageTypes> | ValueOf<typeof attachmentTypes>;
export type TrackingCounts = Partial<Record<TrackingType, number>>;

export interface CampaignTracking {
  messageTracking?: TrackingCounts;
  /** By attachment group guid. */
  attachmentTracking?: Record<string, TrackingCounts>;
}

const fileTypes: TrackingType[] = ['AttachmentPreviewed', 'AttachmentDownloaded', 'AttachmentPrinted'];
const signingTypes: TrackingType[] = ['AttachmentEsigned', 'ReminderSent', 'AttachmentEsignDeclined'];

/** What is tracked of an attachment: only documents are signed. */
export const trackedTypesOf = ({ type }: { type?: string }): TrackingType[] =>
  type === 'Normal' ? fileTypes : [...fileTypes, ...signingTypes];

/** Keeps the summary's order, and drops the fields that `types` lacks. */
function countsOf(summary: object, types: Record<string, TrackingType>): TrackingCounts {
  const known = Object.entries(summary).filter(([field]) => lookUp(types, field));
  return Object.fromEntries(known.map(([field, count]) => [types[field], count]));
}

export function trackingOf(summary: Partial<CampaignTrackingSummary>): CampaignTracking {
  const { messageTrackingSummary = {}, attachmentTrackingSummaries = [] } = summary;
  const groups = attachmentTrackingSummaries.map((one) => [one.attachmentGroupGuid, countsOf(one, attachmentTypes)]);
  return {
    messageTracking: countsOf(messageTrackingSummary, messageTypes),
    ...(groups.length > 0 && { attachmentTracking: Object.fromEntries(groups) }),
  };
}
