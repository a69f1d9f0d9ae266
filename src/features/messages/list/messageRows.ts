import { App } from '#app/App';
import { Folders } from '#app/routing/route';
import type { ListPage } from '#list/ListOptions';
import { folderOf } from '#list/loading/folderFilter';
import { type MessageRow, messageRow } from '#model/messages/messageRow';
import type { MessageListItem } from '#service/messages/MessageRecord';
import type { SearchFilter } from '#service/transport/search';

/** Rows in Sent and Draft show the recipients instead of the sender. */
export function showsRecipients(): boolean {
  const route = App.Globals.route ?? {};
  const { Sent, Draft } = Folders[route.module as keyof typeof Folders]?.byName ?? {};
  return [Sent, Draft].includes(folderOf(route));
}

/** Maps a result page to rows. Only a string `filter` has an effect. */
export function messageRows(page: ListPage, filter?: SearchFilter | string | false): MessageRow[] {
  const records = new Map<string, MessageListItem>();
  for (const record of (page.results ?? []) as MessageListItem[])
    if (!records.has(record.guid) && !(filter === 'recipients_unread' && isReadByAll(record)))
      records.set(record.guid, record);
  const isForRecipients = showsRecipients();
  const rows = [...records.values()].map((record) => messageRow(record, isForRecipients));
  const { currentPage = 1, totalPages = 1 } = page;
  return totalPages - currentPage <= 1 ? withWelcomeLast(rows) : rows;
}

const isReadByAll = ({ trackingSummary }: MessageListItem) =>
  trackingSummary !== undefined && Number(trackingSummary.totalRetrieved) >= Number(trackingSummary.totalRecipients);

/**
 * Backdates the service's welcome messages so that they sort last, even after older messages were imported. They are
 * recognized by an empty sender IP address and nearly identical timestamps.
 */
function withWelcomeLast(rows: MessageRow[]): MessageRow[] {
  const timeOf = ({ date }: MessageRow) => Date.parse(date);
  const last = rows.findLast(({ senderIpAddress }) => senderIpAddress === '');
  if (!last) return rows;
  const date = new Date(Math.min(...rows.map(timeOf)) - 1000).toISOString();
  const isWelcome = (row: MessageRow) => row.senderIpAddress === '' && timeOf(row) - timeOf(last) < 30_000;
  return rows.map((row) => (isWelcome(row) ? { ...row, date } : row));
}
