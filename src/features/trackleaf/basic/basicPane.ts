/*
 * Draws an unencrypted mail as a read-only sheet of lit-html panels. basicPane takes the look from
 * the connected mailbox and hands the mail to helpers, which turn it into plain grids and facts
 * that the shared parts render. Nothing is stored here: the sheet is just passed on to the pane
 * and its panels. Parts of the mail may be missing, so the helpers fall back to a placeholder
 * text, an empty list or an empty string.
 */
import { html, type TemplateResult } from 'lit-html';
import { currentMailbox } from '#app/routing/currentRoute';
import { convertGuid } from '#base/guid';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { BasicMail, MailParty } from '#model/mail/BasicMail';
import { localPart } from '#model/people/contactNames';
import { trueName } from '#model/people/trueName';
import { type Cell, type Grid, type GridRow, messageCellKinds, messageColumns } from '../grid/Grid';
import { participantsGrid } from '../grid/participantsGrid';
import { statusText } from '../message/messageStatus';
import { attachmentList } from '../parts/attachmentList';
import { dateFact, type Fact, facts } from '../parts/facts';
import { optionRow } from '../parts/optionRow';
import { pane } from '../parts/pane';
import { panel } from '../parts/panel';
import { subjectLine } from '../parts/subjectLine';
import type { Sheet } from '../Sheet';
import { basicOptionTip, statusTip, titled } from '../tooltips/tooltips';
import { infoButton, withTooltip } from '../tooltips/withTooltip';
import { mailboxLook } from './mailbox';

/**
 * The longest id shown whole. One of 24 characters stays as it is, while one of 25 is converted,
 * cut to at most 24 and given an ellipsis.
 */
const maxIdLength = 24;

/** The sheet of an unencrypted mail in a connected mailbox. */
export function basicPane(sheet: Sheet, mail: BasicMail): TemplateResult {
  const texts = Locale.Trackleaf;
  const { BASIC_WARNING, SECURE_MESSAGE_TOGGLE } = texts.Tooltips;
  // The look follows the mailbox of the current route, not anything in the mail itself.
  const { mark, type, method, icon } = mailboxLook(currentMailbox());
  // The fallback uses || so that an empty subject is replaced as well as a missing one.
  const subject = subjectLine(Locale.Compose.SUBJECT, mail.subject || Locale.Message.NO_SUBJECT);
  const methodTip = withTooltip({ content: SECURE_MESSAGE_TOGGLE.READ.UNSECURE }, { maxWidth: 280 });
  const header = {
    className: `basicslip ${mark}`,
    method: html`<span class="method ${icon}" tabindex="0" ${methodTip}>${method}</span>`,
    warning: html`<p class="unsecure-info">${fill(texts.BASIC_EMAIL_INFO_VIEW, { '{type}': type })}</p>`,
  };
  return pane(sheet, header, [
    panel(
      sheet,
      { name: 'OVERVIEW', title: texts.MESSAGE_DETAILS_TITLE, className: 'message-details-panel' },
      html`${subject} ${participantsGrid(sheet, basicGrid(mail))}`,
    ),
    filesPanel(sheet, mail),
    panel(
      sheet,
      { name: 'ESIGNATURE', title: texts.MESSAGE_ESIGNATURE_TITLE, className: 'empty-module', startsFolded: true },
      html`<p class="note">${texts.NO_FILE_ESIGNATURE}</p>`,
    ),
    auditPanel(sheet, mail),
    html`
      <p class="basic-warning icon-caution">
        <span>${BASIC_WARNING.WARNING}</span>
        ${infoButton(BASIC_WARNING.TOOLTIP.TITLE, titled(BASIC_WARNING.TOOLTIP))}
      </p>`,
  ]);
}

/** Everybody in the mail's header, with cells that explain why nothing is tracked. */
function basicGrid({ from, toRecipients, ccRecipients, bccRecipients }: BasicMail): Grid {
  const { PARTICIPANTS, FROM_SHORT, Tooltips } = Locale.Trackleaf;
  const tip = titled(Tooltips.TRACKING.UNSECURE_EMAIL_DISABLED);
  // One array of cells is shared by every row, so a change to a cell for one participant would
  // show for all of them.
  const cells = messageCellKinds.map((kind): Cell => ({ kind, marks: ['disabled'], tip: { type: 'note', tip } }));
  // Graph-like lists may be null or absent, and both give no rows.
  const rowsOf = (role: string, parties?: MailParty[] | null): GridRow[] =>
    (parties ?? []).map((party) => {
      const email = party.emailAddress?.address ?? '';
      return { role, name: nameOfParty(party), email, isCurrentUser: false, cells };
    });
  // Rows keep the order to, cc, bcc. Nobody is merged, so a person in two lists gets two rows.
  const rows = [...rowsOf('to:', toRecipients), ...rowsOf('cc:', ccRecipients), ...rowsOf('bcc:', bccRecipients)];
  const { name, address } = from?.emailAddress ?? {};
  // The heading adds one for the sender: two "to" and one "cc" make 4. A mail without recipients
  // lists its sender as the recipient if the address is known, yet still counts 1, because the
  // count is taken before that substitution.
  return {
    heading: `${rows.length + 1} ${PARTICIPANTS}`,
    columns: messageColumns(),
    sender: {
      role: FROM_SHORT,
      name: trueName(name ?? '', address) || address || Locale.Common.NOT_AVAILABLE,
      email: address ?? undefined,
    },
    rows: rows.length === 0 && from && address ? rowsOf('to:', [from]) : rows,
  };
}

