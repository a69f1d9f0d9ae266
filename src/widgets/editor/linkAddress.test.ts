import { expect, it } from 'vitest';
import { linkAddress } from './linkAddress';

it.each([
  [' acme.example/a?b=1 ', 'https://acme.example/a?b=1'],
  ['acme.example:8080', 'https://acme.example:8080'],
  ['HTTP://acme.example', 'HTTP://acme.example'],
  ['ann@acme.example', 'mailto:ann@acme.example'],
  ['mailto:ann@acme.example', 'mailto:ann@acme.example'],
  ['javascript:alert(1)', undefined],
  ['java\tscript:alert(1)', undefined],
  ['data:text/html,a', undefined],
  ['two words', undefined],
  ['', undefined],
])('%j links to %j', (typed, address) => {
  expect(linkAddress(typed)).toBe(address);
});
