import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { dateUtils } from '#base/dates/dateUtils';

/** "Mar 05, 2024 3:07 PM UTC"; empty for a missing date. */
export function utcText(date: string | undefined): string {
  dayjs.extend(utc);
  const instant = dateUtils.toISO(date);
  return instant && dayjs.utc(instant).format('MMM DD, YYYY h:mm A [UTC]');
}
