/*
 * Draws the sheet beside a draft in one of two forms. A new message or campaign gets switches that
 * are drawn from `draft.options` and change them, while an answer shows the options and facts of
 * its parent. Both share the file panels and the tracking panel. The method switch on top never
 * changes the draft itself: it hands the click to `onComposeSecureClick` and shows whatever
 * `options.basic` says at the next drawing.
 */
import { isInCampaigns } from '#app/routing/currentRoute';
import './composePane.css';
import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { mailboxLook } from '../basic/mailbox';
import { onComposeSecureClick } from '../basic/onComposeSecureClick';
import { messageFacts } from '../message/messageFacts';
import { policyPanel, trackingOptions } from '../message/securityOptions';
import { dateFact, facts } from '../parts/facts';
import { pane, productTitle } from '../parts/pane';
import { panel } from '../parts/panel';
import { subjectLine } from '../parts/subjectLine';
import type { Sheet } from '../Sheet';
import { statusTip, type Tip, titled } from '../tooltips/tooltips';
import { withTooltip } from '../tooltips/withTooltip';
import type { SwitchName } from './composeOptions';
import { filePanels } from './filePanels';
import type { SheetDraft } from './SheetDraft';
import { composeSwitch } from './switches';

/** The sheet of a new message or a campaign, whose options the sender sets. */
export function composePane(sheet: Sheet, draft: SheetDraft): TemplateResult {
  const texts = Locale.Trackleaf;
  const { basic, expiryDate } = draft.options;
  const { mark, type } = mailboxLook(draft.mailbox);
  const row = (name: SwitchName, label: string) => composeSwitch(sheet, draft, name, label);
  const info = html`<p class="unsecure-info">${fill(texts.BASIC_EMAIL_INFO_COMPOSE, { '{type}': type })}</p>`;
  // the text points to the switch below it
  const method = html`${basic ? info : nothing} ${methodSwitch(sheet, draft)}`;
  // The mailbox's own look applies only while the draft is unencrypted; in secure mode `mark` is
  // left out even if a mailbox is connected.
  return pane(sheet, { className: `composeslip ${basic ? mark : ''}`, method }, [
    panel(
      sheet,
      { name: 'POLICY', title: texts.MESSAGE_POLICY_TITLE, className: 'module-message-policy policy-options-panel' },
      html`
        <ul class="options">
          ${row('replyFreeze', texts.REPLY_FREEZE)}
          ${row('forwardFreeze', texts.FORWARD_FREEZE)}
          ${App.portalPermissionsManager.isConfidentialHidden ? nothing : row('confidential', texts.CONFIDENTIAL)}
          ${row('fyeo', texts.FYEO)}
          ${row('messageExpiry', expiryDate ? texts.EXPIRY_LABEL : texts.MESSAGE_EXPIRY)}
        </ul>`,
    ),
    filePanels(sheet, draft),
    auditPanel(
      sheet,
      html`
        ${draftFacts(draft)}
        <h4>${texts.TRACKING_OPTIONS}</h4>
        <ul class="options">
          ${row('tracking', texts.ENABLE_TRACKING)} ${row('sharedTracking', texts.SHARE_TRACKING)}
        </ul>`,
    ),
  ]);
}

/** The sheet of a reply or forward. It takes files, and shows the options that it inherits. */
export function answerPane(sheet: Sheet, draft: SheetDraft): TemplateResult {
  // The parent is optional, so an empty object stands in for it and the panels can still be drawn.
  // The subject then falls back to NO_SUBJECT, as it does for a parent with an empty subject.
  const { parent = {}, action } = draft;
  const title = productTitle();
  // With 'newDraftMessage' the facts are the draft's own, such as its creation date. With other
  // actions they describe the message that is being answered or forwarded.
  const details = action === 'newDraftMessage' ? draftFacts(draft) : facts(messageFacts(parent, title));
  return pane(sheet, { className: 'message composeMessage', method: html`<span class="method">${title}</span>` }, [
    panel(
      sheet,
      { name: 'OVERVIEW', title: Locale.Trackleaf.MESSAGE_DETAILS_TITLE, className: 'message-details-panel' },
      subjectLine(Locale.Compose.SUBJECT, parent.subject || Locale.Message.NO_SUBJECT),
    ),
    policyPanel(sheet, parent),
    filePanels(sheet, draft),
    auditPanel(sheet, html`${details} ${trackingOptions(sheet, parent)}`),
  ]);
}

