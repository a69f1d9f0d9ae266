import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';

/** "Mar 07 (in 2 days)" */
export const getSignByDeadlineTextForMsgList = (deadline: string): string =>
  `${dateUtils.getDateWithTimeIfImminent(deadline)} (${dateUtils.getFromNow(deadline)})`;

/** "Please sign by Mar 07 (in 2 days)" */
export const getSignByDeadlineText = (deadline: string): string =>
  Locale.ESIGNATURE.ESIGN_TILE.PLEASE_SIGN_BY + getSignByDeadlineTextForMsgList(deadline);

/** "Deadline: Mar 07 (in 2 days)"; without the part in brackets once the deadline has passed. */
export function getDraftDeadlineText(deadline: string): string {
  const date = dateUtils.isPastTime(deadline)
    ? dateUtils.getDateWithTimeIfImminent(deadline)
    : getSignByDeadlineTextForMsgList(deadline);
  return Locale.ESIGNATURE.DEADLINE.DEADLINE_SET + date;
}
