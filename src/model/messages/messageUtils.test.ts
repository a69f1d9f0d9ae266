import { afterEach, beforeEach, expect, it } from 'vitest';
import { pageOwner } from '#service/session/pageOwner';
import { messageUtils } from './messageUtils';

beforeEach(() => {
  pageOwner.emailAddress = 'ann@x.org';
});
afterEach(() => {
  pageOwner.emailAddress = undefined;
});

it('distinguishes the sender of an expired message from its recipients', () => {
  const own = { status: 'Expired' as const, sender: { email: 'Ann@x.org' } };
  const other = { status: 'Expired' as const, sender: { email: 'bo@x.org' } };
  expect([own, other].map(messageUtils.isMarkExpiredOwner)).toEqual([true, false]);
  expect([own, other].map(messageUtils.isMarkExpired)).toEqual([false, true]);
  expect(messageUtils.isMarkExpired()).toBe(false);
  pageOwner.emailAddress = undefined;
  expect(messageUtils.isMessageOwner({})).toBe(false);
});

it.each([
  ['UniquePassword', undefined, true],
  ['AccountPassword', undefined, false],
  ['AccountPassword', '36', true],
  ['AccountPassword', 37, true],
  ['AccountPassword', '38', false],
  ['UniquePassword', '38', true],
  [undefined, '38', true],
  ['UniquePassword', '915', false],
] as const)('detects an FYEO message: %s, error code %s', (fyeoType, errorCode, isFYEO) => {
  const responseStatus = errorCode === undefined ? undefined : { errorCode };
  expect(messageUtils.isFYEOMessage({ messageOptions: { fyeoType }, responseStatus })).toBe(isFYEO);
});

it('treats a protected message with a body as unlocked', () => {
  const fyeo = { messageOptions: { fyeoType: 'UniquePassword' as const } };
  const confidential = { messageOptions: { fyeoType: 'AccountPassword' as const } };
  expect(messageUtils.isUnlockedFYEOMessage(fyeo)).toBe(false);
  expect(messageUtils.isUnlockedFYEOMessage({ ...fyeo, body: 'a' })).toBe(true);
  expect(messageUtils.isUnlockedFYEOMessage({ ...confidential, body: 'a' })).toBe(false);
  expect(messageUtils.isUnlockedConfidentialMessage({ ...confidential, body: 'a' })).toBe(true);
});
