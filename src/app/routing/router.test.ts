/*
 * Checks `parseHash` and `routeText` against tables of addresses, then that the first reads back
 * what the second writes.
 */
import { expect, it } from 'vitest';
import { routeText } from './route';
import { parseHash } from './router';

// Segments are decoded after the split, so the slash in `x%2Fy` starts no new segment, and the
// malformed `50%` stays as it is.
it.each([
  ['#m/Inbox/v/abc/', ['m', 'Inbox', 'v', 'abc', null, null, null]],
  ['#zz', ['zz', null, null, null, null, null, null]],
  ['#m//v/', ['m', null, 'v', null, null, null, null]],
  ['#a/b/c/d/e/f/', ['a', 'b', 'c', 'd', 'e', 'f', null]],
  ['#o/50%/x%2Fy', ['o', '50%', 'x/y', null, null, null, null]],
  ['#m/_/c?to=a@example.com', ['m', '_', 'c', null, null, null, 'to=a@example.com']],
  ['#a/b/c/d/e/f/g', undefined],
  ['#/m/', undefined],
  ['', undefined],
])('reads %s', (hash, address) => {
  expect(parseHash(hash)).toEqual(address);
});

it('round-trips a route with special characters in the folder name', () => {
  const text = routeText({ module: 'o', folder: 'a/b?c#d 100%', action: 'v', guid: 'x' });
  expect(parseHash(`#${text}`)).toEqual(['o', 'a/b?c#d 100%', 'v', 'x', null, null, null]);
});

// The first empty or null segment after the folder ends the text, which drops `lost`; a missing
// folder becomes `_`.
it.each([
  [{ module: 'm' }, 'm/_/'],
  [{ module: 'm', folder: 'am', action: 'v', guid: 'x', subAction: '', subItem: 'lost' }, 'm/am/v/x/'],
  [{ module: 'm', folder: 'am', action: null, guid: 'lost' }, 'm/am/'],
])('writes %j as %s', (route, text) => {
  expect(routeText(route)).toBe(text);
});
