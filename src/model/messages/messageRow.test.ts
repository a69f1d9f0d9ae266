import { beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import type { MessageListItem } from '#service/messages/MessageRecord';
import { pageOwner } from '#service/session/pageOwner';
import { Data } from '#service/user/userSettings';
import { messageRow } from './messageRow';

const petra = { email: 'petra@acme.example', firstName: 'Petra', lastName: 'Probe' };
const nameless = { email: 'front.desk@acme.example' };
const options = {
  fyeoType: 'Disabled' as const,
  allowReply: true,
  allowForward: true,
  allowTracking: true,
  shareTracking: true,
};
const message: MessageListItem = {
  guid: '5A0C6A52-7A5E-4C55-9A0E-0D4F3B1C0001',
  subject: 'Clocks',
  date: '2026-03-05T08:00:00Z',
  status: 'Active',
  sender: nameless,
  to: [],
  cc: [],
  bcc: [],
  attachments: [],
  retrieved: false,
  messageOptions: options,
};
const past = '2026-03-05T13:59:59Z';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-03-05T14:00:00Z') });
  App.portalPermissionsManager = { isMessageTrackingEnabled: true } as PortalPermissionsManager;
  pageOwner.emailAddress = petra.email;
  return () => {
    vi.useRealTimers();
    pageOwner.emailAddress = undefined;
    Data.settings = undefined;
  };
});

it.each<[string, Partial<MessageListItem>, string | undefined]>([
  ['nothing special', {}, undefined],
  [
    'recalled, and for the reader alone',
    { status: 'Recalled', messageOptions: { fyeoType: 'UniquePassword' } },
    'recalled',
  ],
  ['in the archive, which knows no options', { status: 'Archive', messageOptions: undefined }, 'archive'],
  ['confidential, and past its end', { retentionDate: past, messageOptions: { fyeoType: 'AccountPassword' } }, 'fyeo'],
  ['no forwarding', { messageOptions: { ...options, allowForward: false } }, 'frozen'],
  ['expired, no replies', { status: 'Expired', messageOptions: { ...options, allowReply: false } }, 'expire'],
  ['expired, and past its end', { status: 'Expired', retentionDate: past }, 'shredded'],
  ['before its end', { retentionDate: '2026-03-05T14:00:01Z' }, undefined],
])('picks the highest-priority state: %s', (_, changes, type) => {
  expect(messageRow({ ...message, ...changes } as MessageListItem, false).type).toBe(type);
});

it.each<[string, Partial<MessageListItem>, boolean, string]>([
  ['its sender', { sender: petra, to: [nameless] }, false, 'Petra Probe'],
  ['a sender without a name', {}, false, 'front.desk'],
  ['everybody it is for', { to: [petra, nameless], cc: [petra] }, true, 'Petra Probe, front.desk'],
  ['a hidden recipient', { bcc: [{ ...petra, lastName: '' }] }, true, 'Petra'],
])('names %s', (_, changes, showsRecipients, name) => {
  expect(messageRow({ ...message, ...changes }, showsRecipients).displayName).toBe(name);
});

const trackingSummary = { totalRecipients: 9, totalRetrieved: 1, totalReplied: 1, totalForwarded: 0 };
const all = { recipients: 2, retrieved: 1, replied: 1, forwarded: 0 };

it.each<[string, MessageListItem['messageOptions'], string, string, object | undefined]>([
  ['everybody, when it is shared', options, nameless.email, 'Professional', all],
  ['its sender', { ...options, shareTracking: false }, petra.email, 'Professional', all],
  [
    'nobody else, when it is not shared',
    { ...options, shareTracking: false },
    nameless.email,
    'Professional',
    undefined,
  ],
  ['nobody, when it is off', { ...options, allowTracking: false }, petra.email, 'Professional', undefined],
  ['guests, of reading alone', options, nameless.email, 'Guest', { recipients: 2, retrieved: 1 }],
])('decides what tracking to show to %s', (_, messageOptions, email, type, tracking) => {
  Data.settings = { userGroup: { type } };
  const record = { ...message, messageOptions, trackingSummary, sender: { email }, to: [petra, nameless], cc: [petra] };
  expect(messageRow(record, false).tracking).toEqual(tracking);
});
