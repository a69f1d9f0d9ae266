import { expect, it } from 'vitest';
import { hideReferrer } from './hideReferrer';

const shown = (style: string): string => {
  const content = document.createElement('template').content;
  const element = content.appendChild(document.createElement('p'));
  element.setAttribute('style', style);
  hideReferrer(content);
  return element.style.cssText;
};

it.each([
  'url(https://x.example/a)',
  `url( 'https://x.example/a"b' )`,
  'url("https://x.example/a',
  String.raw`\75 rl(//x.example/a\))`,
  'image-set(url("https://x.example/a") 1x)',
])('fetches the picture %s without a referrer', (value) => {
  expect(shown(`background-image: ${value}`)).toMatch(/x\.example\/a.* referrer-policy\(no-referrer\)\)/);
});

it('leaves what is not fetched, and drops a picture with a policy of its own', () => {
  const kept = 'clip-path: url("#a"); list-style-image: url("data:image/png,a");';
  expect(shown(kept)).toBe(kept);
  expect(shown('background-image: url("https://x.example" referrer-policy(unsafe-url))')).toBe('');
});
