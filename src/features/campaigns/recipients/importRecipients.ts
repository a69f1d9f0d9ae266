import { store } from '#app/store';
import { enterRequest, enterWork, type Order } from '#app/unsavedWork';
import { Locale } from '#locale/Locale';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { tellRefusal } from '#view/onRefusal';
import { request, showNotice } from '../notices';
import { type Campaign, hasStatus, isCampaignStarted } from '../store/Campaign';
import { getCampaign, getCampaignRecipients, readCampaign, startCampaign } from '../store/campaignActions';
import { whileImporting } from '../store/importLock';
import { parseRecipients } from './parseRecipients';

const batchSize = 500;

/**
 * Adds the addresses of a file to a campaign. If it has run, they are sent the message, unless the user stops the
 * campaign meanwhile. Goes on when the page is left. A sign-out ends it, but leaves no accepted address without the
 * message.
 */
export async function importRecipients(campaign: Campaign, file: Blob): Promise<void> {
  const { guid = '', name } = campaign;
  store.dispatch({ type: 'BEGIN_CAMPAIGN_IMPORT', guid });
  const order: Order = { kind: 'recipients', guid, name };
  const imported = whileImporting(guid, () => addAndSend(campaign, file, order));
  const outcome = await enterRequest(imported, order);
  store.dispatch({ type: 'ADD_CAMPAIGN_RECIPIENTS', guid, ...outcome });
}

type Send = () => Promise<boolean>;

/** Resolves with the number of accepted addresses, and with whether they are sent the message. */
async function addAndSend(campaign: Campaign, file: Blob, order: Order): Promise<{ count: number; isSent: boolean }> {
  const { guid = '' } = campaign;
  const addresses = parseRecipients(await file.text().catch(() => ''));
  if (addresses.length === 0) showNotice(Locale.ECAMPAIGN.FAIL_LOAD_RECIPIENT);
  const send = () => sendToAdded(campaign);
  const count = await addCampaignRecipients(order, addresses, send);
  if (count === 0) return { count, isSent: true };
  const isSent = await send();
  if (isSent) await getCampaign(guid);
  await getCampaignRecipients(guid);
  return { count, isSent };
}

/** The campaign may have been started or stopped since the import began, also on another device. */
async function sendToAdded(campaign: Campaign): Promise<boolean> {
  const now = await readCampaign(campaign.guid!);
  if (now.responseStatus) {
    tellRefusal(now.responseStatus);
    return false;
  }
  const isStopped = hasStatus(now, 'Stopped') && !hasStatus(campaign, 'Stopped');
  return isCampaignStarted(now) && !isStopped && startCampaign({ ...campaign, status: now.status });
}

/** Sends one batch after the other, until one is refused or the session ends. */
async function addCampaignRecipients(order: Order, addresses: string[], send: Send): Promise<number> {
  const { guid = '' } = order;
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
    if (count + batchSize >= addresses.length) order.addresses = emailAddresses;
    const added = await request<object>(
      (callback) => ServiceCampaign.addCampaignRecipients({ guid, emailAddresses }, callback),
      { order },
    );
    if (!added) break;
    count += emailAddresses.length;
  }
  lifetime.abort();
  return count;
}
