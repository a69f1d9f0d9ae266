import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import type { MessageAnswer, MessageStatus } from '#service/messages/MessageRecord';

export type AliveStatus = 'recalled' | 'expired' | 'shredded' | 'fyeo' | 'confidential';

/** A self-destructing message has no date that counts. */
export const hasExpiryPassed = ({ expiryGroup, expiryDate }: MessageAnswer): boolean =>
  expiryGroup !== 'OnceOnly' && dateUtils.isPastTime(expiryDate);

/** The service's status, or "Expired" once the expiry date has passed. */
export const messageStatus = ({ status, expiryDate }: MessageAnswer): MessageStatus | '' =>
  dateUtils.isPastTime(expiryDate) ? 'Expired' : (status ?? '');

/** The status as a word of the user's language; one that has none is shown as the service names it. */
export function statusText(status: string): string {
  const { ACTIVE, DRAFT, EXPIRED, RECALLED, SHREDDED } = Locale.Trackleaf;
  const word = lookUp({ ACTIVE, DRAFT, EXPIRED, RECALLED, SHREDDED }, status.toUpperCase());
  return word ?? status.charAt(0).toUpperCase() + status.slice(1);
}

/** The states that the header's label is marked with. It reads as the first. */
export function statusLabel(record: MessageAnswer): AliveStatus[] {
  const { status, messageOptions } = record;
  if (status === 'Recalled') return ['recalled'];
  const holds: Array<[AliveStatus, boolean]> = [
    ['expired', status === 'Expired' || hasExpiryPassed(record)],
    ['shredded', status === 'Shredded'],
    ['fyeo', messageOptions?.fyeoType === 'UniquePassword'],
    ['confidential', messageOptions?.fyeoType === 'AccountPassword'],
  ];
  return holds.filter(([, isTrue]) => isTrue).map(([state]) => state);
}
