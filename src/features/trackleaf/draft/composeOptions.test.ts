/*
 * Plays clicks on the option switches against a portal that offers them all. Each click's result
 * is the input of the next `toggle`, so the rows check how switches pull one another along. The
 * refusal rows then change one right of the author at a time, and the last test clicks an option
 * that was stored while it was still offered.
 */
import { expect, it } from 'vitest';
import type { PortalPermissions } from '#app/permissions/permissions';
import { type Author, isSwitchOn, type SwitchName, startOptions, toggle } from './composeOptions';

const portal = {
  isSecureEmailEnabled: true,
  isFyeoEnabled: true,
  isConfidentialEnabled: true,
  isMessageTrackingEnabled: true,
  isMessageExpiryEnabled: true,
  defaultMessageExpiry: 30,
} as PortalPermissions;
const member: Author = { isGuest: false, isCampaign: false, permissions: portal };
const without = (flag: keyof PortalPermissions): Author => ({ ...member, permissions: { ...portal, [flag]: false } });
/**
 * With this portal `startOptions` would otherwise fall back to tracked, and both tracking switches
 * would be on before the first click.
 */
const untracked = { allowTracking: false, shareTracking: false };
/**
 * The filter below keeps this order, so the expected lists must follow it: 'forwardFreeze' comes
 * before 'fyeo'.
 */
const names: SwitchName[] = [
  'replyFreeze',
  'forwardFreeze',
  'confidential',
  'fyeo',
  'messageExpiry',
  'tracking',
  'sharedTracking',
];

// 'confidential' after 'fyeo' lifts the freeze that FYEO brought, while a freeze that was clicked
// by itself stays.
it.each<[clicks: SwitchName[], on: SwitchName[]]>([
  [['fyeo'], ['forwardFreeze', 'fyeo']],
  [['fyeo', 'fyeo'], []],
  [['fyeo', 'forwardFreeze'], []],
  [['fyeo', 'confidential'], ['confidential']],
  [
    ['replyFreeze', 'confidential', 'fyeo'],
    ['replyFreeze', 'forwardFreeze', 'fyeo'],
  ],
  [
    ['forwardFreeze', 'confidential'],
    ['forwardFreeze', 'confidential'],
  ],
  [['tracking'], ['tracking', 'sharedTracking']],
  [['tracking', 'sharedTracking'], ['tracking']],
  [['tracking', 'tracking'], []],
  [['messageExpiry'], ['messageExpiry']],
  [['messageExpiry', 'messageExpiry'], []],
])('clicks on %j leave %j on', (clicks, on) => {
  let options = startOptions(portal, untracked);
  for (const name of clicks) ({ options } = toggle(options, name, member));
  expect(names.filter((name) => isSwitchOn(options, name))).toEqual(on);
});

it.each<[SwitchName, string, Author]>([
  ['replyFreeze', 'guest', { ...member, isGuest: true }],
  ['replyFreeze', 'notOffered', without('isSecureEmailEnabled')],
  ['fyeo', 'notOffered', { ...member, isCampaign: true }],
  ['confidential', 'notOffered', without('isConfidentialEnabled')],
  ['messageExpiry', 'notOffered', without('isMessageExpiryEnabled')],
  ['tracking', 'notOffered', without('isMessageTrackingEnabled')],
  ['sharedTracking', 'needsTracking', member],
])('refuses %s (%s) and changes nothing', (name, refusal, author) => {
  const options = startOptions(portal, untracked);
  expect(toggle(options, name, author)).toEqual({ options, refusal });
});

// `allowForward` stays false, because the freeze is lifted along with FYEO only where FYEO is
// offered.
it('turns off a stored option that the portal no longer offers when it is clicked', () => {
  const stored = startOptions(portal, { fyeoType: 'UniquePassword', allowForward: false });
  expect(toggle(stored, 'fyeo', without('isFyeoEnabled')).options).toEqual({ ...stored, fyeoType: 'disabled' });
});
