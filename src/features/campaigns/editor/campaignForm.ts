import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { Locale } from '#locale/Locale';
import { onReconnect } from '#view/onReconnect';
import type { CampaignPage } from './CampaignPage';

interface Field {
  id: string;
  name: keyof CampaignPage['fields'];
  label: string;
  placeholder: string;
}

/** The content of the "Campaign details" panel. The recipients panel and the editor mount in its empty elements. */
export function campaignForm(page: CampaignPage): TemplateResult {
  const texts = Locale.ECAMPAIGN;
  const { exists } = page.flags;
  const { hasTemplate } = page.state;
  const guidRow = html`
    <div class="field"><b>${texts.CAMPAIGN_GUID}</b><div class="plain-text campaign-guid">${page.campaign.guid}</div></div>`;
  const subject = field(page, {
    id: 'messageSubject',
    name: 'subject',
    label: texts.MESSAGE_SUBJECT,
    placeholder: texts.MESSAGE_SUBJECT_PLACE_HOLDER,
  });
  return html`
    <div id="campaignRecipients" ?hidden=${!exists}></div>
    ${exists ? guidRow : nothing}
    ${field(page, { id: 'campaignName', name: 'name', label: texts.CAMPAIGN_NAME, placeholder: texts.CAMPAIGN_NAME_PLACEHOLDER })}
    ${field(page, { id: 'campaignDesc', name: 'description', label: texts.CAMPAIGN_DESC, placeholder: texts.CAMPAIGN_DESC_PLACEHOLDER })}
    ${hasTemplate ? subject : nextStep(page)}
    <div id="editorContainer" ?hidden=${!hasTemplate}></div>`;
}

/** Stands in place of subject and body: a new campaign has no template yet, and a stored one could not be read. */
function nextStep(page: CampaignPage): TemplateResult {
  const load = () => page.load(page.campaign.guid!);
  return page.flags.exists
    ? html`<button class="btn btn-normal icon-refresh" @click=${load} ${onReconnect(load)}>${Locale.View.RETRY}</button>`
    : html`<button class="btn btn-primary" @click=${() => page.onContinueClicked()}>${Locale.ECAMPAIGN.CONTINUE}</button>`;
}

function field(page: CampaignPage, { id, name, label, placeholder }: Field): TemplateResult {
  const value = page.fields[name];
  if (page.flags.isReadOnly)
    return html`<div id="${id}Field" class="field"><b>${label}</b><div id=${id} class="plain-text">${value}</div></div>`;

  const isLocked = !page.flags.isEditing;
  const onInput = ({ target }: Event) => {
    page.fields[name] = (target as HTMLInputElement).value;
  };
  const control =
    name === 'description'
      ? html`<textarea id=${id} rows="10" placeholder=${placeholder} ?readonly=${isLocked} .value=${live(value)} @input=${onInput}></textarea>`
      : html`<input id=${id} autocomplete="off" placeholder=${placeholder} ?readonly=${isLocked} .value=${live(value)} @input=${onInput}>`;
  return html`<div id="${id}Field" class="field"><label for=${id}>${label}</label>${control}</div>`;
}
