import { expect, it } from 'vitest';
import { parseJson } from './parseJson';

it.each([
  ['"Offer \u202efdp.exe"', 'Offer fdp.exe'],
  [String.raw`{ "files": ["a\u202Db", "c\u202ed"] }`, { files: ['ab', 'cd'] }],
  // an escaped backslash, and marks that right-to-left names need
  [String.raw`"\\u202e"`, String.raw`\u202e`],
  ['"\u200f\u202bשלום\u202c \u2067סוף\u2069"', '\u200f\u202bשלום\u202c \u2067סוף\u2069'],
])('parses %j without the characters that reverse a text', (text, value) => {
  expect(parseJson(text)).toEqual(value);
});
