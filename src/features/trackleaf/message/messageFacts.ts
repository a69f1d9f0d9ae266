import { dateUtils } from '#base/dates/dateUtils';
import { convertGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { nameOf } from '#model/people/nameOf';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import { dateFact, type Fact, retentionFact } from '../parts/facts';
import { statusTip, titled } from '../tooltips/tooltips';
import { messageStatus, statusText } from './messageStatus';

/** The delivery information of a message. A campaign shows only its dates. `method` is the product's title. */
export function messageFacts(record: MessageAnswer, method: string, isCampaign = false): Fact[] {
  const { Tooltips, ...texts } = Locale.Trackleaf;
  const { guid = '', sender, expiryGroup, responseStatus, messageOptions } = record;
  const status = messageStatus(record);
  const date = dateUtils.getDateTime(record.date ?? Date.now());
  const recalledOn = status === 'Recalled' ? `\n${dateUtils.getDateTime(record.recallDate)}` : '';
  const { fyeoType } = messageOptions ?? {};
  const isLocked = responseStatus && (fyeoType === 'UniquePassword' || fyeoType === 'AccountPassword');
  const accountingNumber = accountingNumberOf(record);
  const rows: Array<Fact | false> = [
    !isCampaign && {
      className: 'tl-method',
      label: texts.METHOD,
      value: method,
      tip: titled(Tooltips.TRACKING_METHOD),
    },
    !isCampaign && {
      className: `tl-status ${status === 'Active' ? '' : 'warn'}`,
      label: texts.STATUS,
      value: statusText(status) + recalledOn,
      tip: statusTip('TRACKING_STATUS', status),
    },
    { label: texts.SENT, value: date, tip: isCampaign ? undefined : titled(Tooltips.TRACKING_SENT) },
    !isCampaign && {
      className: 'info-sender',
      label: texts.ORIGINATOR,
      value: (sender && nameOf({ ...sender, email: sender.email ?? '' })) || Locale.Common.NOT_AVAILABLE,
      tip: titled(Tooltips.TRACKING_SENDER),
    },
    {
      label: texts.EXPIRY,
      value: expiryGroup === 'OnceOnly' ? texts.SELF_DESTRUCT : dateFact(record.expiryDate),
      tip: titled(isCampaign ? Tooltips.CAMPAIGN_MESSAGE_EXPIRY : Tooltips.MESSAGE_EXPIRY),
    },
    !isCampaign && {
      className: 'info-archive',
      label: texts.ARCHIVED,
      value: dateFact(record.lastArchiveDate),
      tip: titled(Tooltips.TRACKING_ARCHIVE),
    },
    !isLocked && {
      label: texts.RETENTION,
      value: retentionFact(record.retentionDate),
      tip: titled(Tooltips.MESSAGE_RETENTION),
    },
    accountingNumber !== '' && { label: texts.QUICKBOOKS_NO, value: accountingNumber },
    !isCampaign && {
      className: 'tl-guid',
      label: texts.MESSAGE_ID,
      value: convertGuid(guid),
      tip: titled(Tooltips.MSG_ID),
      support: { kind: 'message', id: guid, date, status: statusText(status) },
    },
  ];
  return rows.filter((row) => row !== false);
}

/** The accounting service stores the name of the extension that holds the number under "transaction". */
function accountingNumberOf({ extensions = [] }: MessageAnswer): string {
  const values = new Map(extensions.map(({ name, value }) => [name, value]));
  const transaction = values.get('quickbooks') && values.get('transaction');
  return (transaction && values.get(transaction)) || '';
}
