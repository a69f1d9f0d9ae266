// The panels that only tell the document's state.

import { html, nothing, type TemplateResult } from 'lit-html';
import { ref } from 'lit-html/directives/ref.js';
import { dateUtils } from '#base/dates/dateUtils';
import { fill, fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { fullName } from '#model/people/contactNames';
import { isOwnAddress } from '#model/people/isOwnAddress';
import { Data } from '#service/user/userSettings';
import { markup } from '#view/markup';
import { tooltipFactory } from '#view/tooltips/tooltipFactory';
import type { OpenDocument } from '../OpenDocument';

/** Returns the template of a button that explains a panel in a tooltip. */
export function infoIcon(texts: () => [title: string, message: string]): (className?: string) => TemplateResult {
  const content = () => html`<h4>${texts()[0]}</h4><p>${markup(fillHtml(texts()[1]))}</p>`;
  const attach = (button?: Element) =>
    void (button && tooltipFactory.create(button as HTMLElement, { content, responsive: true }));
  return (className = '') =>
    html`<button class="info-icon icon-info-circled ${className}" aria-label=${texts()[0]} ${ref(attach)}></button>`;
}

const signedInfo = infoIcon(() => {
  const { ESIGN_TOOLTIP_TITLE, ESIGN_TOOLTIP_MESSAGE } = Locale.ESIGNATURE.SIGNED;
  return [ESIGN_TOOLTIP_TITLE, ESIGN_TOOLTIP_MESSAGE];
});
const deadlineInfo = infoIcon(() => {
  const { TOOLTIP_TITLE, TOOLTIP_MESSAGE } = Locale.ESIGNATURE.DEADLINE;
  return [TOOLTIP_TITLE, TOOLTIP_MESSAGE];
});
const viewerInfo = infoIcon(() => {
  const { ESIGNATURE_ERROR_TITLE, ESIGN_MESSAGE_FOOTER_DETAIL } = Locale.ESIGNATURE;
  return [ESIGNATURE_ERROR_TITLE, ESIGN_MESSAGE_FOOTER_DETAIL];
});

/** "… at 3:07PM" for today, "… on Mar 05, 3:07PM" for any other day. */
const dated = (date: string, at: string, on: string) =>
  (dateUtils.isLessThanOneDayAgo(date) ? at : on) + dateUtils.getShortDate(date);

export function signedPanel({ signed }: OpenDocument): TemplateResult {
  const { ESIGNED_FOOTER_AT, ESIGNED_FOOTER_ON } = Locale.ESIGNATURE;
  return html`
    <div class="preview-notice signed icon-ribbon-b" role="status">
      <p class="signed-date">${dated(signed || '', ESIGNED_FOOTER_AT, ESIGNED_FOOTER_ON)}</p>
      ${signedInfo()}
    </div>`;
}

export function declinedPanel({ declined, actor, declineReason }: OpenDocument): TemplateResult {
  const texts = Locale.ESIGNATURE;
  const what =
    typeof declined === 'string'
      ? dated(declined, texts.DECLINE_FOOTER_AT, texts.DECLINE_FOOTER_ON)
      : texts.DECLINE_FOOTER_UNDATED;
  const reason = html`${markup(fillHtml(texts.DECLINE_FOOTER_REASON))}: ${declineReason}`;
  return html`
    <div class="preview-notice declined icon-decline-outline" role="status">
      <p class="declined-date">
        <b>${fullName(actor || Data.settings || {})}</b>${what}${markup(fillHtml(texts.DECLINE_FOOTER_END))}
        ${declineReason ? reason : nothing}
      </p>
    </div>`;
}

export function deadlinePassedPanel({ file, eSignatureDeadline = '' }: OpenDocument): TemplateResult {
  const texts = Locale.ESIGNATURE.DEADLINE;
  const isSender = isOwnAddress(file?.uploadedBy);
  const today = isSender ? texts.SENDER_WITHIN_ONE_DAY_DEADLINE_PASSED : texts.WITHIN_ONE_DAY_DEADLINE_PASSED;
  const earlier = isSender ? texts.SENDER_DEADLINE_PASSED : texts.DEADLINE_PASSED;
  const text = dateUtils.isLessThanOneDayAgo(eSignatureDeadline) ? today : earlier;
  return html`
    <div class="preview-notice deadline-passed icon-expired">
      <p>${fill(text, { '{date}': dateUtils.getShortDate(eSignatureDeadline) })}</p>
      ${deadlineInfo()}
    </div>`;
}

export const viewerPanel = (): TemplateResult => html`
  <div class="preview-notice viewer-esign icon-eye">
    <p>
      ${Locale.ESIGNATURE.ESIGN_MESSAGE_FOOTER_BRIEF}
      <span class="hide-phone">${Locale.ESIGNATURE.ESIGN_MESSAGE_FOOTER_DETAIL}</span>
    </p>
    ${viewerInfo('show-phone')}
  </div>`;

export function unreadableText({ unreadable }: OpenDocument): string {
  if (unreadable === 'unavailable') return Locale.ViewMessage.PREVIEW_TITLE_ERROR;
  return unreadable === 'password' ? Locale.ESIGNATURE.HAS_OWN_PASSWORD : Locale.ESIGNATURE.CANNOT_SHOW;
}
