import {
  getFirstDay,
  getFirstDayOfMonth,
  getFirstDayOfYear,
  getLastWeek,
  getNextMonth,
  getNextWeek,
  getNextYear,
  getToday,
  getTodayEvening,
  getTodayNoon,
  getTomorrow,
  getYesterday,
} from '#base/dates/dateSteps';
import { Locale } from '#locale/Locale';
import { groupKey, type ListGroup, type ListItem, rowKey } from './ListItem';

/** Gives the key to order by: the smallest stands first, and what has no readable date last. */
export type Comparator<T> = (one: T) => number | string;

const timeOf = (row: ListItem) => new Date(row.date!).getTime();
/** Newest first. */
export const dateComparator: Comparator<ListItem> = (row) => -timeOf(row);
/** Oldest first. */
export const dateComparatorAsc: Comparator<ListItem> = timeOf;

/** A module that is switched off for the user shows a few rows to look at. */
export const trimListIfDisabled = <T>(rows: readonly T[], isDisabled?: boolean): readonly T[] =>
  isDisabled ? rows.slice(0, 3) : rows;

type Bucket = [id: string, title: string, holds: (time: number, row: ListItem) => boolean];
const after =
  (start: Date): Bucket[2] =>
  (time, row) =>
    time > start.getTime() && !row.connect;
const before =
  (end: Date): Bucket[2] =>
  (time) =>
    time < end.getTime();
const everything = () => true;

/** What has happened, newest first. A row without a date is old; the offer to connect an account stands last. */
export function groupByDate<Item extends ListItem>(rows: readonly Item[], now = new Date()): Array<ListGroup<Item>> {
  const { DATE } = Locale.MessageList;
  const buckets: Bucket[] = [
    ['_EVENING', DATE.EVENING, after(getTodayEvening(now))],
    ['_AFTERNOON', DATE.AFTERNOON, after(getTodayNoon(now))],
    ['_MORNING', DATE.MORNING, after(getToday(now))],
    ['_YESTERDAY', DATE.YESTERDAY, after(getYesterday(now))],
    ['_WEEK', DATE.THIS_WEEK, after(getFirstDay(now))],
    ['_LASTWEEK', DATE.LAST_WEEK, after(getFirstDay(getLastWeek(now)))],
    ['_OLDER', DATE.OLDER, (_, row) => !row.connect],
    ['_CONNECT', '', everything],
  ];
  return groupByTime(rows, buckets, dateComparator);
}

/** What is to come, soonest first. What is overdue counts as today's. */
export function groupByDateAsc<Item extends ListItem>(rows: readonly Item[], now = new Date()): Array<ListGroup<Item>> {
  const { FUTURE } = Locale.MessageList;
  const nextMonth = getFirstDayOfMonth(getNextMonth(now));
  const nextYear = getFirstDayOfYear(getNextYear(now));
  const buckets: Bucket[] = [
    ['_TODAY', FUTURE.TODAY, before(getTomorrow(now))],
    ['_TOMORROW', FUTURE.TOMORROW, before(getTomorrow(getTomorrow(now)))],
    ['_THIS_WEEK', FUTURE.THIS_WEEK, before(getFirstDay(getNextWeek(now)))],
    ['_NEXT_WEEK', FUTURE.NEXT_WEEK, before(getFirstDay(getNextWeek(getNextWeek(now))))],
    ['_THIS_MONTH', FUTURE.THIS_MONTH, before(nextMonth)],
    ['_NEXT_MONTH', FUTURE.NEXT_MONTH, before(getNextMonth(nextMonth))],
    ['_THIS_YEAR', FUTURE.THIS_YEAR, before(nextYear)],
    ['_NEXT_YEAR', FUTURE.NEXT_YEAR, before(getNextYear(nextYear))],
    ['_MORE', FUTURE.MORE, everything],
  ];
  return groupByTime(rows, buckets, dateComparatorAsc);
}

function groupByTime<Item extends ListItem>(
  rows: readonly Item[],
  buckets: Bucket[],
  comparator: Comparator<ListItem>,
): Array<ListGroup<Item>> {
  const groups = buckets.map(([id, title], order) => ({ id, title, order, collection: [] as Item[] }));
  for (const row of sortBy(newest(rows), comparator)) {
    const time = timeOf(row);
    groups[buckets.findIndex(([, , holds]) => holds(time, row))]!.collection.push(row);
  }
  return groups.filter((group) => group.collection.length > 0);
}

