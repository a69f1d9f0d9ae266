import { expect, it } from 'vitest';
import { parseJson } from './parseJson';

it.each([
  ['"Offer \u202efdp.exe"', 'Offer fdp.exe'],
  [String.raw`{ "files": ["a\u202Db", "c\u202ed"] }`, { files: ['ab', 'cd'] }],
  [String.raw`"\\u202e"`, String.raw`\u202e`],
  // a right-to-left name needs its marks, and a text its embeddings and isolates as well
  ['{ "fileName": "\u200f\u202b\u202aשלום.pdf" }', { fileName: '\u200fשלום.pdf' }],
  [String.raw`{ "name": "\u2067\u2066\u2068a\u2069" }`, { name: 'a' }],
  ['{ "fileName": "a.pdf\u2069\u202c" }', { fileName: 'a.pdf' }],
  ['{ "body": "\u200f\u202bשלום\u202c \u2067סוף\u2069" }', { body: '\u200f\u202bשלום\u202c \u2067סוף\u2069' }],
])('parses %j without the characters that reverse a text', (text, value) => {
  expect(parseJson(text)).toEqual(value);
});
