import { expect, it } from 'vitest';
import { classUtils } from './classUtils';
import { deleteCookie, getCookie, setCookie } from './cookies';
import { decodeHtml } from './decodeHtml';

it('stores, reads and deletes a cookie whose value holds separators', () => {
  setCookie('note', 'a=b; path=/x');
  setCookie('footnote', 'other');
  expect(getCookie('note')).toBe('a=b; path=/x');
  deleteCookie('note');
  expect([getCookie('note'), getCookie('footnote')]).toEqual(['', 'other']);
  deleteCookie('footnote');
});

it('decodes angle brackets only', () => {
  expect([decodeHtml('&LT;b&gt; &amp;lt;'), decodeHtml(5)]).toEqual(['<b> &amp;lt;', '']);
});

it('reads properties from the class and copies inherited ones', () => {
  const tile = Object.assign(Object.create({ className: 'Tile', size: 1 }), { className: 'own' });
  expect(classUtils.getClassname(tile)).toBe('Tile');
  expect(classUtils.extend({ kept: true }, tile)).toEqual({ kept: true, className: 'own', size: 1 });
});
