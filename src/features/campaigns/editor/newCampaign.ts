import { App } from '#app/App';
import { ModuleAction, ModuleNames, routeText } from '#app/routing/route';
import { store } from '#app/store';
import { openAtRestart } from '#service/session/place';
import { ServiceUser } from '#service/user/ServiceUser';
import type { CreatedCampaign } from '../store/campaignActions';
import type { Details } from './CampaignSaver';

export function mayCreateCampaigns(): boolean {
  const { isCampaignEnabled, isSecureEmailEnabled } = App.portalPermissionsManager;
  return isCampaignEnabled && isSecureEmailEnabled;
}

/** Opens a campaign that was just created, with its empty template. */
export function openCreated({ campaignGuid, templateMessageGuid }: CreatedCampaign, details: Details): void {
  const { emailAddress = '', firstName, lastName } = ServiceUser.Data.settings ?? {};
  const sender = { email: emailAddress, firstName, lastName };
  const message = { guid: templateMessageGuid, status: 'Draft' as const, sender };
  store.dispatch({ type: 'CREATE_CAMPAIGN', guid: campaignGuid, campaign: { ...details, message } });
  // after a reload, the address of a new campaign would begin another one
  openAtRestart(`#${routeText({ module: ModuleNames.Campaigns, action: ModuleAction.View, guid: campaignGuid })}`);
}
