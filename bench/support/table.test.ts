import { expect, it } from 'vitest';
import { formatTable, isFailure } from './table.ts';

it.each([
  [{ value: 16, limit: 16 }, 'ok', false],
  [{ value: 1, limit: 0 }, 'MISSED', true],
  [{ value: Number.NaN, limit: 16 }, 'MISSED', true],
  [{ value: 30, baseline: 10, ratioLimit: 3 }, 'ok', false],
  [{ value: 31, baseline: 10, ratioLimit: 3, limit: 100 }, 'MISSED', true],
  [{ value: 1, ratioLimit: 3 }, 'MISSED', true],
  [{ value: 17, limit: 16, knownMiss: 'layout' }, 'MISSED (known: layout)', false],
])('marks %o as %s', (figures, verdict, fails) => {
  const row = { name: 'Figure', ...figures };
  expect(formatTable([row]).split('   ').at(-1)).toBe(verdict);
  expect(isFailure(row)).toBe(fails);
});
