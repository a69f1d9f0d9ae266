/*
 * Pins the names, order and key counts of the built-in themes; the first number includes the
 * second, so 185 and 93 leave 92 keys without the prefix.
 */
import { expect, it } from 'vitest';
import { builtInThemes } from './themes';

it('has seven themes with these numbers of keys and "v6-" keys', () => {
  const counts = Object.entries(builtInThemes()).map(([name, theme]) => {
    const keys = Object.keys(theme);
    return [name, keys.length, keys.filter((key) => key.startsWith('v6-')).length];
  });
  expect(counts).toEqual([
    ['OrvaneDarkTheme', 46, 0],
    ['PartnerTheme', 53, 0],
    ['CustomerTheme', 93, 0],
    ['TrackleafPortalTheme', 9, 0],
    ['CustomerTheme_Guest', 185, 93],
    ['CustomerTheme_Guest_v5', 92, 0],
    ['CustomerTheme_Pro', 139, 70],
  ]);
});
