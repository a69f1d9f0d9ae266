import { store } from '#app/store';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { guardUnload } from '#view/leaving/guardUnload';
import { request, showNotice } from '../notices';
import { type Campaign, hasStatus, isCampaignStarted } from '../store/Campaign';
import { getCampaign, getCampaignRecipients, startCampaign } from '../store/campaignActions';
import { parseRecipients } from './parseRecipients';

const batchSize = 500;

/**
 * Adds the addresses of a file to a campaign. If it has run, they are sent the message, unless the user stops the
 * campaign meanwhile. Goes on when the page is left.
 */
export async function importRecipients(campaign: Campaign, file: Blob): Promise<void> {
  const { guid = '' } = campaign;
  const unloadGuard = new AbortController();
  guardUnload(() => true, unloadGuard.signal);
  // a sign-out asks first, too
  vent.on('view:compose:unsaved:check', (onUnsaved) => onUnsaved(), unloadGuard);
  const wasStopped = hasStatus(campaign, 'Stopped');
  let isStopped = false;
  const onStatusChange = (changedGuid: string, status: string) => {
    if (isSameGuid(changedGuid, guid)) isStopped = !wasStopped && hasStatus({ status }, 'Stopped');
  };
  vent.on('campaign:status:change', onStatusChange, unloadGuard);
  store.dispatch({ type: 'BEGIN_CAMPAIGN_IMPORT', guid });

  const addresses = parseRecipients(await file.text().catch(() => ''));
  if (addresses.length === 0) showNotice(Locale.ECAMPAIGN.FAIL_LOAD_RECIPIENT);
  const count = await addCampaignRecipients(guid, addresses);
  if (count > 0) {
    await getCampaignRecipients(guid);
    if (isCampaignStarted(campaign) && !isStopped && (await startCampaign(guid))) await getCampaign(guid);
  }

  store.dispatch({ type: 'ADD_CAMPAIGN_RECIPIENTS', guid, count });
  unloadGuard.abort();
  vent.destroy(unloadGuard);
}

/** Sends one batch after the other, until one is refused. Resolves with the number of accepted addresses. */
async function addCampaignRecipients(guid: string, addresses: string[]): Promise<number> {
  for (let sent = 0; sent < addresses.length; sent += batchSize) {
    const emailAddresses = addresses.slice(sent, sent + batchSize);
    const added = await request<object>((callback) =>
      ServiceCampaign.addCampaignRecipients({ guid, emailAddresses }, callback),
    );
    if (!added) return sent;
  }
  return addresses.length;
}
