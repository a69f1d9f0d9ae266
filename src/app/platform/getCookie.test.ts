/*
 * Checks cookie parsing on empty, padded, valueless and multi-"=" input, using a stubbed
 * `document`.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { getCookie } from './getCookie';

afterEach(() => vi.unstubAllGlobals());

it.each([
  ['', {}],
  ['session=a; other = b c ;flag', { session: 'a', other: 'b c' }],
  ['empty=; pair=x=y', { empty: '', pair: 'x' }],
])('reads the cookies "%s"', (cookie, expected) => {
  vi.stubGlobal('document', { cookie });
  expect(getCookie()).toEqual(expected);
});
