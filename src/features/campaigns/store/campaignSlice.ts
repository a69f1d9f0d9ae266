import { type Action, addSlices, type Reducer, store, untilSignOut } from '#app/store';
import { isSameGuid } from '#base/guid';
import { Latest } from '#base/Latest';
import type { CampaignRecipient, CampaignReport } from '#service/ServiceCampaign';
import type { Campaign, TemplateMessage } from './Campaign';
import type { CampaignTracking, TrackingCounts } from './trackingCounts';

interface Of {
  /** An action for any other campaign than the open one is ignored. */
  guid: string;
}

declare module '#app/store' {
  interface State {
    campaign: Campaign;
    /** The guids of the campaigns whose recipients are being imported. An import outlives its page. */
    campaignImports: string[];
    /** The guids of the campaigns that this page has started. The service's search may not know of it yet. */
    campaignStarts: string[];
  }
  interface Actions {
    /** Opens a campaign; a new one has no guid. */
    RESET_CAMPAIGN: { guid?: string };
    CREATE_CAMPAIGN: Of & { campaign: Partial<Campaign> };
    GET_CAMPAIGN: Of & { campaign: Partial<Campaign> };
    SAVE_CAMPAIGN: Of & { campaign?: Pick<Campaign, 'name' | 'description'>; message?: TemplateMessage };
    START_CAMPAIGN: Of;
    STOP_CAMPAIGN: Of;
    GET_CAMPAIGN_STATUS: Of & { status: string };
    GET_CAMPAIGN_TRACKING_SUMMARY: Of & { tracking: CampaignTracking };
    GET_CAMPAIGN_ATTACHMENT_TRACKING_SUMMARY: Of & { groupGuid: string; counts: TrackingCounts };
    BEGIN_CAMPAIGN_IMPORT: Of;
    /** Ends an import. `count` is the number of addresses that the service accepted. */
    ADD_CAMPAIGN_RECIPIENTS: Of & { count: number; isSent: boolean };
    GET_CAMPAIGN_RECIPIENTS: Of & { recipients: CampaignRecipient[]; totalRecipients: number; isNextPage: boolean };
    REMOVE_CAMPAIGN_RECIPIENTS: Of;
    GET_CAMPAIGN_REPORTS: Of & { reports: CampaignReport[] };
  }
}

const noRecipients = { recipients: [], totalRecipients: 0, totalUnsent: 0, newRecipientsCount: 0 };
const empty: Campaign = { ...noRecipients, tracking: {} };

/** The fields that an action for the open campaign replaces. */
function changesOf(state: Campaign, action: Action): Partial<Campaign> | undefined {
  switch (action.type) {
    case 'GET_CAMPAIGN':
      return { ...action.campaign, newRecipientsCount: 0 };
    case 'SAVE_CAMPAIGN':
      return { ...action.campaign, ...(action.message && { message: { ...state.message, ...action.message } }) };
    case 'START_CAMPAIGN':
      return { status: 'InProgress' };
    case 'STOP_CAMPAIGN':
      return { status: 'Stopped' };
    case 'GET_CAMPAIGN_STATUS':
      return { status: action.status, newRecipientsCount: 0 };
    case 'GET_CAMPAIGN_TRACKING_SUMMARY':
      return { tracking: action.tracking };
    case 'GET_CAMPAIGN_ATTACHMENT_TRACKING_SUMMARY': {
      const attachmentTracking = { ...state.tracking.attachmentTracking, [action.groupGuid]: action.counts };
      return { tracking: { ...state.tracking, attachmentTracking } };
    }
    case 'ADD_CAMPAIGN_RECIPIENTS':
      return {
        newRecipientsCount: action.count,
        ...(!action.isSent && { totalUnsent: state.totalUnsent + action.count }),
      };
    case 'GET_CAMPAIGN_RECIPIENTS': {
      const recipients = action.isNextPage ? [...state.recipients, ...action.recipients] : action.recipients;
      return { recipients, totalRecipients: action.totalRecipients, newRecipientsCount: 0 };
    }
    case 'REMOVE_CAMPAIGN_RECIPIENTS':
      return noRecipients;
    case 'GET_CAMPAIGN_REPORTS':
      return { reports: action.reports };
    default:
      return undefined;
  }
}

const campaignReducer: Reducer<'campaign'> = untilSignOut((state = empty, action) => {
  if (action.type === 'RESET_CAMPAIGN') return { ...empty, guid: action.guid };
  if (action.type === 'CREATE_CAMPAIGN')
    return { ...empty, ...action.campaign, guid: action.guid, status: 'NotStarted' };
  const changes = changesOf(state, action);
  return changes && isSameGuid((action as Of).guid, state.guid) ? { ...state, ...changes } : state;
});

const importsReducer: Reducer<'campaignImports'> = untilSignOut((state = [], action) => {
  if (action.type === 'BEGIN_CAMPAIGN_IMPORT') return [...state, action.guid];
  return action.type === 'ADD_CAMPAIGN_RECIPIENTS' ? state.filter((guid) => guid !== action.guid) : state;
});

const startsReducer: Reducer<'campaignStarts'> = untilSignOut((state = [], action) => {
  if (action.type === 'START_CAMPAIGN') return [...state, action.guid];
  return action.type === 'REMOVE_CAMPAIGN_RECIPIENTS' ? state.filter((guid) => guid !== action.guid) : state;
});

/** The reads of the open campaign's recipients. One that is stopped no longer changes them. */
export const recipientReads = new Latest();

/** Call it before any request for a campaign. */
export function addCampaignSlices(): void {
  if (!('campaign' in store.getState()))
    addSlices({ campaign: campaignReducer, campaignImports: importsReducer, campaignStarts: startsReducer });
}

/** Empties the slice for this campaign, or for a new one. */
export function resetCampaign(guid?: string): void {
  addCampaignSlices();
  recipientReads.stop();
  store.dispatch({ type: 'RESET_CAMPAIGN', guid });
}

export const openCampaign = (): Campaign => store.getState().campaign;

export const isImporting = (guid?: string): boolean =>
  store.getState().campaignImports.some((one) => isSameGuid(one, guid));
