/*
 * Checks template filling with a fixed random source at either end of its range, then the cases in
 * which a text is replaced by a record or left as it is.
 */
import { expect, it } from 'vitest';
import { generate } from './generate';

const tables = {
  COLOUR: ['red', 'green', 'blue'],
  ADDRESS: ['me@COLOUR.example'],
  PERSON: () => ({ name: 'Ada' }),
  NONE: () => [],
};

// Each row holds a title, a template, and the results for the lowest and the highest draw.
it.each<[string, object, object, object]>([
  ['a range of numbers', { 'size|3-7': 0 }, { size: 3 }, { size: 7 }],
  ['true or false', { 'isRead|0-1': true }, { isRead: true }, { isRead: false }],
  [
    'a repeated record',
    { 'rows|1-2': [{ colour: '@COLOUR' }] },
    { rows: [{ colour: 'red' }] },
    { rows: [{ colour: 'blue' }, { colour: 'blue' }] },
  ],
  ['keywords in a text', { text: '@COLOUR, @COLOUR' }, { text: 'red, red' }, { text: 'blue, blue' }],
])('covers both ends of %s', (_, template, lowest, highest) => {
  expect(generate(template, tables, () => 0)).toEqual(lowest);
  // Just below 1 reaches the last choice: for 3-7, 3 + floor(0.999 * 5) = 7.
  expect(generate(template, tables, () => 0.999)).toEqual(highest);
});

it('inserts records and lists as values, and leaves drawn texts and unknown keywords alone', () => {
  const template = { sender: '@PERSON', files: '@NONE', to: '@ADDRESS', note: '@OTHER', total: 10 };
  // Real randomness does no harm here, as each table used has a single possible result.
  expect(generate(template, tables, Math.random)).toEqual({
    sender: { name: 'Ada' },
    files: [],
    to: 'me@COLOUR.example',
    note: '@OTHER',
    total: 10,
  });
});
