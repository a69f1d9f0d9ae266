import { dateUtils } from '#base/dates/dateUtils';
import { bareGuid } from '#base/guid';
import type { CampaignRecipient } from '#service/ServiceCampaign';
import type { TrackingRecord } from '#service/ServiceTracking';
import type { Campaign } from '../store/Campaign';
import type { TrackingType } from '../store/trackingCounts';

export interface CampaignExportRequest {
  /** Without a type, every event is exported. */
  type?: TrackingType;
  /** The wheel's title, which becomes part of the file name. */
  topTitle?: string;
  /** Exports the recipients without such an event, instead of the events. */
  isExclusive?: boolean;
  /** The file whose events are exported; without it, the message's. */
  attachment?: { guid: string; type?: string };
}

/** A tracking event, or a recipient, whose status stands for one. */
export type ExportedEvent = Partial<TrackingRecord & CampaignRecipient>;

interface Source {
  campaign: Campaign;
  events: ExportedEvent[];
  recipients: CampaignRecipient[];
  /** The application's address, without query and hash. */
  baseUrl: string;
}

export function exportName({ type, topTitle = '', isExclusive, attachment }: CampaignExportRequest): string {
  const title = type ? `${isExclusive ? 'Not' : ''}${topTitle}` : 'ALL';
  return `${attachment ? 'Attachment' : 'Message'}Tracking_${title}`;
}

export function exportRows({ type, isExclusive, attachment }: CampaignExportRequest, source: Source): object[] {
  const { campaign, recipients, baseUrl } = source;
  const events = source.events.filter(({ trackingType, status }) => !type || trackingType === type || status === type);
  // reversed, so that the first recipient of a message is the one that the map keeps
  const addresses = new Map(
    recipients.toReversed().map(({ messageGuid, email }) => [bareGuid(messageGuid ?? ''), email]),
  );
  const addressOf = ({ messageGuid, ownerUserEmail, email }: ExportedEvent) =>
    (!attachment && messageGuid && addresses.get(bareGuid(messageGuid))) || ownerUserEmail || email;

  if (isExclusive) {
    const actors = new Set(events.map((event) => addressOf(event)?.toLowerCase()));
    return withAllFields(recipients.filter(({ email }) => !actors.has(email.toLowerCase())));
  }
  return events.map((event) => {
    const link = linkOf(event, baseUrl, attachment?.type);
    const row = attachment ? attachmentRow(campaign, event, link) : messageRow(campaign, event, link, addressOf(event));
    return { ...row, ClientName: event.clientName, ClientVersion: event.clientVersion, IPAddress: event.ipAddress };
  });
}

const longDate = (date?: string) => date && dateUtils.format(date);

const messageRow = (campaign: Campaign, event: ExportedEvent, link: string, address?: string) => ({
  CampaignName: campaign.name,
  CampaignDescription: campaign.description,
  CampaignGuid: campaign.guid,
  UserEmail: address,
  TrackingType: event.trackingType ?? event.status,
  Date: longDate(event.date ?? campaign.message?.date),
  MessageGuid: event.messageGuid,
  MessageSubject: campaign.message?.subject,
  MessageLink: link,
});

const attachmentRow = ({ message }: Campaign, event: ExportedEvent, link: string) => ({
  MessageSubject: message?.subject,
  MessageGuid: message?.guid,
  SenderEmail: event.actorUserEmail,
  RecipientEmail: event.ownerUserEmail,
  TrackingType: event.trackingType,
  Date: longDate(event.date),
  AttachmentGuid: event.attachmentGuid,
  AttachmentName: event.attachmentName,
  AttachmentLink: link,
});

function linkOf({ messageGuid, attachmentGuid }: ExportedEvent, baseUrl: string, attachmentType?: string): string {
  if (messageGuid) return `${baseUrl}#m/s/v/${messageGuid}`;
  return attachmentGuid ? `${baseUrl}#${attachmentType === 'ESignature' ? 'd' : 'f'}/_/v/${attachmentGuid}` : '';
}

/** Gives every row the fields of all rows, in the order of their first appearance: the first row sets the columns. */
function withAllFields(rows: object[]): object[] {
  const blank = Object.fromEntries(rows.flatMap(Object.keys).map((field) => [field, '']));
  return rows.map((row) => ({ ...blank, ...row }));
}
