/*
 * Checks that a text is cut into addresses in their order, and that pieces which are no address
 * drop out.
 */
import { expect, it } from 'vitest';
import { parseRecipients } from './parseRecipients';

const [a, b] = ['a@x.example', 'b@x.example'];

// A comma does not cut a piece: the row with a and b stays whole and fails as an address, so only
// the last b remains.
it.each([
  ['every kind of separator, with duplicates', `${a}\r\n${b}\n${a}\r${b};${a}\n`, [a, b, a, b, a]],
  ['quotes and blanks around addresses', ` "${a}"\t\n'${b}'\n\`${a}\``, [a, b, a]],
  ['an apostrophe inside an address', `"o'hara@x.example"`, ["o'hara@x.example"]],
  [
    'signs of a word processor',
    'anna\u2011maria@x.example\no\u2019hara@x.example',
    ['anna-maria@x.example', "o'hara@x.example"],
  ],
  ['a heading and rows with further columns', `Email\n${a}, ${b}\nAnn,${a}\n${b}`, [b]],
  ['a binary file', '\u0000\u0001PK\ufffd', []],
  ['an empty file', '', []],
])('reads %s', (_, text, addresses) => {
  expect(parseRecipients(text)).toEqual(addresses);
});
