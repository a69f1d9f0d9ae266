import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageStatus } from '#service/messages/MessageRecord';
import { getSignByDeadlineTextForMsgList } from './deadlineTexts';
import { isOver } from './signingState';

interface Message {
  status: MessageStatus;
  attachments: AttachmentRecord[];
}

/** The signing reminder with the earliest deadline, or undefined if the user has nothing left to sign. */
export function signNote({ status, attachments }: Message): string | undefined {
  if (isOver(status)) return undefined;
  const open = attachments.filter(
    ({ eSignatureRequired, eSignatureDeadline, dateSigned }) =>
      eSignatureRequired && !dateSigned && !(eSignatureDeadline && dateUtils.isPastTime(eSignatureDeadline)),
  );
  if (open.length === 0) return undefined;
  const { SIGN, BY } = Locale.ESIGNATURE.ESIGN_TILE;
  const [next] = open.flatMap(({ eSignatureDeadline }) => dateUtils.toISO(eSignatureDeadline) || []).sort();
  return next ? SIGN + BY + getSignByDeadlineTextForMsgList(next) : SIGN;
}
