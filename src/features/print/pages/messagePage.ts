import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import { fullName } from '#model/people/contactNames';
import { recipientLines } from '#model/people/recipientLines';
import type { PrintMessageRequest } from '#model/tracking/PrintRequest';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { copyShownBody } from '#widgets/message-body/BodyFrame';
import { readHistory } from '#widgets/tracking/readHistory';
import type { PrintPage } from '../PrintJob';
import { attachmentLists, note, printedHistory } from './printedLists';
import { dateText, loadQrCode, type PrintHeader, printHeader, retentionFact } from './printHeader';

/** A message, its tracking sheet, or both under the sheet's header. */
export async function messagePage(request: PrintMessageRequest, signal: AbortSignal): Promise<PrintPage> {
  const { guid, messageData: record, printTl, printWithTl } = request;
  const hasSheet = printTl || printWithTl;
  const [qrcode, message, sheet] = await Promise.all([
    App.portalPermissionsManager.isMessageQrCodesEnabled
      ? loadQrCode((callback) => ServiceMessage.downloadMessageQrCode({ messageGuid: guid }, callback), signal)
      : undefined,
    printTl ? nothing : messagePart(record, signal),
    hasSheet ? sheetPart(guid, record, signal) : nothing,
  ]);
  const header = printHeader({
    title: subjectOf(record),
    sender: fullName(record.sender ?? {}),
    guid,
    deliveredDate: record.date,
    qrcode,
    sheet: hasSheet ? sheetFacts(record) : undefined,
  });
  return {
    className: printWithTl ? 'message-print message-print-with-tl' : 'message-print',
    content: html`${header}${message}${sheet}`,
  };
}

const subjectOf = ({ subject }: MessageAnswer) => subject || Locale.Message.NO_SUBJECT;

const subjectLine = (record: MessageAnswer) => html`<h2 class="subject-line">${subjectOf(record)}</h2>`;

function sheetFacts({
  messageOptions,
  retentionDate,
  expiryDate,
  lastArchiveDate,
}: MessageAnswer): PrintHeader['sheet'] {
  return {
    fyeoType: messageOptions?.fyeoType,
    dates: [
      retentionFact(messageOptions?.retentionDate ?? retentionDate),
      [Locale.Message.MESSAGE_EXPIRY, dateText(expiryDate)],
      [Locale.Message.MESSAGE_ARCHIVED, dateText(lastArchiveDate)],
    ],
  };
}

async function messagePart(record: MessageAnswer, signal: AbortSignal): Promise<TemplateResult> {
  // copied before the search, during which another message may be opened
  const body = copyShownBody();
  const lists = await attachmentLists(record.attachments ?? [], signal);
  return html`
    ${people(record)}
    ${subjectLine(record)}
    <div class="print-body">${body}</div>
    ${lists}`;
}

function people(record: MessageAnswer): TemplateResult {
  const { from, to, cc, bcc } = recipientLines(record, App.portalPermissionsManager.isHideEmailEnabled);
  const { FROM, TO, CC, BCC } = Locale.Message;
  const line = (label: string, names: string) =>
    names ? html`<div><dt>${label}</dt><dd>${names}</dd></div>` : nothing;
  return html`
    <dl class="facts">${line(FROM, from.full)}${line(TO, to.full)}${line(CC, cc.full)}${line(BCC, bcc.full)}</dl>`;
}

async function sheetPart(guid: string, record: MessageAnswer, signal: AbortSignal): Promise<TemplateResult> {
  const item = { kind: 'message', guid, record } as const;
  const disabledNote = trackingDisabledNote(record);
  const history = disabledNote ? note(disabledNote) : printedHistory(item, await readHistory(item, signal));
  return html`<section id="timelineContainer">${subjectLine(record)}${history}</section>`;
}

function trackingDisabledNote({ messageOptions }: MessageAnswer): string | undefined {
  const { TRACKING, SHARED_TRACKING } = Locale.Trackleaf.Tooltips.READ_OPTIONS;
  if (!messageOptions?.allowTracking || !App.portalPermissionsManager.isMessageTrackingEnabled)
    return TRACKING.SECURE_EMAIL_OFF_TITLE;
  return messageOptions.shareTracking ? undefined : SHARED_TRACKING.SECURE_EMAIL_OFF_TITLE;
}
