import { App } from '#app/App';
import '#app/Globals';
import { Folders } from '#app/routing/route';
import type { ListPage } from '#list/ListOptions';
import { folderOf } from '#list/loading/folderFilter';
import { type MessageRow, messageRow } from '#model/messages/messageRow';
import type { MessageListItem } from '#service/messages/MessageRecord';
import type { SearchFilter } from '#service/transport/search';

/** In the folders of what the user wrote, rows go by those who get it. */
export function showsRecipients(): boolean {
  const route = App.Globals.route ?? {};
  const { Sent, Draft } = Folders[route.module as keyof typeof Folders]?.byName ?? {};
  return [Sent, Draft].includes(folderOf(route));
}

/** Makes the rows of one page. Only a text filters them. */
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
 * What the service itself wrote for a new user comes from nobody's machine, and all at once. It stands at the end of the
 * list, also where older messages were brought in later.
 */
function withWelcomeLast(rows: MessageRow[]): MessageRow[] {
  const timeOf = ({ date }: MessageRow) => Date.parse(date);
  const last = rows.findLast(({ senderIpAddress }) => senderIpAddress === '');
  if (!last) return rows;
  const date = new Date(Math.min(...rows.map(timeOf)) - 1000).toISOString();
  const isWelcome = (row: MessageRow) => row.senderIpAddress === '' && timeOf(row) - timeOf(last) < 30_000;
  return rows.map((row) => (isWelcome(row) ? { ...row, date } : row));
}
