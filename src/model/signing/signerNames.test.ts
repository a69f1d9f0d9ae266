import { expect, it } from 'vitest';
import { isSignatureFullName } from './signerNames';

it.each([
  ['Anna Lee', 'Anna ', 'Lee', true],
  [' Anna  Lee ', 'Anna', 'Lee', true],
  ['Anna', 'Anna', '', true],
  ['anna@acme.example', ' ', '', true],
  ['', '', '', false],
  ['anna lee', 'Anna', 'Lee', false],
  ['AnnaLee', 'Anna', 'Lee', false],
])('compares "%s" with the names "%s" and "%s"', (typed, firstName, lastName, isSame) => {
  expect(isSignatureFullName(typed, { email: 'anna@acme.example', firstName, lastName })).toBe(isSame);
});
