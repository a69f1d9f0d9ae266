import { expect, it } from 'vitest';
import { isTileOf, routeOf, type Surroundings, shownTiles, tilesInBar } from './moduleTiles';

const plain: Surroundings = { connected: [], isAdmin: false, isApplePhone: false };
const [outlook, google] = [{ isO365ConnectivityEnabled: true }, { isGoogleConnectivityEnabled: true }];

it.each<[Partial<Surroundings>, string]>([
  [{}, 'm f d p s a'],
  [{ isCampaignEnabled: true, isAdmin: true, isApplePhone: true }, 'm f d p c s admin'],
  [outlook, 'o m f d p s a'],
  [{ ...outlook, connected: ['o'] }, 'o m cl f d p s a'],
  [{ ...google, connected: ['g'] }, 'g m cl f d p s a'],
  [{ connected: ['o', 'g'] }, 'm f d p s a'],
])('shows the available modules for %o', (changes, keys) => {
  const tiles = shownTiles({ ...plain, ...changes });
  expect(tiles.map(({ rel }) => rel).join(' ')).toBe(keys);
});

it.each<[string, string]>([
  ['od', 'f'],
  ['sp', 'f'],
  ['gc', 'cl'],
  ['f', 'f'],
  ['n', ''],
])('for module %s, highlights tile "%s"', (module, keys) => {
  const tiles = shownTiles({ ...plain, ...outlook, connected: ['o'] }).filter((tile) => isTileOf(tile, module));
  expect(tiles.map(({ rel }) => rel).join(' ')).toBe(keys);
});

it.each<[Partial<Surroundings>, string]>([
  [{ ...google, connected: ['g'] }, 'gc'],
  [{ ...outlook, ...google, connected: ['o', 'g'] }, 'oc'],
  [{ ...outlook, ...google, connected: ['g'] }, 'gc'],
])('opens the connected account’s calendar: %o', (changes, module) => {
  const place = { ...plain, ...changes };
  const calendar = shownTiles(place).find(({ rel }) => rel === 'cl')!;
  expect(routeOf(calendar, place).module).toBe(module);
});

it.each([
  // six slots: the menu button, four tiles and the overflow button
  [10, 400, 61, 4],
  [5, 400, 61, 5],
  [6, 400, 61, 4],
  [7, 8 * 40, 40, 5],
  [7, 8 * 40.4, 40, 7],
  [7, 30, 40, 0],
])('of %i tiles, a %d px bar with %d px tiles fits %i', (count, bar, tile, fitting) => {
  expect(tilesInBar(count, bar, tile)).toBe(fitting);
});
