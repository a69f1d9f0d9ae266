import { expect, it } from 'vitest';
import type { ComposeOptions } from '#model/messages/ComposeOptions';
import { optionsOf } from './saveRequest';

const sheet: ComposeOptions = {
  allowReply: true,
  allowForward: true,
  fyeoType: 'disabled',
  allowTracking: false,
  shareTracking: false,
  expiryGroup: 'Always',
  expiryDate: null,
  basic: false,
};
const originalMessage = {
  messageOptions: { allowForward: false, fyeoType: 'UniquePassword' as const },
  expiryDate: '2099-01-01',
  expiryGroup: 'OnceOnly',
};
const stored = { allowForward: false, fyeoType: 'UniquePassword', expiryDate: '2099-01-01' };

it.each([
  ['an answer, whatever the sheet says', 'p', originalMessage, sheet, { ...stored, expiryGroup: 'OnceOnly' }],
  ['a reopened draft', undefined, originalMessage, sheet, { fyeoType: 'disabled', expiryDate: undefined }],
  ['a reopened draft without a sheet', undefined, originalMessage, undefined, { ...stored, expiryGroup: 'Always' }],
  ['a new message without a sheet', undefined, undefined, undefined, { fyeoType: 'disabled', shareTracking: true }],
])('chooses the options of %s', (_, parentGuid, originalMessage, fromSheet, expected) => {
  expect(optionsOf({ parentGuid, originalMessage }, fromSheet, true)).toMatchObject(expected);
});
