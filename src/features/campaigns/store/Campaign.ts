import { isSameGuid } from '#base/guid';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import type { CampaignRecipient, CampaignRecord, CampaignReport } from '#service/ServiceCampaign';
import type { CampaignTracking } from './trackingCounts';

/** The message that every recipient gets a copy of. */
export type TemplateMessage = MessageAnswer & { guid: string };

/** What the service has confirmed of the open campaign. It has no `status` until it is read or created. */
export interface Campaign extends Partial<Omit<CampaignRecord, 'templateMessageGuid'>> {
  /** Only the guid, while the template could not be read. */
  message?: TemplateMessage;
  totalRecipients: number;
  /** The recipients to whom the message was not sent. While the campaign runs, they may still get it. */
  totalUnsent: number;
  /** The addresses of the last import; 0 again after every read. */
  newRecipientsCount: number;
  /** The pages read so far. */
  recipients: CampaignRecipient[];
  tracking: CampaignTracking;
  reports?: CampaignReport[];
}

export const hasStatus = ({ status = '' }: Pick<Campaign, 'status'>, ...names: string[]): boolean =>
  names.some((name) => status.toLowerCase().includes(name.toLowerCase()));

/** A campaign that has been started once can no longer be edited. */
export const isCampaignStarted = (campaign: Pick<Campaign, 'status'>): boolean =>
  campaign.status !== undefined && !hasStatus(campaign, 'NotStarted');

/** The guid under which the service tracks all copies of a file of the template. */
export const attachmentGroupOf = (
  { templateAttachmentGroups = [] }: Campaign,
  attachmentGuid?: string,
): string | undefined =>
  templateAttachmentGroups.find((group) => isSameGuid(group.templateAttachmentGuid, attachmentGuid))
    ?.attachmentGroupGuid;
