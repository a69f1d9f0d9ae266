import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import { bareGuid } from '#base/guid';
import type { MessageListItem } from '#service/messages/MessageRecord';
import type { PersonRecord } from '#service/user/PersonRecord';
import { ServiceUser } from '#service/user/ServiceUser';
import { nameOf } from '../people/nameOf';
import { messageUtils } from './messageUtils';

/** What became of a message, or what its sender forbids. "fyeo" is said of confidential messages too. */
export type MessageKind = 'recalled' | 'archive' | 'fyeo' | 'frozen' | 'expire' | 'shredded';

/** How many of the recipients did what. Guests aren't told of replies and forwards. */
export interface MessageTracking {
  recipients: number;
  retrieved: number;
  replied?: number;
  forwarded?: number;
}

/** A secure message in a list: what the service tells of it, and what its tile goes by. */
export interface MessageRow extends MessageListItem {
  /** Who it is from, or in the folders of what the user wrote, who it is for. */
  displayName: string;
  isRead: boolean;
  type?: MessageKind;
  /** Only for those who may see it. */
  tracking?: MessageTracking;
  isChecked?: boolean;
  showTrackingDetails?: boolean;
  meta?: { isSelected?: boolean };
}

/** Makes a row of a record, which stays as it is. Guids get the form by which rows and files are looked up. */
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

/** Somebody else recalled the message: nothing of it is left to the user. */
export const isTakenBack = (row: MessageRow): boolean => row.type === 'recalled' && !messageUtils.isMessageOwner(row);

const namesOf = (people: PersonRecord[]) => people.map(nameOf).join(', ');

/** The gravest of what can be said. */
function kindOf({ status, messageOptions = {}, retentionDate }: MessageListItem): MessageKind | undefined {
  const { fyeoType = 'Disabled', allowReply = true, allowForward = true } = messageOptions;
  const state = status.toLowerCase();
  if (state === 'recalled' || state === 'archive') return state;
  if (fyeoType !== 'Disabled') return 'fyeo';
  if (state === 'shredded' || (retentionDate && new Date(retentionDate).getTime() < Date.now())) return 'shredded';
  if (state === 'expired') return 'expire';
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
    recipients: new Set([...to, ...cc, ...bcc].map(({ email }) => email)).size,
    retrieved: totalRetrieved,
    ...(!isGuest(ServiceUser.Data.settings) && { replied: totalReplied, forwarded: totalForwarded }),
  };
}
