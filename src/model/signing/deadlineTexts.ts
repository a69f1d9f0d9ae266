import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';

/** "Mar 07 (in 2 days)" */
export const getSignByDeadlineTextForMsgList = (deadline: string): string =>
  `${dateUtils.getDateWithTimeIfImminent(deadline)} (${dateUtils.getFromNow(deadline)})`;

/** "Please sign by Mar 07 (in 2 days)" */
export const getSignByDeadlineText = (deadline: string): string =>
  Locale.ESIGNATURE.ESIGN_TILE.PLEASE_SIGN_BY + getSignByDeadlineTextForMsgList(deadline);

/** "Deadline: Mar 07 (in 2 days)" */
export const getDraftDeadlineText = (deadline: string): string =>
  Locale.ESIGNATURE.DEADLINE.DEADLINE_SET + getSignByDeadlineTextForMsgList(deadline);
