/*
 * Holds two address checks against one table: `isEmail` for recipients and the one in
 * `StringUtils` for sign-in. Neither set contains the other, so each row states both answers.
 */
import { expect, it } from 'vitest';
import { isEmail } from './isEmail';
import { StringUtils } from './StringUtils';

it.each([
  // address, valid as a recipient, valid for sign-in
  ['Ann.Smith+1@mail.example-1.org', true, true],
  ["o'brien@x.org", true, true],
  ['ann..smith@x.org', true, false],
  ['ann@x.1', true, false],
  ['ann@[10.0.0.1]', false, true],
  ['"ann smith"@x.org', false, true],
  ['jürgen@x.org', false, true],
  ['ann.@x.org', false, false],
  ['.ann@x.org', false, false],
  ['ann@x', false, false],
  ['ann@x..org', false, false],
  ['ann@-x.org', false, true],
  ['Ann <ann@x.org>', false, false],
  ['ann@x.org ', false, false],
  ['', false, false],
])('tests the address %s', (address, canReceive, canSignIn) => {
  expect(isEmail(address)).toBe(canReceive);
  expect(StringUtils.isEmail(address)).toBe(canSignIn);
});

// Each text fails late: the first has no @, the second ends in a lone hyphen, the third is one
// label ending in a hyphen.
it.each(['a.'.repeat(50_000), `a@${'a.'.repeat(50_000)}-`, `a@${'a-'.repeat(50_000)}`])(
  'rejects a long string without catastrophic backtracking',
  (text) => {
    const start = performance.now();
    expect(isEmail(text)).toBe(false);
    expect(StringUtils.isEmail(text)).toBe(false);
    // Both checks share the three seconds.
    expect(performance.now() - start).toBeLessThan(3000);
  },
);
