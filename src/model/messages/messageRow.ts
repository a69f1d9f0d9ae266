import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import { bareGuid } from '#base/guid';
import type { MessageListItem } from '#service/messages/MessageRecord';
import type { PersonRecord } from '#service/user/PersonRecord';
import { ServiceUser } from '#service/user/ServiceUser';
import { nameOf } from '../people/nameOf';
import { messageUtils } from './messageUtils';

/** A message's status or restriction. "fyeo" also covers confidential messages. */
export type MessageKind = 'recalled' | 'archive' | 'fyeo' | 'frozen' | 'expire' | 'shredded';

/** Recipient counts per action. Guests do not see replies and forwards. */
export interface MessageTracking {
  recipients: number;
  retrieved: number;
  replied?: number;
  forwarded?: number;
}

/** A message's list record, plus the fields derived for its tile. */
export interface MessageRow extends MessageListItem {
  /** The sender, or the recipients in Sent and Draft. */
  displayName: string;
  isRead: boolean;
  type?: MessageKind;
  /** Set only if the user may see it. */
  tracking?: MessageTracking;
  isChecked?: boolean;
  showTrackingDetails?: boolean;
  meta?: { isSelected?: boolean };
}

/** Builds a row without modifying the record. Guids are normalized to the dashless form used for lookups. */
export function messageRow(record: MessageListItem, showsRecipients: boolean): MessageRow {
  const { guid, sender, to, cc, bcc, retrieved, attachments } = record;
  const type = kindOf(record);
  const tracking = type === 'archive' ? undefined : trackingOf(record);
  return {
    ...record,
    guid: bareGuid(guid),
    attachments: attachments.map((file) => ({ ...file, guid: bareGuid(file.guid) })),
    displayName: showsRecipients ? namesOf(to) || namesOf(cc) || namesOf(bcc) : nameOf(sender),
    isRead: retrieved,
    ...(type && { type }),
    ...(tracking && { tracking }),
  };
}

/** Whether another user recalled the message, so that its content is unavailable. */
export const isTakenBack = (row: MessageRow): boolean => row.type === 'recalled' && !messageUtils.isMessageOwner(row);

const namesOf = (people: PersonRecord[]) => people.map(nameOf).join(', ');

/** Returns the highest-priority kind that applies. */
function kindOf({ status, messageOptions = {}, retentionDate }: MessageListItem): MessageKind | undefined {
  const { fyeoType = 'Disabled', allowReply = true, allowForward = true } = messageOptions;
  if (status === 'Recalled') return 'recalled';
  if (status === 'Archive') return 'archive';
  if (fyeoType !== 'Disabled') return 'fyeo';
  if (status === 'Shredded' || (retentionDate && new Date(retentionDate).getTime() < Date.now())) return 'shredded';
  if (status === 'Expired') return 'expire';
  return allowReply && allowForward ? undefined : 'frozen';
}

function trackingOf(record: MessageListItem): MessageTracking | undefined {
  const { trackingSummary, messageOptions, to, cc, bcc } = record;
  const isVisible =
    App.portalPermissionsManager.isMessageTrackingEnabled &&
    messageOptions?.allowTracking &&
    (messageOptions.shareTracking || messageUtils.isMessageOwner(record));
  if (!trackingSummary || !isVisible) return undefined;
  const { totalRetrieved = 0, totalReplied = 0, totalForwarded = 0 } = trackingSummary;
  return {
    recipients: new Set([...to, ...cc, ...bcc].map(({ email }) => email.toLowerCase())).size,
    retrieved: totalRetrieved,
    ...(!isGuest(ServiceUser.Data.settings) && { replied: totalReplied, forwarded: totalForwarded }),
  };
}
