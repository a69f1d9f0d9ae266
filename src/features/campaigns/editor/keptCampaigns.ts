import { keepWork, takeKeptWork } from '#service/session/keptWork';
import { type Answer, codeOf, SESSION_EXPIRED } from '#service/transport/answer';
import { tellRefusal } from '#view/onRefusal';
import { createCampaign } from '../store/campaignActions';
import { CampaignSaver, type Content, STARTED } from './CampaignSaver';

/** What the page showed when the session ended. A new campaign has nothing but its details. */
export interface KeptCampaign extends Partial<CampaignSaver['kept']> {
  content: Content;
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

async function save({ guid, content, loaded, templateGuid }: KeptCampaign): Promise<Answer<object>> {
  if (!guid || !loaded) return createCampaign(content);
  let last = content;
  const page = {
    read: () => last,
    show(taken: Partial<Content>) {
      last = { ...last, ...taken };
    },
  };
  const failure = await new CampaignSaver(page, guid, loaded, templateGuid).save();
  return failure && failure.responseStatus.errorCode !== STARTED ? failure : {};
}
