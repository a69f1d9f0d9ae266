/*
 * Turns the counts of tracking events into the data of the wheels, with titles that are looked up
 * in the locale through one table of text keys.
 */
import { Locale } from '#locale/Locale';
import type { TrackingWheelItem } from '#widgets/tracking/TrackingWheelItem';
import type { TrackingCounts, TrackingType } from '../store/trackingCounts';

/**
 * `satisfies` makes a tracking type without a text key a compile error, while `as const` keeps the
 * literal keys that index the locale.
 */
const textKeys = {
  MessageSent: 'SENT',
  MessageReviewed: 'REVIEWED',
  MessageReplied: 'REPLIED',
  MessageForwarded: 'FORWARDED',
  MessagePrinted: 'PRINTED',
  MessageDeleted: 'DELETED',
  AttachmentDownloaded: 'DOWNLOADED',
  AttachmentEsigned: 'SIGNED',
  AttachmentPreviewed: 'PREVIEWED',
  AttachmentPrinted: 'PRINTED',
  ReminderSent: 'REMINDED',
  AttachmentEsignDeclined: 'DECLINED',
} as const satisfies Record<TrackingType, string>;

/** One wheel for each count. Repeated actions all count, so a value may exceed 100. */
export function wheelItems(counts: TrackingCounts, total: number): TrackingWheelItem[] {
  const { Tracking, ECAMPAIGN } = Locale;
  return Object.entries(counts).map(([type, count]) => {
    const key = textKeys[type as TrackingType];
    // Of a total of 4, a count of 3 gives 75 and a count of 6 gives 150. A total of 0 gives 0
    // instead of a division by zero.
    return {
      type,
      topTitle: Tracking[key],
      bottomTitle: `${count} / ${total}`,
      value: total ? (100 * count) / total : 0,
      enableExport: true,
      localeExport: { ...Tracking.ExportTitles[key], EXPORT: Tracking.EXPORT, EXCEL_EXPORT: ECAMPAIGN.EXCEL_EXPORT },
    };
  });
}
