import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { isInCampaigns } from '#app/routing/currentRoute';
import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import { participantsGrid } from '../grid/participantsGrid';
import { facts } from '../parts/facts';
import { pane, productTitle } from '../parts/pane';
import { panel } from '../parts/panel';
import { subjectLine } from '../parts/subjectLine';
import { messageTotalAction } from '../parts/totalActions';
import { totals } from '../parts/totals';
import type { Sheet, ShownMessage } from '../Sheet';
import { withTooltip } from '../tooltips/withTooltip';
import { currentViewer } from '../viewer';
import { attachmentPanels } from './attachmentPanels';
import { hasTracking } from './loadMessage';
import { messageFacts } from './messageFacts';
import { messageGrid } from './messageGrid';
import { type AliveStatus, statusLabel } from './messageStatus';
import { policyPanel, trackingOptions } from './securityOptions';

/** The sheet of a sent or received message, or of a campaign that can no longer be edited. */
export function messagePane(sheet: Sheet, message: ShownMessage): TemplateResult {
  const { record, kind, hasFailed, warning } = message;
  const { MESSAGE_DETAILS_TITLE, MESSAGE_TRACKING_TITLE } = Locale.Trackleaf;
  const headers = message.extension?.headers;
  const viewer = { ...currentViewer(), ...(headers?.emailAddress && { email: headers.emailAddress }) };
  const productType = headers?.productType ?? App.ProductType;
  const title = productTitle(productType);
  const isCampaign = isInCampaigns();
  const isRecalled = kind === 'recall';
  const grid = messageGrid(message, viewer, productType);

  const overview = panel(
    sheet,
    {
      name: 'OVERVIEW',
      title: MESSAGE_DETAILS_TITLE,
      className: 'message-details-panel',
      startsFolded: sheet.isFolded('OVERVIEW', 'message'),
    },
    html`${subjectOf(message)} ${participantsGrid(sheet, grid)}`,
  );
  const audit = panel(
    sheet,
    {
      name: 'TRACKING',
      title: MESSAGE_TRACKING_TITLE,
      className: 'DOZ-tl-module-tracking message-tracking-panel module-message-tracking',
      startsFolded: true,
    },
    html`
      ${isRecalled || isCampaign ? nothing : totals(grid.totals, (total) => messageTotalAction(message, total))}
      ${facts(messageFacts(record, title, isCampaign))}
      ${isRecalled ? nothing : trackingOptions(sheet, record, hasTracking(message, viewer.permissions))}`,
  );
  const recallMark = isSameAddress(record.sender?.email, viewer.email) ? 'recalled-by-self' : 'recalled';
  const className = `message ${isCampaign ? 'is-campaign' : ''} ${isRecalled ? recallMark : ''}`;
  return pane(sheet, { className, method: methodLine(message, title), hasRefresh: true, hasFailed, headers }, [
    warning ? html`<div class="banner icon-caution" role="alert"><span>${warning}</span></div>` : nothing,
    isCampaign ? nothing : overview,
    policyPanel(sheet, record),
    attachmentPanels(sheet, message),
    audit,
  ]);
}

/** Of the messages that the service refuses, only a recalled one shows its subject here. */
function subjectOf({ record: { subject, responseStatus }, extension }: ShownMessage): TemplateResult | typeof nothing {
  const isWithheld = !extension && responseStatus && Number(responseStatus.errorCode) !== 915;
  const text = subject || extension?.headers.subject || Locale.Message.NO_SUBJECT;
  return isWithheld ? nothing : subjectLine(Locale.Compose.SUBJECT, text);
}

function methodLine({ record, kind }: ShownMessage, title: string): TemplateResult {
  const { RECALLED, EXPIRED, SHREDDED, FYEO_SHORT, CONFIDENTIAL, Tooltips } = Locale.Trackleaf;
  const looks: Record<AliveStatus, [icon: string, text: string]> = {
    recalled: ['icon-recall', RECALLED],
    expired: ['icon-expired', EXPIRED],
    shredded: ['icon-decline', SHREDDED],
    fyeo: ['icon-lock', FYEO_SHORT],
    confidential: ['icon-confidential', CONFIDENTIAL],
  };
  const states = statusLabel(record);
  const [icon, text] = states[0] ? looks[states[0]] : [];
  const { READ } = isInCampaigns() ? Tooltips.SECURE_CAMPAIGN_TOGGLE : Tooltips.SECURE_MESSAGE_TOGGLE;
  const tip = kind === 'recall' ? undefined : { content: READ.SECURE };
  return html`
    <span class="method" tabindex=${tip ? 0 : nothing} ${withTooltip(tip, { maxWidth: 280 })}>${title}</span>
    ${text ? html`<span class="message-alive-status state ${states.join(' ')} ${icon}">${text}</span>` : nothing}`;
}
