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

/** Returns a sort key. Keys sort ascending, with NaN (an invalid date) last. */
export type Comparator<T> = (one: T) => number | string;

const timeOf = (row: ListItem) => new Date(row.date!).getTime();
/** Newest first. */
export const dateComparator: Comparator<ListItem> = (row) => -timeOf(row);
/** Oldest first. */
const dateComparatorAsc: Comparator<ListItem> = timeOf;

/** A disabled module shows only three sample rows. */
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

/** Groups past items, newest first. Undated rows count as older; the prompt to connect an account comes last. */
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

/** Groups future items, soonest first. Overdue items count as today's. */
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
    ['_MORE', FUTURE.MORE, (_, row) => !row.connect],
    ['_CONNECT', '', everything],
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

/** One group per value of `field`, in order of first appearance unless `groupComparator` is given. */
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

/** A single group without a heading, in the original order. */
export const ungrouped = <Item extends ListItem>(rows: readonly Item[]): Array<ListGroup<Item>> =>
  rows.length > 0 ? [{ title: '', collection: newest(rows) }] : [];

/** Deduplicates by key, keeping the first position and the last value. */
const newest = <Item extends ListItem>(rows: readonly Item[]): Item[] => [
  ...new Map(rows.map((row, place) => [rowKey(row) || place, row])).values(),
];

export function sortBy<T>(all: T[], comparator?: Comparator<T>): T[] {
  if (!comparator) return all;
  const keyed = all.map((one) => ({ one, key: comparator(one) }));
  const place = (key: number | string) => (Number.isNaN(key) ? Number.POSITIVE_INFINITY : key);
  keyed.sort((a, b) => (place(a.key) < place(b.key) ? -1 : place(a.key) > place(b.key) ? 1 : 0));
  return keyed.map(({ one }) => one);
}

/**
 * Maps rows through `change`, dropping those for which it returns undefined and any group left empty. Returns the same
 * array if nothing changed.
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
 * Merges incoming rows into the shown groups. Existing rows are updated, and moved if their group has changed. New rows
 * are appended to their group for a next page, or inserted at their incoming index for a refreshed first page. Rows
 * missing from `incoming` are kept.
 */
export function mergeGroups(
  shown: readonly ListGroup[],
  incoming: readonly ListGroup[],
  isNextPage = false,
): readonly ListGroup[] {
  const arrived = new Map<string, { row: ListItem; home: string }>();
  for (const group of incoming)
    for (const row of group.collection) if (rowKey(row)) arrived.set(rowKey(row), { row, home: groupKey(group) });

  /** The updated versions of rows that were already shown, by key. */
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

  const needsInsert = (row: ListItem) => !settled.has(row) && (arrived.get(rowKey(row))?.row ?? row) === row;
  const recordOf = (row: ListItem) => renewed.get(rowKey(row)) ?? row;
  const groups = new Map(kept.map((group) => [groupKey(group), group]));
  const added: ListGroup[] = [];
  const coming = incoming.filter((group) => group.collection.some(needsInsert));
  if (coming.length === 0) return kept;
  for (const group of coming) {
    const home = groups.get(groupKey(group));
    const collection = [...(home?.collection ?? [])];
    if (home && !isNextPage)
      for (const [place, row] of [...group.collection.entries()].reverse()) {
        if (needsInsert(row)) collection.splice(place, 0, recordOf(row));
      }
    else collection.push(...group.collection.filter(needsInsert).map(recordOf));
    if (home) groups.set(groupKey(group), { ...home, collection });
    else added.push({ ...group, collection });
  }
  const all = isNextPage ? [...groups.values(), ...added] : [...added, ...groups.values()];
  return all.sort((one, other) => (one.order ?? 0) - (other.order ?? 0));
}

/** Returns `next` with the checked, selected and expanded state of `shown`. */
export function renew(shown: ListItem, next: ListItem): ListItem {
  const { isChecked, showTrackingDetails, meta } = shown;
  if (next === shown || !(isChecked || showTrackingDetails || meta?.isSelected)) return next;
  return { ...next, isChecked, showTrackingDetails, meta: { ...next.meta, isSelected: meta?.isSelected } };
}
