/*
 * Checks how a tracking event and the record of its attachment combine into a card: its date,
 * counts, whether it can be signed, and the name and word shown. Each case goes through `cardOf`,
 * which fills in a plausible event and file so that a row states only what matters to it.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { fakePortal } from '#model/testing/fakePortal';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { TrackingRecord } from '#service/ServiceTracking';
import { pageOwner } from '#service/session/pageOwner';
import { eventWord } from './cardTexts';
import { formatSingleItemTracking } from './GlowhallCard';

beforeEach(() => {
  fakePortal();
  // Makes ann the user, so events by bob count as someone else's.
  pageOwner.emailAddress = 'ann@x.example';
});

afterEach(() => {
  // The owner is shared module state and would otherwise leak into later tests.
  pageOwner.emailAddress = undefined;
});

const asked = '2026-03-01T10:00:00Z';
const signed = '2026-03-05T10:00:00Z';

/**
 * `more` is spread last and overrides the defaults. The casts allow records with only the fields
 * that the card reads.
 */
function cardOf(trackingType: string, more: Partial<AttachmentRecord>, actorUserEmail = 'bob@x.example') {
  const event = {
    trackingType,
    date: asked,
    actorUserEmail,
    actorUserName: 'Bob',
    attachmentGuid: 'a',
  };
  const file = { guid: 'a', fileName: 'Lease.pdf', type: 'ESignature', status: 'Completed', ...more };
  return formatSingleItemTracking(event as TrackingRecord, { file: file as AttachmentRecord });
}

// Both files are signed, but only the first event is a request, so only it takes the date of the
// signature.
it.each([
  ['AttachmentEsignSent', signed],
  ['AttachmentEsigned', asked],
])("dates only the request for it by one's own signature: %s", (trackingType, date) => {
  expect(cardOf(trackingType, { dateSigned: signed }).date).toBe(date);
});

// The document is measured by the 2 required signatures and not by its 3 recipients; for the file,
// `totalSeen` wins over a preview count of 0.
it.each([
  ['those who have signed, of those who sign', 'ESignature', { totalEsigned: 2, totalESignaturesRequired: 2 }, [2, 2]],
  ['those who have downloaded a file without a preview', 'Normal', { totalPreviewed: 0, totalSeen: 1 }, [1, 3]],
])('counts %s', (_, type, figures, [count, total]) => {
  const trackingSummary = { totalRecipients: 3, ...figures };
  expect(cardOf('AttachmentDownloaded', { type, trackingSummary }).trackingSummary).toEqual({ count, total });
});

// Deadlines are compared with the real clock, hence one in the far future.
it.each<[Partial<AttachmentRecord>, boolean]>([
  [{}, true],
  [{ eSignatureDeadline: '2999-01-01T00:00:00Z' }, true],
  [{ eSignatureDeadline: '2026-03-02T00:00:00Z' }, false],
  [{ status: 'Recalled' }, false],
  [{ status: 'Expired' }, false],
  [{ hasAccess: false }, false],
])('offers to sign what can still be signed: %o', (more, isEsignable) => {
  expect(cardOf('AttachmentEsignSent', more).isEsignable).toBe(isEsignable);
});

// 'ann' comes from the user's own address, as the event names Bob. In the last row the user sent
// the request, so the signature does not count as an answer to it.
it.each<[string, string, Partial<AttachmentRecord>, string?]>([
  ['Bob', 'Approval required', {}],
  ['ann', 'Signed', { dateSigned: signed }],
  ['ann', 'Declined', { eSignatureDeclined: true }],
  ['Bob', 'Approval required', { dateSigned: signed }, 'ann@x.example'],
])('names %s beside "%s" for a request for signatures: %o %s', (name, word, more, sender) => {
  const card = cardOf('AttachmentEsignSent', more, sender);
  expect([card.contactName, eventWord(card)]).toEqual([name, word]);
});
