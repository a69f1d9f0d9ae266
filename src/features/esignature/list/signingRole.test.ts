/*
 * Checks `signingRole` against a table of sign lists, each with the fields in which the expected
 * role differs from an empty one.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { SignatureRecord } from '#service/attachments/AttachmentRecord';
import { pageOwner } from '#service/session/pageOwner';
import { signingRole } from './signingRole';

const [own, other] = [{ user: { email: 'me@a.example' } }, { user: { email: 'you@a.example' } }];
const decline = { ...other, declinedDate: 'Tuesday', declineReason: 'Too dear' };
/**
 * The actor is the user of the declining record, not the record itself.
 */
const declined = { declined: 'Tuesday', declineReason: 'Too dear', actor: other.user };

beforeEach(() => {
  // The capital differs from the address in `own` on purpose: the match has to ignore case.
  pageOwner.emailAddress = 'Me@a.example';
});
afterEach(() => {
  pageOwner.emailAddress = undefined;
});

it.each([
  ['a signer', [other, own], { esign: true }],
  ['the signer of a record without a user', [{}], { esign: true }],
  ['a viewer', [{ ...other, signedDate: 'Monday' }], { esign: true, viewer: true }],
  ['one who signed before somebody declined', [{ ...own, signedDate: 'Monday' }, decline], { signed: 'Monday' }],
  ['a signer after a decline', [own, decline], declined],
  ['a viewer after a decline', [decline], declined],
])('knows %s', (_, signlist, role) => {
  // Spelling out the defaults makes a case fail when a field is set that its role does not name.
  const none = { signed: false, esign: false, viewer: false, declined: false, declineReason: '', actor: false };
  expect(signingRole(signlist as SignatureRecord[])).toEqual({ ...none, ...role, signlist });
});
