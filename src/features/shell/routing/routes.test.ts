/*
 * Checks the pure functions that merge, compare and classify routes, without a browser or shared
 * state. Cases about leaving a screen are written as addresses and go through the real
 * `parseHash`, so they also depend on how it splits an address. The others use route objects,
 * where null, undefined and an empty string must stay distinct.
 */
import { expect, it } from 'vitest';
import type { RouteRecord } from '#app/routing/route';
import { parseHash } from '#app/routing/router';
import { changesBetween, hasEnded, mergeRoute, resolvePage, showsItem } from './routes';

/**
 * Takes five segments, so `subItem` stays undefined. The address has to be one that `parseHash`
 * accepts, since its result is destructured unchecked.
 */
function read(address: string): RouteRecord {
  const [module, folder, action, guid, subAction] = parseHash(address)!;
  return { module, folder, action, guid, subAction };
}

const opened = { module: 'm', folder: 'am', action: 'v', guid: '1', subAction: 'tl', subItem: 'x' };

it.each<[string, RouteRecord, RouteRecord]>([
  ['keeps what is not asked for', { guid: '2' }, { ...opened, guid: '2' }],
  ['clears what is asked for empty', { action: null, guid: '' }, { ...opened, action: null, guid: '' }],
  ['always has a folder', { folder: undefined }, { ...opened, folder: '_' }],
])('%s', (_, asked, expected) => {
  expect(mergeRoute(opened, asked)).toEqual(expected);
});

/** The changed parts as initials: module, folder, action, guid, sub-action, and "i" for sub-item. */
function changed(last: RouteRecord | null, next: RouteRecord): string {
  const changes = changesBetween(last, next);
  const { hasModuleChanged, hasFolderChanged, hasActionChanged } = changes;
  const { hasGuidChanged, hasSubActionChanged, hasSubItemChanged } = changes;
  const flags = { m: hasModuleChanged, f: hasFolderChanged, a: hasActionChanged, g: hasGuidChanged };
  // The letters come out in the order of the keys, so the expected strings have to keep the order
  // "mfagsi".
  return Object.entries({ ...flags, s: hasSubActionChanged, i: hasSubItemChanged })
    .flatMap(([letter, isChanged]) => (isChanged ? letter : []))
    .join('');
}

// An action missing from the last route counts as changed even if the next has none, hence the 'a'
// for a repeated list. For a guid, null and undefined are equal, but an empty one in the last
// route always differs.
it.each<[string, RouteRecord | null, RouteRecord, string]>([
  ['all is new on the first route', null, { module: 'm' }, 'mfagsi'],
  ['an open item asked for again', opened, { ...opened }, ''],
  ['a list asked for again', { module: 'm', folder: 'am' }, { module: 'm', folder: 'am', action: null }, 'a'],
  ['no guid, given in another way', { ...opened, guid: undefined }, { ...opened, guid: null }, ''],
  ['an empty guid stands for a new item each time', { ...opened, guid: '' }, { ...opened, guid: '' }, 'g'],
  ['the sheet is opened', { ...opened, subAction: null }, opened, 's'],
])('%s', (_, last, next, expected) => {
  expect(changed(last, next)).toBe(expected);
});

// Without the right to compose, 'cd' maps to false and the route comes back as it was, still with
// 'cd' as its folder.
it.each<[string, boolean, object]>([
  ['au', false, { folder: 'a', action: 'au' }],
  ['cd', true, { folder: 'a', action: 'c' }],
  ['cd', false, { folder: 'cd' }],
  ['s', true, { folder: 's' }],
])('resolves the e-signature folder "%s"', (folder, mayCompose, expected) => {
  expect(resolvePage({ module: 'd', folder }, mayCompose)).toEqual({ module: 'd', ...expected });
});

const message = 'm/am/v/1/';
const draft = 'm/am/c/2/';

// A message can be reopened, so leaving 'm/am/v/1/' for the list ends it only because `isItemGone`
// is set. From 'm/am/c/2/tl/' to 'm/am/c/', the lost guid still counts as the same screen, and the
// closed sheet makes the result true.
it.each<[string, string, string, boolean, boolean?]>([
  ['another message opens', message, 'm/am/v/2/', false],
  ['the message is gone', message, 'm/am/', true, true],
  ['its sheet opens', message, `${message}tl/`, false],
  ['its sheet closes', `${message}tl/`, message, true],
  ['an answer is over', 'm/am/r/1/', 'm/am/', true],
  ['a new message gets its guid with the sheet', 'm/am/c/', `${draft}tl/`, false],
  ['it loses both', `${draft}tl/`, 'm/am/c/', true],
  ['a saved draft is left for a message', draft, message, false],
  ['a saved draft is left for a new message', draft, 'm/am/c/', false],
  ['a new message is left for a saved draft', 'm/am/c/', draft, true],
  ['a campaign is left', 'c/a/c/3/', 'c/a/', false],
])('Back may not lead to what was shown before: %s', (_, last, next, expected, isItemGone = false) => {
  expect(hasEnded(read(last), read(next), { isItemGone })).toBe(expected);
});

// The folder is not compared, so 'm/s' matches too. An address without a guid matches any item
// with the same module and action, which is how '#m/am/c/' belongs to draft 2 while '#m/am/c/3/'
// does not.
it('finds the other addresses of an item', () => {
  const addresses = ['#m/am/', '#m/am/v/1/', '#m/s/v/1/tl/', '#m/am/v/2/', '#m/am/r/1/', ''];
  expect(addresses.filter(showsItem(read(message)))).toEqual(['#m/am/v/1/', '#m/s/v/1/tl/']);
  expect(['#m/am/c/', '#m/am/c/2/tl/', '#m/am/c/3/'].filter(showsItem(read(draft)))).toEqual([
    '#m/am/c/',
    '#m/am/c/2/tl/',
  ]);
});
