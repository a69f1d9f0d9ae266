import dayjs from 'dayjs';
import { Locale } from '#locale/Locale';
import { getContactByKey } from '#model/people/contactNames';

/** The service names some recipients by guid only. */
export interface Recipient {
  email?: string;
  firstName?: string;
  lastName?: string;
  userServiceGuid?: string;
}

/** The recipient as given, or its contact if it has no address. */
export function resolveRecipient(recipient: Recipient): Recipient {
  const { email, userServiceGuid } = recipient;
  if (email || !userServiceGuid) return recipient;
  return getContactByKey('userServiceGuid', userServiceGuid) || recipient;
}

export const getRecipientsEmails = (recipients: Recipient[] = []): string[] =>
  recipients.flatMap((recipient) => resolveRecipient(recipient).email || []);

/** The time since `oldest` in its largest whole unit, to follow "in the last": "3 days", "week". */
export function smartDateRange(oldest: string, now = Date.now()): string {
  const { year, month, months, week, weeks, day, days } = Locale.Date.FRAME;
  const passed = (unit: 'year' | 'month' | 'week' | 'day') => dayjs(now).diff(oldest, unit);
  if (passed('year') > 0) return year;
  const units = [
    [passed('month'), month, months],
    [passed('week'), week, weeks],
    [passed('day'), day, days],
  ] as const;
  for (const [count, one, several] of units) if (count > 0) return count > 1 ? `${count} ${several}` : one;
  return day;
}
