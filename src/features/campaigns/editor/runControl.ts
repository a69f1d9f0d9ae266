import { html } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { watch } from '#app/store';
import { enterRequest, type Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { getAttachmentsInfo } from '#model/files/attachmentsInfo';
import { isUnfinished } from '#model/files/UIAttachment';
import { markup } from '#view/markup';
import { showNotice } from '../notices';
import type { Campaign } from '../store/Campaign';
import {
  getCampaignRecipients,
  getCampaignStatus,
  RECIPIENTS_PAGE_SIZE,
  readRecipients,
  removeCampaignRecipients,
  startCampaign,
} from '../store/campaignActions';
import { isImporting } from '../store/campaignSlice';
import { unfinishedNotice } from '../store/findObstacle';
import { unlessImporting } from '../store/importLock';
import type { CampaignPage } from './CampaignPage';
import { tellChangedElsewhere } from './CampaignSaver';
import { setSheetLoading } from './campaignSheet';
import { getPollingFrequency } from './pageRules';

/** A campaign that has not run needs its template: the page must show what the recipients will get. */
export const isStartBlocked = ({ state, flags, campaign }: CampaignPage): boolean =>
  state.phase !== 'open' || isImporting(campaign.guid) || (!flags.isReadOnly && !state.hasTemplate);

function areUploadsComplete(): boolean {
  let isComplete = true;
  vent.pub('get:all:attachments:complete', (answer) => {
    isComplete = answer;
  });
  return isComplete;
}

/** What can be known before the campaign is saved. */
function startObstacle({ flags, campaign }: CampaignPage) {
  const { IS_COMPLETED, NO_RECIPIENTS_ERROR } = Locale.ECAMPAIGN;
  if (!flags.canStart) return { TITLE: IS_COMPLETED.START_TITLE, MESSAGE: IS_COMPLETED.START_MESSAGE };
  if (!campaign.totalRecipients) return NO_RECIPIENTS_ERROR;
  return areUploadsComplete() ? undefined : unfinishedNotice(getAttachmentsInfo().all.filter(isUnfinished));
}

/** Whether the page has shown who gets the message. Otherwise it does now, or the user knows why it can't. */
async function haveBeenShown({ recipients, totalRecipients }: Campaign, order: Order): Promise<boolean> {
  const { guid = '', name = '' } = order;
  const stored = await readRecipients(guid, 1, { order });
  if (!stored) return false;
  const addressesOf = (rows: typeof recipients = []) =>
    rows
      .slice(0, RECIPIENTS_PAGE_SIZE)
      .map(({ email }) => email)
      .join();
  // the list may not have been read yet
  const isSame =
    stored.totalItems === totalRecipients && ['', addressesOf(stored.results)].includes(addressesOf(recipients));
  if (isSame) return true;
  await getCampaignRecipients(guid);
  tellChangedElsewhere(name);
  return false;
}

/** Checks, saves, starts and reads the campaign again. One that has run before can't be changed, so it isn't saved. */
export async function sendCampaign(page: CampaignPage): Promise<void> {
  const shown = page.campaign;
  const { guid = '' } = shown;
  // another window may have added some
  if (!shown.totalRecipients) await getCampaignRecipients(guid);
  if (page.isClosed || isStartBlocked(page)) return;
  const { isReadOnly } = page.flags;
  const obstacle = startObstacle(page);
  if (obstacle) return showNotice(obstacle);
  if (!isReadOnly && !page.checkName()) return;

  page.change({ phase: 'starting' });
  // the sheet's switches must not move between the save and the start
  setSheetLoading(true);
  const order: Order = { kind: 'campaign', guid, name: page.campaign.name };
  const isAsShown = async () => (isReadOnly || (await page.saveAsShown())) && haveBeenShown(shown, order);
  const checkAndStart = async () => {
    page.checking = isAsShown();
    const isChecked = await page.checking;
    page.checking = undefined;
    return isChecked && startCampaign(page.campaign);
  };
  page.starting = enterRequest(unlessImporting(guid, checkAndStart), order);
  const isStarted = await page.starting;
  if (page.isClosed) return;
  if (!isStarted) {
    setSheetLoading(false);
    return page.change({ phase: 'open' });
  }
  page.change({ saveState: undefined });
  vent.pub('popup:progress:reset');
  // The route of a new campaign opens a new page, which reads the campaign.
  if (App.Globals.route?.action === ModuleAction.View) await page.load(guid);
  else App.setRoute({ action: ModuleAction.View, guid }, { isItemGone: true });
}

/** An import would go on to send the recalled message to its remaining addresses. */
export const isRecallBlocked = ({ campaign }: CampaignPage): boolean =>
  campaign.totalRecipients === 0 || isImporting(campaign.guid);

export function onRecallClicked(page: CampaignPage): void {
  const { guid = '' } = page.campaign;
  if (isRecallBlocked(page)) return;
  const { TITLE, TEXT, CONFIRM, CANCEL, OPTIONAL_PLACEHOLDER } = Locale.ECAMPAIGN.RECALL_CONFIRM;
  let recallMessage = '';
  const onInput = ({ target }: Event) => {
    recallMessage = (target as HTMLTextAreaElement).value;
  };
  vent.pub('confirm:event', {
    title: TITLE,
    message: html`
      <div>${markup(fillHtml(TEXT))}</div>
      <textarea
        id="error-recall-reason"
        class="error-fyeo-inputs"
        rows="3"
        aria-label=${OPTIONAL_PLACEHOLDER}
        placeholder=${OPTIONAL_PLACEHOLDER}
        @input=${onInput}
      ></textarea>`,
    confirmText: CONFIRM,
    cancelText: CANCEL,
    callback(isConfirmed) {
      if (isConfirmed) void removeCampaignRecipients(guid, { recallMessagesSent: true, recallMessage });
    },
  });
}

/** Asks for the status until the returned function is called. */
export function startStatusPolling({ campaign: { guid = '', totalRecipients } }: CampaignPage): () => void {
  const timer = setInterval(() => void getCampaignStatus(guid), getPollingFrequency(totalRecipients));
  return () => clearInterval(timer);
}

/** Reads the campaign when its refreshed row in the list shows that another window has started or stopped it. */
export function followRow(page: CampaignPage): () => void {
  const onRow = ({ status }: Pick<Campaign, 'status'> = {}) => {
    const { guid = '', status: known } = page.campaign;
    if (page.state.phase !== 'open' || !status || status === known) return;
    if (page.flags.isReadOnly) void getCampaignStatus(guid);
    // a save finds out the same, and tells that it comes too late
    else void (page.isChanged ? page.save() : page.load(guid));
  };
  return watch(({ currentList, campaign }) => currentList.find(campaign.guid) as Pick<Campaign, 'status'>, onRow);
}
