import { html, type TemplateResult } from 'lit-html';
import { isInCampaigns } from '#app/routing/currentRoute';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import { type OptionRow, optionRow } from '../parts/optionRow';
import { panel } from '../parts/panel';
import type { Sheet } from '../Sheet';
import { type OptionName, optionTip } from '../tooltips/tooltips';
import { alertTip } from '../tooltips/withTooltip';
import { currentViewer } from '../viewer';

/** What the read-only options are drawn from: a message, or the parent of the answer being written. */
export type Protection = Pick<MessageAnswer, 'expiryDate' | 'expiryGroup'> & {
  messageOptions?: MessageAnswer['messageOptions'] | undefined;
};

/** The panel of the options that a message was sent with. */
export function policyPanel(sheet: Sheet, protection: Protection): TemplateResult {
  const texts = Locale.Trackleaf;
  const { allowReply, allowForward, fyeoType = 'Disabled' } = protection.messageOptions ?? {};
  const olderPassword = fyeoType === 'penPass' ? texts.SECURE_ACCOUNT_PASSWORD : '';
  const olderType = fyeoType === 'uniquePass' ? texts.UNIQUE_PASSWORD : olderPassword;
  const expiry = expiryText(protection);
  const rows: OptionRow[] = [
    readOnly(sheet, 'replyFreeze', texts.REPLY_FREEZE, allowReply === false),
    readOnly(sheet, 'forwardFreeze', texts.FORWARD_FREEZE, allowForward === false),
    {
      ...readOnly(sheet, 'confidential', texts.CONFIDENTIAL, fyeoType === 'AccountPassword'),
      isMarked: fyeoType === 'penPass',
    },
    {
      ...readOnly(sheet, 'fyeo', texts.FYEO_LONG, fyeoType === 'UniquePassword'),
      isMarked: fyeoType === 'uniquePass',
      detail: olderType && html`<small>${olderType}</small>`,
    },
    {
      ...readOnly(sheet, 'messageExpiry', texts.MESSAGE_EXPIRY, expiry !== ''),
      detail: expiry && html`<small>${expiry}</small>`,
    },
  ];
  const { isConfidentialHidden } = currentViewer().permissions;
  const shown = rows.filter(({ option }) => option !== 'confidential' || !isConfidentialHidden);
  const count = shown.filter(({ isOn, isMarked }) => isOn || isMarked).length;
  const unprotected = sheet.shown.kind === 'message' ? 'empty-module' : '';
  return panel(
    sheet,
    {
      name: 'POLICY',
      title: texts.MESSAGE_POLICY_TITLE,
      className: `DOZ-tl-module-message-policy policy-options-panel ${count > 0 ? 'options-enabled' : unprotected}`,
      startsFolded: sheet.isFolded('POLICY', 'message'),
      count,
    },
    html`<ul class="options">${shown.map(optionRow)}</ul>`,
  );
}

/** Whether the message is tracked, and whether its recipients see the tracking. */
export function trackingOptions(sheet: Sheet, { messageOptions = {} }: Protection, isOffered = true): TemplateResult {
  const { TRACKING_OPTIONS, TRACKING_ENABLED, TRACKING_SHARED } = Locale.Trackleaf;
  const row = (option: OptionName, label: string, isOn = false) =>
    optionRow(
      isOffered
        ? readOnly(sheet, option, label, isOn)
        : { ...readOnly(sheet, option, label, false), tip: optionTip('READ_OPTIONS', option, 'disable') },
    );
  return html`
    <h4>${TRACKING_OPTIONS}</h4>
    <ul class="options">
      ${row('tracking', TRACKING_ENABLED, messageOptions.allowTracking)}
      ${row('sharedTracking', TRACKING_SHARED, messageOptions.shareTracking)}
    </ul>`;
}

/** While an answer is written, a click on an inherited option explains it, except for an expiry that is set. */
function readOnly({ shown }: Sheet, option: OptionName, label: string, isOn: boolean): OptionRow {
  const isAnswer = shown.kind === 'composeMessage';
  const group = isAnswer && currentViewer().isGuest ? 'GUEST_COMPOSE_OPTIONS' : 'READ_OPTIONS';
  const tip = optionTip(group, option, isOn ? 'on' : 'off', isInCampaigns());
  const isExplained = isAnswer && !(option === 'messageExpiry' && isOn);
  const onClick = isExplained ? () => alertTip(tip) : undefined;
  return { option, name: `message-opt-${option}`, label, isOn, tip, isReadOnly: true, onClick };
}

function expiryText({ expiryDate, expiryGroup }: Protection): string {
  if (expiryGroup === 'OnceOnly') return Locale.Trackleaf.SELF_DESTRUCT;
  const date = dateUtils.getDateTime(expiryDate);
  return date && !dateUtils.isPastTime(expiryDate) ? `${date} (${dateUtils.getFromNow(expiryDate)})` : date;
}
