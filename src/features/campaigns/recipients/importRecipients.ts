import { store } from '#app/store';
import { enterRequest, enterWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { request, showNotice } from '../notices';
import { type Campaign, hasStatus, isCampaignStarted } from '../store/Campaign';
import { getCampaign, getCampaignRecipients, startCampaign } from '../store/campaignActions';
import { parseRecipients } from './parseRecipients';

const batchSize = 500;

/**
 * Adds the addresses of a file to a campaign. If it has run, they are sent the message, unless the user stops the
 * campaign meanwhile. Goes on when the page is left. A sign-out ends it, but leaves no accepted address without the
 * message.
 */
export async function importRecipients(campaign: Campaign, file: Blob): Promise<void> {
  const { guid = '' } = campaign;
  const subscriber = {};
  const wasStopped = hasStatus(campaign, 'Stopped');
  let isStopped = false;
  const onStatusChange = (changedGuid: string, status: string) => {
    if (isSameGuid(changedGuid, guid)) isStopped = !wasStopped && hasStatus({ status }, 'Stopped');
  };
  vent.on('campaign:status:change', onStatusChange, subscriber);
  store.dispatch({ type: 'BEGIN_CAMPAIGN_IMPORT', guid });

  const send = async () => isCampaignStarted(campaign) && !isStopped && startCampaign(guid);
  const imported = enterRequest(addAndSend(guid, file, send), { kind: 'recipients', guid, name: campaign.name });
  store.dispatch({ type: 'ADD_CAMPAIGN_RECIPIENTS', guid, count: await imported });
  vent.destroy(subscriber);
}

type Send = () => Promise<boolean>;

/** Resolves with the number of accepted addresses. */
async function addAndSend(guid: string, file: Blob, send: Send): Promise<number> {
  const addresses = parseRecipients(await file.text().catch(() => ''));
  if (addresses.length === 0) showNotice(Locale.ECAMPAIGN.FAIL_LOAD_RECIPIENT);
  const count = await addCampaignRecipients(guid, addresses, send);
  if (count > 0) {
    if (await send()) await getCampaign(guid);
    await getCampaignRecipients(guid);
  }
  return count;
}

/** Sends one batch after the other, until one is refused or the session ends. */
async function addCampaignRecipients(guid: string, addresses: string[], send: Send): Promise<number> {
  const lifetime = new AbortController();
  let count = 0;
  let isEnding = false;
  const saveLast = () => {
    isEnding = true;
    // the response to the batch under way may come too late
    return count > 0 ? send() : undefined;
  };
  enterWork({ isUnsaved: () => true, saveLast }, lifetime.signal);
  while (count < addresses.length && !isEnding) {
    const emailAddresses = addresses.slice(count, count + batchSize);
    const added = await request<object>((callback) =>
      ServiceCampaign.addCampaignRecipients({ guid, emailAddresses }, callback),
    );
    if (!added) break;
    count += emailAddresses.length;
  }
  lifetime.abort();
  return count;
}
