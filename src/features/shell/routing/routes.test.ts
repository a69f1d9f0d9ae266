import { expect, it } from 'vitest';
import type { RouteRecord } from '#app/routing/route';
import { changesBetween, mergeRoute, resolvePage } from './routes';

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
  return Object.entries({ ...flags, s: hasSubActionChanged, i: hasSubItemChanged })
    .flatMap(([letter, isChanged]) => (isChanged ? letter : []))
    .join('');
}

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

it.each<[string, boolean, object]>([
  ['au', false, { folder: 'a', action: 'au' }],
  ['cd', true, { folder: 'a', action: 'c' }],
  ['cd', false, { folder: 'cd' }],
  ['s', true, { folder: 's' }],
])('resolves the e-signature folder "%s"', (folder, mayCompose, expected) => {
  expect(resolvePage({ module: 'd', folder }, mayCompose)).toEqual({ module: 'd', ...expected });
});