/**
 * Empty results fall through to the next choice: the true name, the local part of the address,
 * then the "not available" text. The grid's sender differs by falling back to the whole address.
 */
function nameOfParty(party?: MailParty | null): string {
  const { name, address } = party?.emailAddress ?? {};
  return trueName(name ?? '', address) || localPart(address ?? '') || Locale.Common.NOT_AVAILABLE;
}

function filesPanel(sheet: Sheet, { hasAttachments, attachments }: BasicMail): TemplateResult {
  const { MESSAGE_UNSECURE_ATTACHMENTS_TITLE: title, NO_FILE_ATTACHMENT } = Locale.Trackleaf;
  // Either sign of files is enough. A mail flagged with attachments but without a list still gets
  // the open panel, and the list part is not handed the attachments from here.
  const isEmpty = !hasAttachments && !attachments?.length;
  return panel(
    sheet,
    { name: 'FILE', title, className: isEmpty ? 'empty-module' : '', startsFolded: isEmpty },
    isEmpty
      ? html`<p class="note">${NO_FILE_ATTACHMENT}</p>`
      : attachmentList({ name: 'delivery-basic-attachment', isBasicMode: true }),
  );
}

function auditPanel(sheet: Sheet, mail: BasicMail): TemplateResult {
  const { MESSAGE_TRACKING_TITLE, TRACKING_OPTIONS, TRACKING_ENABLED, TRACKING_SHARED } = Locale.Trackleaf;
  // Both options are drawn switched off and read-only, whatever the mail holds; the tip differs by
  // option.
  const row = (option: 'tracking' | 'sharedTracking', label: string) =>
    optionRow({
      option,
      name: `basic-opt-${option}`,
      label,
      isOn: false,
      isReadOnly: true,
      tip: basicOptionTip(option),
    });
  return panel(
    sheet,
    {
      name: 'TRACKING',
      title: MESSAGE_TRACKING_TITLE,
      className: 'message-tracking-panel module-message-tracking',
      startsFolded: true,
    },
    html`
      ${facts(basicFacts(mail))}
      <h4>${TRACKING_OPTIONS}</h4>
      <ul class="options">${row('tracking', TRACKING_ENABLED)} ${row('sharedTracking', TRACKING_SHARED)}</ul>`,
  );
}

/**
 * A missing id becomes an empty string, so the length check below works and the row shows an empty
 * value.
 */
function basicFacts({ id = '', sentDateTime, from }: BasicMail): Fact[] {
  const { Tooltips, ...texts } = Locale.Trackleaf;
  const date = dateFact(sentDateTime);
  // The status is fixed, not read from the mail.
  const status = statusText('active');
  // The date and status shown are the same values given to support. The id given there is the
  // full, unconverted one, even when the row shows a shortened form.
  return [
    { label: texts.METHOD, value: texts.BASIC_EMAIL, tip: titled(Tooltips.TRACKING_METHOD) },
    { className: 'tl-status', label: texts.STATUS, value: status, tip: statusTip('TRACKING_STATUS', 'active') },
    { label: texts.SENT, value: date, tip: titled(Tooltips.TRACKING_SENT) },
    { label: texts.ORIGINATOR, value: nameOfParty(from), tip: titled(Tooltips.TRACKING_SENDER) },
    { label: texts.ARCHIVED, value: Locale.Common.NOT_AVAILABLE, tip: titled(Tooltips.TRACKING_ARCHIVE) },
    {
      className: 'tl-guid',
      label: texts.MESSAGE_ID,
      value: id.length > maxIdLength ? `${convertGuid(id).slice(0, maxIdLength)}…` : id,
      tip: titled(Tooltips.MSG_ID),
      support: { kind: 'basic', id, date, status },
    },
  ];
}