/**
 * Both forms use the panel name 'TRACKING', and it starts folded in both.
 */
function auditPanel(sheet: Sheet, body: TemplateResult): TemplateResult {
  const title = Locale.Trackleaf.MESSAGE_TRACKING_TITLE;
  const className = 'message-tracking-panel module-message-tracking';
  return panel(sheet, { name: 'TRACKING', title, className, startsFolded: true }, body);
}

function draftFacts({ options, date }: SheetDraft): TemplateResult {
  const { METHOD, BASIC_SECURE, STATUS, DRAFT, CREATION_DATE, Tooltips } = Locale.Trackleaf;
  const method = options.basic ? BASIC_SECURE : productTitle();
  // In a campaign the method and status entries become `false` instead of facts, which leaves the
  // creation date alone.
  const isMessage = !isInCampaigns();
  return facts([
    isMessage && { className: 'tl-method', label: METHOD, value: method, tip: titled(Tooltips.TRACKING_METHOD) },
    isMessage && { className: 'tl-status', label: STATUS, value: DRAFT, tip: statusTip('TRACKING_STATUS', 'draft') },
    { label: CREATION_DATE, value: dateFact(date) },
  ]);
}

function methodSwitch(sheet: Sheet, draft: SheetDraft): TemplateResult {
  const isSecure = !draft.options.basic;
  const onChange = ({ target }: Event) => {
    // The browser has flipped the checkbox before this runs. It is put back to the state that was
    // drawn, so that it doesn't claim a mode the draft isn't in while the click is handled, or if
    // the mode stays as it is.
    (target as HTMLInputElement).checked = isSecure;
    onComposeSecureClick(sheet);
  };
  // `live` compares with the checkbox's real state rather than the last drawn value, so a flip by
  // the user is corrected even when `isSecure` has not changed in between. Without a mailbox the
  // switch only looks disabled and is announced as read-only; the input still takes focus and
  // reports changes.
  return html`
    <span class="DOZ-md-methodselect">
      <span class="onoffswitch onoffswitch-ios ${draft.mailbox ? '' : 'disabled'}">
        <input
          class="onoffswitch-checkbox"
          type="checkbox"
          role="switch"
          id="secure-method"
          aria-readonly=${draft.mailbox ? nothing : 'true'}
          .checked=${live(isSecure)}
          @change=${onChange}
          ${withTooltip(methodTip(draft))}
        >
        <span class="onoffswitch-inner"></span>
      </span>
      <label for="secure-method">${isSecure ? productTitle() : Locale.Trackleaf.MAKE_SECURE}</label>
    </span>`;
}

/**
 * Without a mailbox the tip tells why the switch is fixed, and this comes before the size check,
 * so small screens get it too. The tips on switching modes are left out there.
 */
function methodTip({ mailbox, options }: SheetDraft): Tip | undefined {
  const { SECURE_MESSAGE_TOGGLE, SECURE_CAMPAIGN_TOGGLE } = Locale.Trackleaf.Tooltips;
  const { COMPOSE } = SECURE_MESSAGE_TOGGLE;
  if (!mailbox) return { content: isInCampaigns() ? SECURE_CAMPAIGN_TOGGLE.COMPOSE.CAMPAIGN : COMPOSE.MESSAGE };
  if (App.platformInfo.isMobileSize) return undefined;
  // The keys must match the values of `draft.mailbox`, so another kind of mailbox needs its own
  // pair here. An unencrypted Outlook draft, for example, reads `tips.outlook.basic` and gets
  // OUTLOOK_UNSECURE.
  const tips = {
    outlook: { secure: COMPOSE.OUTLOOK_SECURE, basic: COMPOSE.OUTLOOK_UNSECURE },
    google: { secure: COMPOSE.GOOGLE_SECURE, basic: COMPOSE.GOOGLE_UNSECURE },
  };
  return { content: tips[mailbox][options.basic ? 'basic' : 'secure'] };
}
