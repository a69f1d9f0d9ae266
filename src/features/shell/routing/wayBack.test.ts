/*
 * Checks which steps the back button takes for a given place, and when browser history may be used
 * at all. The places are built by spreading a few base objects, so each case shows just what sets
 * it apart. A change to `onPhone` therefore reaches nearly all of them.
 */
import { expect, it } from 'vitest';
import { hasHistory, type Place, type Step, wayBack } from './wayBack';

const message = { module: 'm', folder: 'am', action: 'v', guid: '1' };
const sheet = { ...message, subAction: 'tl' };
/**
 * `last` has a module but no guid or action. That is enough to count as a previous route, yet it
 * never matches the item of a sheet.
 */
const onPhone: Place = {
  route: message,
  last: { module: 'm' },
  isMobileSize: true,
  canGoBack: true,
  isSheetInFront: false,
  isFileBesideSheet: false,
  isFileOfSheet: false,
};
const onDesk = { ...onPhone, isMobileSize: false };
/** Up to 1024 px, the sheet covers its item. */
const inSheet = { ...onPhone, route: sheet, isSheetInFront: true };
const inTimeline = { ...onPhone, route: { module: 'n', folder: 'a' } };

// A covering sheet uses the history only if `last` has the same action and guid, here 'v' and '1',
// and going back is possible. With the plain `last`, the sheet is closed instead. The order of the
// steps is part of the result.
it.each<[string, Place, Step[]]>([
  ['a message on a phone', onPhone, ['list']],
  ['a message on a desk', onDesk, ['history']],
  ['a page of the settings on a phone', { ...onPhone, route: { module: 's', action: 'v' } }, ['history']],
  ['the sheet of a message that was open before', { ...inSheet, last: message }, ['history']],
  ['such a sheet in a frame', { ...inSheet, last: message, canGoBack: false }, ['close sheet']],
  ['a sheet that was opened at once', inSheet, ['close sheet']],
  ['a sheet that was opened at once on a tablet', { ...inSheet, isMobileSize: false }, ['close sheet']],
  ['an item of the Timeline', inTimeline, ['list']],
  ['the sheet of an item of the Timeline', { ...inTimeline, isSheetInFront: true }, ['show item']],
  ['the sheet of a new message on a tablet', { ...onDesk, route: { ...sheet, action: 'c' } }, ['close sheet']],
  ['a file of a sheet', { ...inSheet, isFileOfSheet: true }, ['close sheet', 'open sheet']],
  ['the preview of a file', { ...onPhone, isFileBesideSheet: true }, ['close preview']],
  [
    'the preview of a file of a sheet',
    { ...onPhone, route: sheet, isFileBesideSheet: true, isFileOfSheet: true },
    ['close preview', 'close sheet', 'close file', 'open sheet'],
  ],
  ['the sheet of a file on a desk', { ...onDesk, route: { ...sheet, module: 'f' } }, ['history']],
])('goes back from %s', (_, place, expected) => {
  expect(wayBack(place)).toEqual(expected);
});

// The first call meets every condition. Each later one breaks a single condition: the length, the
// frame, an empty `last`, and the sheet of a draft on a small screen.
it('uses browser history only when the previous entry is inside the app', () => {
  expect(hasHistory(onPhone, 3, false)).toBe(true);
  expect(hasHistory(onPhone, 1, false)).toBe(false);
  expect(hasHistory(onPhone, 3, true)).toBe(false);
  expect(hasHistory({ ...onPhone, last: {} }, 3, false)).toBe(false);
  expect(hasHistory({ ...onPhone, last: { ...sheet, action: 'c' } }, 3, false)).toBe(false);
});
