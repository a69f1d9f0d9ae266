/*
 * Covers each outcome of `whoChanged` with one field, named after its case.
 */
import { expect, it } from 'vitest';
import { whoChanged } from './whoChanged';

it('tells who has changed each field since the record was loaded', () => {
  const loaded = { same: 1, own: ['a'], other: ['a'], each: 'a', alike: 'a', added: undefined };
  const here = { ...loaded, own: ['a', 'b'], each: 'b', alike: 'b' };
  // `alike` has the same new value on both sides, so it is missing from the result.
  const stored = { ...loaded, other: [], each: 'c', alike: 'b', added: 'c' };
  expect(whoChanged<object>(loaded, here, stored)).toEqual({
    own: 'here',
    other: 'elsewhere',
    each: 'both',
    added: 'elsewhere',
  });
});
