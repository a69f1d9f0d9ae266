import { expect, it } from 'vitest';
import { groupByDate, groupByDateAsc, groupByField, mergeGroups } from './grouping';
import type { ListGroup, ListItem } from './ListItem';

/** A Thursday evening. */
const now = new Date(2026, 2, 5, 20);
const at = (month: number, day: number, hour = 0) => new Date(2026, month - 1, day, hour).getTime();
const row = (guid: string, date?: number | string | null) => ({ guid, date }) as ListItem;
const group = (id: string, guids: string, order = 0) => ({
  id,
  title: id,
  order,
  collection: [...guids].map((guid) => row(guid)),
});
const shape = (groups: readonly ListGroup[]) =>
  groups.map(({ id, title, collection }) => `${id ?? title}: ${collection.map(({ guid }) => guid).join(' ')}`);

it('groups past items by day and time of day, newest first', () => {
  const rows = [
    row('tomorrow', at(3, 6)),
    row('at 18', at(3, 5, 18)),
    row('at 12', at(3, 5, 12)),
    row('midnight', at(3, 5)),
    row('yesterday', at(3, 4, 9)),
    row('tuesday', at(3, 3, 9)),
    row('monday', at(3, 2, 9)),
    row('saturday', at(2, 28, 9)),
    row('last sunday', at(2, 22)),
    row('none'),
    row('unreadable', 'soon'),
    row('null', null),
    { ...row('account', at(3, 5, 19)), connect: true },
  ];
  const groups = groupByDate(rows.toReversed(), now);
  expect(shape(groups)).toEqual([
    '_EVENING: tomorrow',
    '_AFTERNOON: at 18',
    '_MORNING: at 12',
    '_YESTERDAY: midnight yesterday',
    '_WEEK: tuesday monday',
    '_LASTWEEK: saturday',
    '_OLDER: last sunday null unreadable none',
    '_CONNECT: account',
  ]);
  expect(groups[3]!.title).toBe('YESTERDAY');
});

it('groups future items into the first matching period, soonest first', () => {
  const rows = [
    row('overdue', at(2, 1)),
    row('tonight', at(3, 5, 23)),
    row('friday', at(3, 6)),
    row('saturday', at(3, 7, 9)),
    row('sunday', at(3, 8)),
    row('next sunday', at(3, 15)),
    row('april', at(4, 1)),
    row('may', at(5, 1)),
    row('new year', new Date(2027, 0, 1).getTime()),
    row('later', new Date(2028, 0, 1).getTime()),
    row('none'),
  ];
  expect(shape(groupByDateAsc(rows.toReversed(), now))).toEqual([
    '_TODAY: overdue tonight',
    '_TOMORROW: friday',
    '_THIS_WEEK: saturday',
    '_NEXT_WEEK: sunday',
    '_THIS_MONTH: next sunday',
    '_NEXT_MONTH: april',
    '_THIS_YEAR: may',
    '_NEXT_YEAR: new year',
    '_MORE: later none',
  ]);
});

it('groups by a field, in order of first appearance or by a comparator', () => {
  const contacts = ['Staff Zoe', 'Outlook Ann', 'Staff Bob'].map((text) => {
    const [kind, name] = text.split(' ');
    return { guid: '', email: `${name}@example.com`, kind, name };
  });
  const names = (groups: Array<ListGroup<(typeof contacts)[0]>>) =>
    groups.map(({ title, collection }) => [title, ...collection.map(({ name }) => name)].join(' '));
  expect(names(groupByField(contacts, 'kind'))).toEqual(['Staff Zoe Bob', 'Outlook Ann']);
  const sorted = groupByField(
    contacts,
    'kind',
    ({ name }) => name!,
    ({ title }) => title,
  );
  expect(names(sorted)).toEqual(['Outlook Ann', 'Staff Bob Zoe']);
});

it('shows each row once, with its latest data and under its current heading', () => {
  const page = [row('a', at(3, 5, 9)), row('b', at(3, 4, 9)), { ...row('a', at(3, 5, 10)), isRead: true }];
  const shown = groupByDate(page, now);
  expect(shown[0]!.collection).toEqual([{ guid: 'a', date: at(3, 5, 10), isRead: true }]);
  const savedAgain = mergeGroups(shown, groupByDate([row('a', at(3, 5, 19))], now));
  expect(shape(savedAgain)).toEqual(['_EVENING: a', '_YESTERDAY: b']);
});

it.each([
  ['a fresh first page', false, ['new: N', 'old: X A Y B C']],
  ['the next page', true, ['old: A B C X Y', 'new: N']],
])('places the new rows of %s', (_, isNextPage, expected) => {
  const shown = [group('old', 'ABC')];
  expect(shape(mergeGroups(shown, [group('new', 'N'), group('old', 'XYAB')], isNextPage))).toEqual(expected);
  expect(mergeGroups(shown, shown, isNextPage)).toBe(shown);
});
