/*
 * Checks how `itemRefactor` turns a service record into a row's classes, note and signature count,
 * and how `findNextUnsigned` walks through such rows. Rows are built from a common record that one
 * of two required people has signed, and each case changes only the fields it is about. The clock
 * is fixed because the notes depend on today's date.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { convertGuid } from '#base/guid';
import { fakeFile, fakePortal } from '#model/testing/fakePortal';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { findNextUnsigned, itemRefactor } from './esignatureRow';

/**
 * Gives 3:05 PM local time on a day in March, since months count from zero.
 */
const march = (day: number) => new Date(2026, 2, day, 15, 5).toISOString();
const summary = (totalEsigned: number, totalESignaturesRequired = 2) => ({ totalEsigned, totalESignaturesRequired });
const row = (fields: Partial<AttachmentRecord>) =>
  itemRefactor(fakeFile({ type: 'ESignature', hasAccess: true, trackingSummary: summary(1), ...fields }));

beforeEach(() => {
  // With today at 20 March, a signature of that day shows only its time and one of 2 March shows
  // its date as well. The deadline on the 25th is less than five full days away, yet the note says
  // 5.
  vi.setSystemTime(new Date(2026, 2, 20, 18));
  fakePortal({ route: { module: 'd', folder: 'a' }, permissions: { isMessageTrackingEnabled: true } });
});
afterEach(() => vi.useRealTimers());

const toSign = { eSignatureRequired: true };
const passed = { eSignatureDeadline: march(2) };

// The cases fix which state wins. A signature outranks a passed deadline, and so does completion
// with 2 of 2 signed. Without a tracking summary a passed deadline isn't marked at all. Without
// access neither the note nor the `esignable` class remains.
it.each<[Partial<AttachmentRecord>, string, string | undefined]>([
  [toSign, 'esignable', 'You are a required signatory.'],
  [{ ...toSign, eSignatureDeadline: march(25) }, 'esignable', 'Please sign by Mar 25 (in 5 days)'],
  [{ ...toSign, ...passed }, 'deadline-passed esignable', 'Signature deadline has passed.'],
  [{ ...toSign, ...passed, trackingSummary: undefined }, 'esignable', 'You are a required signatory.'],
  [{ dateSigned: march(20), ...passed }, 'esigned esignable', 'You signed at 3:05PM'],
  [{ dateSigned: march(2) }, 'esigned esignable', 'You signed on Mar 02, 3:05PM'],
  [{ eSignatureDeclined: true }, 'declined esignable', 'Signature was declined.'],
  [{}, 'viewer esignable', undefined],
  [passed, 'viewer deadline-passed esignable', 'Signature deadline has passed.'],
  [{ ...passed, trackingSummary: summary(2) }, 'viewer esign-completed esignable', undefined],
  [{ ...toSign, hasAccess: false }, 'deleted', undefined],
  [{ ...toSign, status: 'Expired', hasAccess: false }, 'expired', undefined],
])('marks %o as "%s"', (fields, tileClass, eSignNote) => {
  expect(row(fields).meta).toMatchObject({ tileClass, eSignNote });
});

// One of two signatures gives 50 percent. With none required, the percentage has to be 0 rather
// than the result of a division by zero, and there is no caption. A missing summary reads as
// disabled only while the user has access.
it.each<[Partial<AttachmentRecord>, string | undefined, number | undefined]>([
  [{}, '1 of 2', 50],
  [{ trackingSummary: summary(0, 0) }, undefined, 0],
  [{ trackingSummary: undefined }, 'Disabled', undefined],
  [{ trackingSummary: undefined, hasAccess: false }, undefined, undefined],
])('counts the signatures of %o', (fields, trackingSummaryCaption, trackingSummaryPercentage) => {
  expect(row(fields).meta).toMatchObject({ trackingSummaryCaption, trackingSummaryPercentage });
});

it('shows a guest no count', () => {
  // Replaces the portal set up before each test, so this row is built for a guest.
  fakePortal({ isGuest: true });
  expect(row({}).meta.trackingSummaryCaption).toBeUndefined();
});

it('finds the next document that can still be signed', () => {
  // Repeats a digit to the length of a guid, so the row at index 5 has a guid made of fives.
  const guid = (digit: number) => `${digit}`.repeat(32);
  const rows = [
    toSign,
    toSign,
    { dateSigned: march(2) },
    { ...toSign, ...passed },
    { ...toSign, status: 'Uploading' as const },
    toSign,
  ].map((fields, index) => row({ ...fields, guid: guid(index) }));
  const list = [
    ...rows.slice(0, 2),
    { guid: 'older', displayName: 'Older', isHeading: true as const },
    ...rows.slice(2),
  ];
  // After row 1 come a heading, a signed document, one past its deadline and one still uploading,
  // all of which are skipped, so row 5 is next. The guid is passed in its converted form and must
  // still match, while the answer has the form held by the row.
  expect(findNextUnsigned(list, convertGuid(guid(1)))).toBe(guid(5));
  // The search doesn't start again at the top: after the last row the answer is false, although
  // rows 0 and 1 are still unsigned. A guid that isn't in the list gives false too.
  expect(findNextUnsigned(list, guid(5))).toBe(false);
  expect(findNextUnsigned(list, guid(9))).toBe(false);
});
