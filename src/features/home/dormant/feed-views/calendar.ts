/*
 * Draws a month as a grid of weeks, with counts of messages, files and documents in each day's
 * cell. `renderCalendar` first shows a busy placeholder, then waits for two parallel searches
 * whose results are reduced to dated items, sorted into days by `weeksOf` and drawn by `dayCell`.
 * The second render goes to the same container and so replaces the placeholder. The search options
 * exported here also serve the other feed views.
 */
import dayjs from 'dayjs';
import { html, nothing, render, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { isDocument } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { MessageListItem } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import type { ItemType } from '../../feed/GlowhallCard';
import { search } from '../../feed/GlowhallTrackingData';
import './feedViews.css';

interface CalendarItem {
  type: ItemType;
  date: string;
}

interface CalendarDay {
  day: number;
  isThisMonth: boolean;
  isToday: boolean;
  meta: { messages: number; files: number; documents: number };
}

/** Keeps a search from reaching, or aborting, that of the list column. */
export const besideTheList = { skipEvent: true, softRefresh: true };

/** The weeks from the one with the month's first day to the one with its last. */
export function weeksOf(month: Date, items: CalendarItem[]): CalendarDay[][] {
  // Days are compared in the browser's time zone, so an item stamped shortly before midnight UTC
  // counts for the next day in zones east of it.
  const dayOf = (date: dayjs.Dayjs): CalendarDay => {
    const count = (type: ItemType) =>
      items.filter((item) => item.type === type && date.isSame(item.date, 'day')).length;
    return {
      day: date.date(),
      isThisMonth: date.isSame(month, 'month'),
      isToday: date.isSame(dayjs(), 'day'),
      meta: { messages: count('message'), files: count('file'), documents: count('esignature') },
    };
  };
  const weeks: CalendarDay[][] = [];
  // Stepping back to the start of the week fills the first row with days of the month before. With
  // weeks that start on Sunday, a 30-day month beginning on a Wednesday gets 3 leading days, 30 of
  // its own and 2 trailing ones: 35 cells in 5 weeks. The loop ends once a week would start in the
  // next month.
  const first = dayjs(month).startOf('month').startOf('week');
  for (let start = first; !start.isAfter(month, 'month'); start = start.add(1, 'week'))
    weeks.push(Array.from({ length: 7 }, (_, offset) => dayOf(start.add(offset, 'day'))));
  return weeks;
}

/** The month's weeks with their counts, or undefined if it has no messages and no files. */
async function getCalendarData(month: Date): Promise<CalendarDay[][] | undefined> {
  // Both bounds are local month limits converted to UTC, which matches the local days that
  // `weeksOf` compares.
  const earliestDate = dayjs(month).startOf('month').toISOString();
  const latestDate = dayjs(month).endOf('month').toISOString();
  const request = (types: string[]) => ({
    ...besideTheList,
    pageSize: 200,
    filter: { earliestDate, latestDate, types },
  });
  // The defaults turn a search that yields undefined into an empty list, so one missing result
  // still leaves the other's counts.
  const [messages = [], files = []] = await Promise.all([
    search<MessageListItem>((done) => ServiceMessage.searchMessages(request(['Inbox']), done)),
    search<AttachmentRecord>((done) => ServiceAttachment.searchAttachments(request(['Normal', 'ESignature']), done)),
  ]);
  const items = [
    ...messages.map(({ date }): CalendarItem => ({ type: 'message', date })),
    ...files.map((file): CalendarItem => ({ type: isDocument(file) ? 'esignature' : 'file', date: file.uploadDate })),
  ];
  return items.length > 0 ? weeksOf(month, items) : undefined;
}

export async function renderCalendar(container: HTMLElement, month: Date): Promise<void> {
  const blankWeek = html`<div class="week">${Array.from({ length: 7 }, () => html`<div class="day"></div>`)}</div>`;
  render(html`<div class="glowhall-calendar" aria-busy="true">${blankWeek}${blankWeek}</div>`, container);
  const weeks = await getCalendarData(month);
  const rows = weeks?.map((days) => html`<div class="week">${days.map(dayCell)}</div>`);
  render(rows ? html`<div class="glowhall-calendar">${rows}</div>` : Locale.Glowhall.NO_DATA, container);
}

function dayCell({ day, isThisMonth, isToday, meta }: CalendarDay): TemplateResult {
  // A count of zero leaves no icon in the cell.
  const count = (icon: string, value: number) => (value > 0 ? html`<span class=${icon}>${value}</span>` : nothing);
  return html`
    <div class="day ${isThisMonth ? 'this-month' : ''} ${isToday ? 'is-today' : ''}">
      <b>${day}</b>
      ${count('icon-secure-email', meta.messages)} ${count('icon-lock-note', meta.files)} ${count('icon-ribbon-b', meta.documents)}
    </div>`;
}
