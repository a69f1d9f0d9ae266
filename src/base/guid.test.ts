import { expect, it } from 'vitest';
import { convertGuid, isSameGuid } from './guid';

const dashed = '5A0C6A52-7a5e-7c55-1a0e-0d4f3b1c0001';

it('adds dashes to a guid of any version, idempotently', () => {
  expect(convertGuid(dashed.replaceAll('-', ''))).toBe(dashed);
  expect(convertGuid(dashed)).toBe(dashed);
});

it('compares guids without dashes and case', () => {
  expect(isSameGuid(dashed, dashed.replaceAll('-', '').toUpperCase())).toBe(true);
  expect(isSameGuid(dashed, dashed.replace('1', '2'))).toBe(false);
  expect(isSameGuid(undefined, undefined)).toBe(false);
});
