import { beforeEach, expect, it, vi } from 'vitest';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageStatus } from '#service/messages/MessageRecord';
import { signNote } from './signNote';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 14) });
  return () => vi.useRealTimers();
});

const inDays = (days: number) => new Date(2026, 2, 5 + days, 14).toISOString();
const document = (days?: number, more: Partial<AttachmentRecord> = {}) => ({
  eSignatureRequired: true,
  ...(days !== undefined && { eSignatureDeadline: inDays(days) }),
  ...more,
});
const note = 'You are a required signatory.';

it.each<[string, object[], string | undefined, MessageStatus?]>([
  ['a document without a deadline', [document()], note],
  ['the earliest deadline', [document(7), document(2)], `${note} Sign by Mar 07 (in 2 days)`],
  [
    'what is left',
    [document(-1), document(2, { dateSigned: inDays(-1) }), document(7)],
    `${note} Sign by Mar 12 (in 7 days)`,
  ],
  ['nothing after the last deadline', [document(0), document(-1)], undefined],
  ['nothing to those who need not sign', [document(2, { eSignatureRequired: false })], undefined],
  ['nothing of a recalled message', [document(2)], undefined, 'Recalled'],
])('returns the note for %s', (_, attachments, expected, status = 'Active') => {
  expect(signNote({ status, attachments: attachments as AttachmentRecord[] })).toBe(expected);
});
