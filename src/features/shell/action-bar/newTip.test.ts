import { expect, test } from 'vitest';
import type { NewEntry } from './newMenu';
import { newTip } from './newTip';

const portal = {
  isHashValidationEnabled: false,
  isSecureLargeFilesEnabled: false,
  maxMessageFileSizeBytesDisplay: '100MB',
  maxMessageFileSizeLimitBytes: 5,
  maxMessageFileSizeLimitBytesDisplay: '2GB',
};

test.each<[NewEntry, isGuest: boolean, rights: Partial<typeof portal>, heading: string, text: RegExp]>([
  ['invitation', true, {}, 'User Group Restriction', /^Your user group is restricted/],
  ['invitation', false, {}, "Security is better<br>when it's shared", /^Invite the people/],
  ['audit', false, {}, 'Audit Document', /^Document audit is disabled/],
  ['audit', false, { isHashValidationEnabled: true }, 'Audit Document', /^Check whether/],
  ['file', false, {}, 'Share Files <u>up to 2GB </u> limited to 100MB', /^Send large/],
  ['file', false, { isSecureLargeFilesEnabled: true }, 'Share Files up to 100MB', /^Send large/],
])('tooltip for %s, guest: %s, with %o', (entry, isGuest, rights, heading, text) => {
  const tip = newTip(entry, isGuest, { ...portal, ...rights });
  expect(tip.heading).toBe(heading);
  expect(tip.text).toMatch(text);
});
