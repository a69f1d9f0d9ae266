/*
 * Shows recent messages and files together in one table, newest first. Two parallel searches
 * deliver different kinds of record, which `messageRow` and `fileRow` bring into a common row
 * shape, so that sorting and drawing need not know the source. Each row then gets its status
 * marks, a name or recipients, a line of tracking circles and one action button. The button hands
 * its command to `onTakeAction`, and the container shows a busy placeholder until both searches
 * have answered.
 */
import { html, nothing, render, type TemplateResult } from 'lit-html';
import { classMap } from 'lit-html/directives/class-map.js';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { fileLook, isDocument } from '#model/files/fileLook';
import { fullName, getContactName } from '#model/people/contactNames';
import { isOwnAddress } from '#model/people/isOwnAddress';
import type { AttachmentRecord, AttachmentTrackingSummary } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { MessageListItem, MessageTrackingSummary } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { type ActionRequest, onTakeAction } from '../../feed/cardActions';
import { getRecipientsEmails, type Recipient, resolveRecipient } from '../../feed/feedUtils';
import { type ItemType, reminderCommand } from '../../feed/GlowhallCard';
import { search } from '../../feed/GlowhallTrackingData';
import { itemIcon } from '../../feed/TrackingCardsView';
import { besideTheList } from './calendar';

/**
 * Common shape of a message and a file; `itemType` still decides the marks and the button.
 */
interface ListRow {
  itemType: ItemType;
  guid: string;
  date: string;
  itemName: string;
  fromName: string;
  fileIcon: string;
  isInbox: boolean;
  isUnread: boolean;
  isSentByMe: boolean;
  isRecalled: boolean;
  trackingSummary: (MessageTrackingSummary & AttachmentTrackingSummary) | undefined;
  recipients: Recipient[] | undefined;
  attachments: AttachmentRecord[];
}

/**
 * The order is shared with `counts` in `circles`, which is matched by index, and with the header
 * icons. Moving an entry here means moving its count there. The last one, `recall`, has no count.
 */
const circleIcons = ['eye', 'reply', 'forward', 'download', 'print', 'trash-bin', 'ribbon-b', 'recall'];

/**
 * A received message never counts as sent by the user, even when the sender's address is their
 * own, so a note to oneself in the inbox shows the sender and not the recipients.
 */
const messageRow = (message: MessageListItem): ListRow => ({
  itemType: 'message',
  guid: message.guid,
  date: message.date,
  itemName: message.subject,
  fromName: fullName(message.sender),
  fileIcon: '',
  isInbox: message.method === 'Received',
  isUnread: !message.retrieved,
  isSentByMe: message.method !== 'Received' && isOwnAddress(message.sender.email),
  isRecalled: message.status === 'Recalled',
  trackingSummary: message.trackingSummary,
  recipients: message.to,
  attachments: message.attachments,
});

/**
 * `isInbox` is false for files, so they carry the airplane icon, whoever uploaded them. Each share
 * becomes an empty recipient, which keeps the number right: three shares still make a list of
 * three.
 */
const fileRow = (file: AttachmentRecord): ListRow => ({
  itemType: isDocument(file) ? 'esignature' : 'file',
  guid: file.guid,
  date: file.uploadDate,
  itemName: file.fileName,
  fromName: getContactName(file.uploadedBy),
  fileIcon: fileLook(file).icon,
  isInbox: false,
  isUnread: false,
  isSentByMe: isOwnAddress(file.uploadedBy),
  isRecalled: file.status === 'Recalled',
  trackingSummary: file.trackingSummary,
  // A share does not say who received it.
  recipients: file.recipients ?? file.shares?.map(() => ({})),
  attachments: [],
});

/** The recent messages and files, newest first. */
async function getTrackingListData(): Promise<ListRow[]> {
  const request = (types: string[]) => ({ ...besideTheList, pageSize: 25, filter: { types } });
  // A search that yields undefined counts as empty, so the list can still show the other kind
  // alone.
  const [messages = [], files = []] = await Promise.all([
    search<MessageListItem>((done) => ServiceMessage.searchGlowMessages(request(['Inbox', 'Sent']), done)),
    search<AttachmentRecord>((done) =>
      ServiceAttachment.searchGlowAttachments(request(['Normal', 'ESignature']), done),
    ),
  ]);
  const rows = [...messages.map(messageRow), ...files.map(fileRow)];
  // Sorting in place is harmless because `rows` is a fresh array. The difference is positive when
  // `other` is later, which moves the later item to the front.
  return rows.sort((one, other) => Date.parse(other.date) - Date.parse(one.date));
}

