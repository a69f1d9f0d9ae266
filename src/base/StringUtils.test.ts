import { expect, it } from 'vitest';
import { StringUtils } from './StringUtils';

const { hasHtmlTag, numberFormating, prefixURL } = StringUtils;

it('adds a scheme to a URL without one', () => {
  expect(prefixURL('HTTPS://x.org')).toBe('HTTPS://x.org');
  expect(prefixURL('x.org/http://')).toBe('http://x.org/http://');
});

it('groups the digits of each number', () => {
  expect(numberFormating('1234567 of 1000, 999')).toBe('1,234,567 of 1,000, 999');
});

it.each([
  ['a <b>b</b>', true],
  ['<img src="a.png" onerror=alert(1)>', true],
  ['1 < 2', false],
  ['<ann@x.org>', false],
])('looks for tags in %s', (text, hasTag) => {
  expect(hasHtmlTag(text)).toBe(hasTag);
});
