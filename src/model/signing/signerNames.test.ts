import { expect, it } from 'vitest';
import { capitalsOf, isSignatureFullName } from './signerNames';

it.each([
  ['Anna Lee', 'Anna ', 'Lee', true],
  [' Anna  Lee ', 'Anna', 'Lee', true],
  ['Anna', 'Anna', '', true],
  ['anna@acme.example', ' ', '', true],
  ['', '', '', false],
  ['anna lee', 'Anna', 'Lee', false],
  ['AnnaLee', 'Anna', 'Lee', false],
  [`Sean "Jo" O'Neil`, 'Sean “Jo”', 'O’Neil', true],
  ['Sean O’Neil', 'Sean', "O'Neil", true],
  ['Sean O´Neil', 'Sean', 'O\u02bcNeil', true],
  ['Sean ONeil', 'Sean', 'O’Neil', false],
  ['Zo\u00eb Lee', 'Zoe\u0308', 'Lee', true],
  ['Zoe Lee', 'Zo\u00eb', 'Lee', false],
  ['Anne-Marie Lee', 'Anne\u2011Marie', '\u200eLee\u200f', true],
  ['Anne Marie Lee', 'Anne\u00a0Marie', 'Lee', true],
])('compares "%s" with the names "%s" and "%s"', (typed, firstName, lastName, isSame) => {
  expect(isSignatureFullName(typed, { email: 'anna@acme.example', firstName, lastName })).toBe(isSame);
});

it.each([
  ['Zoë Anne-Marie Lee', 'words'],
  ['Élodie de Villiers', 'none'],
  ['anna@acme.example', 'none'],
])('lets a phone write "%s" with capital letters in: %s', (name, capitals) => {
  expect(capitalsOf(name)).toBe(capitals);
});
