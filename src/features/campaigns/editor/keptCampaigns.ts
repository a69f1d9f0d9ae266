import { keepWork, takeKeptWork } from '#service/session/keptWork';
import { type Answer, codeOf, SESSION_EXPIRED } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { tellRefusal } from '#view/onRefusal';
import { isCampaignStarted } from '../store/Campaign';
import { createCampaign, readCampaign } from '../store/campaignActions';
import { type Details, sendDetails, sendTemplate, type TemplateContent } from './CampaignSaver';

/** What the page showed when the session ended. A new campaign has no guid. */
export interface KeptCampaign {
  guid?: string | undefined;
  details: Details;
  template?: (TemplateContent & { messageGuid: string }) | undefined;
}

export const keepCampaign = (campaign: KeptCampaign): void =>
  keepWork(campaign.guid ?? `campaign ${Date.now()}`, campaign, 'campaign');

let saving = Promise.resolve();

/** Saves what was still unsaved when the user's last session ended. Also waits for earlier calls. */
export function saveKeptCampaigns(): Promise<void> {
  saving = saving.then(saveAll);
  return saving;
}

async function saveAll(): Promise<void> {
  for (const campaign of takeKeptWork('campaign') as KeptCampaign[]) {
    const answer = await save(campaign);
    if (!answer.responseStatus) continue;
    if ([0, SESSION_EXPIRED].includes(codeOf(answer))) keepCampaign(campaign);
    tellRefusal(answer.responseStatus, { offlineBar: true });
  }
}

async function save({ guid, details, template }: KeptCampaign): Promise<Answer<object>> {
  if (!guid) return createCampaign(details);
  const stored = await readCampaign(guid);
  if (stored.responseStatus || isCampaignStarted(stored)) return stored;
  const saved = await askRenewing<object>((callback) => sendDetails(guid, details, callback));
  if (saved.responseStatus || !template) return saved;
  return askRenewing<object>((callback) => sendTemplate(template, callback));
}
