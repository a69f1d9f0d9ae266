/*
 * Checks the two decisions on item routes with tables of cases: whether a route opens an item
 * screen, and whether the shown screen stays, reloads or is replaced. In the second table, the
 * flags of a row alone say what has changed. The routes `from` and `to` both default to `last` and
 * matter only where a draft gains or loses its guid.
 */
import { expect, it } from 'vitest';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { hasItem, type ShownItem, screenTransition } from './items';

// The guid 'help' belongs to the home page only under module 'a', so the same guid under 's' is an
// item. For 'qum', only `isAccountingView` can give false, as no other condition applies.
it.each<[RouteRecord, boolean]>([
  [{ module: 'm', action: 'v', guid: '1' }, true],
  [{ module: 'm', folder: 'am' }, false],
  [{ module: 's', action: 'v', guid: 'password' }, false],
  [{ module: 's', action: 'v', guid: 'help' }, true],
  [{ module: 'a', action: 'v', guid: 'help' }, false],
  [{ module: 'admin', action: 'v', guid: 'dashboard' }, false],
  [{ module: 'm', action: 'qum' }, false],
])('%o opens an item: %s', (route, expected) => {
  expect(hasItem(route)).toBe(expected);
});

const destroy = () => {};
const message: ShownItem = { screen: { destroy }, route: { module: 'm', action: 'v', guid: '1' }, isDirect: false };
const history: ShownItem = {
  screen: { destroy, reload: destroy },
  route: { module: 'm', action: 'n', guid: '1' },
  isDirect: false,
};
/**
 * Having no guid in its own route is what lets a draft stay when the next route has none either.
 */
const draft: ShownItem = { ...message, route: { module: 'm', action: 'c' } };
const last = { module: 'm', folder: 'am', action: 'v', guid: '1' };

const bothChanged = { hasGuidChanged: true, hasSubActionChanged: true };

// With `forceChange`, a draft beside its sheet goes although the next guid is null, because a
// forced change never counts as losing the guid.
it.each<[string, ShownItem | undefined, RouteOptions, string, RouteRecord?, RouteRecord?]>([
  ['nothing is shown', undefined, {}, 'go'],
  ['the same item is asked for again', message, {}, 'stay'],
  ['only the folder is another', message, { hasFolderChanged: true }, 'stay'],
  ['the sheet opens', message, { hasSubActionChanged: true }, 'stay'],
  ['another item opens', message, { hasGuidChanged: true }, 'go'],
  ['another item opens with its sheet', message, bothChanged, 'go'],
  ['a draft gets its guid with the sheet', draft, bothChanged, 'stay', { ...last, guid: null }],
  ['Back takes both away', draft, bothChanged, 'stay', last, { ...last, guid: null }],
  [
    'New is pressed beside the sheet',
    draft,
    { ...bothChanged, forceChange: true },
    'go',
    last,
    { ...last, guid: null },
  ],
  ['another draft opens beside the sheet', draft, bothChanged, 'go'],
  ['the caller wants it anew', message, { forceChange: true }, 'go'],
  ['the screen takes another item itself', history, { hasGuidChanged: true }, 'reload'],
  ['the sheet opens beside a screen that has no place for it', history, { hasSubActionChanged: true }, 'go'],
  ['it was opened without a route', { ...message, isDirect: true }, {}, 'go'],
  [
    'the sheet opens beside one opened without a route',
    { ...message, isDirect: true },
    { hasSubActionChanged: true },
    'stay',
  ],
])('when %s', (_, shown, changes, expected, from = last, to = last) => {
  expect(screenTransition(shown, from, to, changes)).toBe(expected);
});