export async function renderTrackingList(container: HTMLElement): Promise<void> {
  const blankRows = Array.from({ length: 15 }, () => html`<li></li>`);
  render(html`<ul id="recent-tracking-list" aria-busy="true">${blankRows}</ul>`, container);
  const rows = await getTrackingListData();
  const { DATE, TO_FROM, NAME, ACTION } = Locale.Glowhall.COLUMNS;
  const list = html`
    <ul id="recent-tracking-list">
      <li class="list-header-row">
        <span></span><span>${DATE}</span><span>${TO_FROM}</span><span>${NAME}</span>
        <span>${circleIcons.map((icon) => html`<i class="icon-${icon}"></i>`)}</span><span>${ACTION}</span>
      </li>
      ${rows.map(listRow)}
    </ul>`;
  // The header belongs to `list`, so an empty result shows the text alone, without column titles.
  render(rows.length > 0 ? list : Locale.Glowhall.NO_DATA, container);
}

function listRow(row: ListRow): TemplateResult {
  const isOwnDocument = row.itemType === 'esignature' && row.isSentByMe;
  // For the user's own documents the marks tell what the recipients have done, for other rows
  // whether the item is unread. Comparing strictly with 0 leaves a document without a summary
  // unmarked. With `totalSeen` 2 and `totalEsigned` 0, only `esign-sent` is set.
  const marks = {
    'new-item': isOwnDocument ? row.trackingSummary?.totalSeen === 0 : row.isUnread,
    'esign-sent': isOwnDocument && row.trackingSummary?.totalEsigned === 0,
  };
  return html`
    <li data-guid=${row.guid} data-type=${row.itemType}>
      <span class=${classMap(marks)}></span>
      <span>${itemIcon(row.itemType, row.fileIcon, row.itemName)} ${dateUtils.getShortDate(row.date)}</span>
      <span class="direction ${row.isInbox ? 'icon-secure-email' : 'icon-airplane'}">
        ${row.isSentByMe ? recipientsText(row.recipients) : row.fromName}
      </span>
      <span class="line">${row.itemName}</span>
      <span class="circles">${circles(row)}</span>
      ${actionButton(row)}
    </li>`;
}

function recipientsText(recipients: Recipient[] | undefined) {
  // Undefined means that the record names no recipients at all and leaves the cell blank, whereas
  // an empty list ends as '...' below.
  if (!recipients) return nothing;
  // The address stands in for a missing first name, and '...' for a name that is still empty. With
  // several names, the first is shown and the tooltip lists them all, one per line.
  const names = recipients
    .map(resolveRecipient)
    .map(({ firstName, lastName, email }) => fullName({ firstName: firstName || email, lastName }) || '...');
  return names.length > 1 ? html`<span title=${names.join('\n')}>${names[0]} ...</span>` : (names[0] ?? '...');
}

function circles({ trackingSummary: summary, isRecalled }: ListRow): TemplateResult[] {
  // Follows the order of `circleIcons`. In the first entry `??` falls back only when a figure is
  // missing, so a `totalSeen` of 0 stays 0.
  const counts = summary && [
    summary.totalSeen ?? summary.totalReviewed ?? summary.totalPreviewed,
    summary.totalReplied,
    summary.totalForwarded,
    summary.totalDownloaded,
    summary.totalPrinted,
    summary.totalDeleted,
    summary.totalEsigned,
  ];
  return circleIcons.map((icon, index) => {
    const count = counts?.[index] ?? 0;
    // With 3 recipients, a count of 3 fills the circle, 1 half fills it and 0 leaves it empty. A
    // row without a summary can fill only the `recall` circle, if the item was recalled.
    const filled = summary ? count > 0 && count === summary.totalRecipients : isRecalled && icon === 'recall';
    return html`<i class=${classMap({ [`icon-${icon}`]: true, filled, 'half-filled': count > 0 && !filled })}></i>`;
  });
}

/**
 * Picks one button per row: recall for messages outside the inbox, a reminder for the user's own
 * documents that still lack signatures, and view for the rest.
 */
function actionButton(row: ListRow): TemplateResult {
  const { guid, itemType: type, attachments, trackingSummary: summary } = row;
  const { VIEW, RECALL, RENOTIFY_ROW } = Locale.Glowhall.CARD;
  const button = (cmd: ActionRequest['cmd'], label: string, className = '') => {
    const act = () => onTakeAction({ cmd, guid, type, attachments, recipients: getRecipientsEmails(row.recipients) });
    return html`<button class="btn btn-normal action-btn ${className}" data-cmd=${cmd} @click=${act}>${label}</button>`;
  };
  if (type === 'message' && !row.isInbox) return button('recall', RECALL, 'recall');
  // With 1 of 2 signatures the document is still waiting, with 2 of 2 it is not. Without a summary
  // both sides are undefined and therefore equal, so the row gets the view button.
  const awaitsSignatures = type === 'esignature' && summary?.totalEsigned !== summary?.totalESignaturesRequired;
  if (!awaitsSignatures || !row.isSentByMe) return button('view', VIEW);
  const cmd = reminderCommand();
  // 'disabled' is only a class here: a click still passes `renotify-disabled` to `onTakeAction`.
  return button(cmd, RENOTIFY_ROW, cmd === 'renotify' ? 'esignable' : 'esignable disabled');
}
