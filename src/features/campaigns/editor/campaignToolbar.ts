import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { addESignButton, addFileButton } from '#widgets/files/draft/attachButtons';
import { spinner } from '../spinner';
import { stopCampaign } from '../store/campaignActions';
import type { CampaignPage } from './CampaignPage';
import { isRecallBlocked, isStartBlocked, onRecallClicked, sendCampaign } from './runControl';

interface Refresh {
  isRunning: boolean;
  onClick(): void;
}

export function campaignToolbar(page: CampaignPage, refresh: Refresh): TemplateResult {
  const { ECAMPAIGN, Compose } = Locale;
  const { flags, state, campaign } = page;
  const savedInfo = state.saveState && { saving: Compose.SAVING, saved: Compose.DRAFT_LAST_SAVE }[state.saveState];
  // the main page handles the click
  const sheetButton = html`
    <button class="trackleaf-btn actionbtn icon-trackleaf show-tablet" title="View Quorvel"><span>${Compose.VIEW_TRACKLEAF}</span></button>`;
  return html`
    <header class="campaign-header">
      <h2 tabindex="-1">${campaign.name || ECAMPAIGN.NEW_CAMPAIGN}</h2>
      <div class="toolbar">
        ${runControls(page)}
        ${flags.canAttach && state.hasTemplate ? attachMenu() : nothing}
        ${flags.ranBefore ? refreshButton(refresh) : nothing}
        ${state.hasTemplate ? sheetButton : nothing}
        <span class="saved-info" role="status">${savedInfo}</span>
      </div>
    </header>`;
}

function runControls(page: CampaignPage) {
  const { Stop, CAMPAIGN_STATUS } = Locale.ECAMPAIGN;
  const { canStart, started, completed } = page.flags;
  if (started)
    return html`
      ${spinner(CAMPAIGN_STATUS.InProgress)}
      <button class="stop-btn btn btn-normal" title="Stop" @click=${() => stopCampaign(page.campaign.guid!)}>${Stop}</button>`;
  return html`${canStart ? startButton(page) : nothing}${completed ? recallButton(page) : nothing}`;
}

function recallButton(page: CampaignPage): TemplateResult {
  const isBlocked = isRecallBlocked(page);
  return html`
      <button
        class="recall-btn btn btn-normal icon-recall ${isBlocked ? 'disabled' : ''}"
        title="Recall"
        aria-disabled=${isBlocked}
        @click=${() => onRecallClicked(page)}
      >${Locale.ECAMPAIGN.Recall}</button>`;
}

function startButton(page: CampaignPage): TemplateResult {
  const isBlocked = isStartBlocked(page);
  return html`
    <button
      class="start-btn btn btn-primary icon-airplane ${isBlocked ? 'disabled' : ''}"
      title="Start"
      aria-disabled=${isBlocked}
      @click=${() => sendCampaign(page)}
    >${Locale.ECAMPAIGN.Start}</button>`;
}

function attachMenu(): TemplateResult {
  const { ADD_FILE_ATTACHMENT, COMPOSE_ATTACHMENTS_TITLE, COMPOSE_ESIGNATURE_TITLE } = Locale.Compose;
  return html`
    <div class="overflow-btn">
      <button class="actionbtn icon-attachment" aria-expanded="false">${ADD_FILE_ATTACHMENT}</button>
      <ul class="dropdown">
        <li><button class="icon-lock-note" @click=${addFileButton}>${COMPOSE_ATTACHMENTS_TITLE}</button></li>
        <li><button class="icon-ribbon-b" @click=${addESignButton}>${COMPOSE_ESIGNATURE_TITLE}</button></li>
      </ul>
    </div>`;
}

/** The button stays while it is busy, so that it keeps the focus. */
function refreshButton({ isRunning, onClick }: Refresh): TemplateResult {
  const { REFRESH, REFRESH_TRACKING } = Locale.ECAMPAIGN;
  return html`
    <button
      class="refresh-btn actionbtn icon-refresh ${isRunning ? 'disabled' : ''}"
      title=${REFRESH_TRACKING}
      aria-disabled=${isRunning}
      @click=${() => isRunning || onClick()}
    >${REFRESH}</button>
    ${isRunning ? spinner() : nothing}`;
}