/** A group for every value of a field, in the order in which the values come unless there is another. */
export function groupByField<Item extends ListItem>(
  rows: readonly Item[],
  field: keyof Item,
  comparator?: Comparator<Item>,
  groupComparator?: Comparator<ListGroup<Item>>,
): Array<ListGroup<Item>> {
  const titles = new Map<string, Item[]>();
  for (const row of newest(rows)) {
    const title = `${row[field] ?? ''}`;
    const group = titles.get(title);
    if (group) group.push(row);
    else titles.set(title, [row]);
  }
  const groups = [...titles].map(([title, collection]) => ({ title, collection: sortBy(collection, comparator) }));
  return sortBy(groups, groupComparator);
}

/** Rows without headings, in the order in which they come. */
export const ungrouped = <Item extends ListItem>(rows: readonly Item[]): Array<ListGroup<Item>> =>
  rows.length > 0 ? [{ title: '', collection: newest(rows) }] : [];

/** One row for each key, in its first place and as it came last. */
const newest = <Item extends ListItem>(rows: readonly Item[]): Item[] => [
  ...new Map(rows.map((row, place) => [rowKey(row) || place, row])).values(),
];

function sortBy<T>(all: T[], comparator?: Comparator<T>): T[] {
  if (!comparator) return all;
  const keyed = all.map((one) => ({ one, key: comparator(one) }));
  const place = (key: number | string) => (Number.isNaN(key) ? Number.POSITIVE_INFINITY : key);
  keyed.sort((a, b) => (place(a.key) < place(b.key) ? -1 : place(a.key) > place(b.key) ? 1 : 0));
  return keyed.map(({ one }) => one);
}

/**
 * Replaces rows, and removes those for which nothing comes back; a group left empty goes too. Where nothing changed,
 * the same groups come back.
 */
export function changeRows(
  groups: readonly ListGroup[],
  change: (row: ListItem, group: ListGroup) => ListItem | undefined,
): readonly ListGroup[] {
  const changed = groups.map((group) => {
    let collection: ListItem[] | undefined;
    group.collection.forEach((row, place) => {
      const next = change(row, group);
      if (next !== row) collection ??= group.collection.slice(0, place);
      if (next) collection?.push(next);
    });
    return collection ? { ...group, collection } : group;
  });
  if (changed.every((group, place) => group === groups[place])) return groups;
  return changed.filter((group) => group.collection.length > 0);
}

/**
 * Brings rows into the groups shown. A row that is there already takes its new record, and moves when it belongs to
 * another group by now. New rows of the next page stand at the end of their group; those of a fresh first page at the
 * place that they have there. Rows that do not come stay.
 */
export function mergeGroups(
  shown: readonly ListGroup[],
  incoming: readonly ListGroup[],
  isNextPage = false,
): readonly ListGroup[] {
  const arrived = new Map<string, { row: ListItem; home: string }>();
  for (const group of incoming)
    for (const row of group.collection) if (rowKey(row)) arrived.set(rowKey(row), { row, home: groupKey(group) });

  /** What is shown of those that were there already. */
  const renewed = new Map<string, ListItem>();
  const settled = new Set<ListItem>();
  const kept = changeRows(shown, (row, group) => {
    const next = arrived.get(rowKey(row));
    if (!next) return row;
    const renewal = next.row.skipSoftRefresh ? row : renew(row, next.row);
    renewed.set(rowKey(row), renewal);
    if (next.home !== groupKey(group)) return undefined;
    settled.add(next.row);
    return renewal;
  });

  const isToCome = (row: ListItem) => !settled.has(row) && (arrived.get(rowKey(row))?.row ?? row) === row;
  const recordOf = (row: ListItem) => renewed.get(rowKey(row)) ?? row;
  const groups = new Map(kept.map((group) => [groupKey(group), group]));
  const added: ListGroup[] = [];
  const coming = incoming.filter((group) => group.collection.some(isToCome));
  if (coming.length === 0) return kept;
  for (const group of coming) {
    const home = groups.get(groupKey(group));
    const collection = [...(home?.collection ?? [])];
    if (home && !isNextPage)
      for (const [place, row] of [...group.collection.entries()].reverse()) {
        if (isToCome(row)) collection.splice(place, 0, recordOf(row));
      }
    else collection.push(...group.collection.filter(isToCome).map(recordOf));
    if (home) groups.set(groupKey(group), { ...home, collection });
    else added.push({ ...group, collection });
  }
  const all = isNextPage ? [...groups.values(), ...added] : [...added, ...groups.values()];
  return all.sort((one, other) => (one.order ?? 0) - (other.order ?? 0));
}

/** The new record of a row that is shown, with what the user did to the row: ticked, opened or unfolded it. */
export function renew(shown: ListItem, next: ListItem): ListItem {
  const { isChecked, showTrackingDetails, meta } = shown;
  if (next === shown || !(isChecked || showTrackingDetails || meta?.isSelected)) return next;
  return { ...next, isChecked, showTrackingDetails, meta: { ...next.meta, isSelected: meta?.isSelected } };
}
