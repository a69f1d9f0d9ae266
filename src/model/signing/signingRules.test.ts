import { afterEach, beforeEach, expect, it } from 'vitest';
import type { SignaturePlaceholder, SignatureRecord } from '#service/attachments/AttachmentRecord';
import { pageOwner } from '#service/session/pageOwner';
import { ownBoxes, waitingFor } from './signingRules';

const signer = (email: string, order: number, more: Partial<SignatureRecord> = {}) => ({
  user: { email },
  order,
  ...more,
});
beforeEach(() => {
  pageOwner.emailAddress = 'Me';
});
afterEach(() => {
  pageOwner.emailAddress = undefined;
});

const signed = { signedDate: '2026-03-05' };
const declined = { declinedDate: '2026-03-05' };

it("lists the user's boxes in reading order, until the user has signed or declined", () => {
  const box = (id: string, page: number, xPosition: number, yPosition: number): SignaturePlaceholder => ({
    id,
    type: 'Signature',
    page,
    xPosition,
    yPosition,
  });
  const placeholders = [
    box('last', 2, 0, 700),
    box('low', 1, 0, 10),
    box('right', 1, 300, 500),
    box('left', 1, 0, 500),
  ];
  const other = signer('other', 1, { placeholders: [box('foreign', 1, 0, 0)] });
  const ids = (more = {}) => ownBoxes([other, signer('me', 1, { placeholders, ...more })]).map(({ id }) => id);
  expect(ids()).toEqual(['left', 'right', 'low', 'last']);
  expect([ids(signed), ids(declined)]).toEqual([[], []]);
  expect(ids({ user: undefined })).toEqual(['left', 'right', 'low', 'last']);
});

it.each<[string, SignatureRecord[], number]>([
  ['the same level', [signer('a', 1), signer('me', 1)], 0],
  ['only the level whose turn it is', [signer('a', 1), signer('b', 1), signer('c', 2), signer('me', 3)], 2],
  ['a level that has signed', [signer('a', 1, signed), signer('me', 2)], 0],
  ['a signer who declined', [signer('a', 1, declined), signer('me', 2)], 1],
  ['a signer without an order', [signer('a', 0), signer('me', 1)], 0],
  ['a user without an order', [signer('a', 1), signer('me', 0)], 0],
  ['a user who is no signer', [signer('a', 1)], 0],
])('counts whom to wait for: %s', (_, signatures, expected) => {
  expect(waitingFor(signatures)).toBe(expected);
});
