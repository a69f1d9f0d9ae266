import { expect, it } from 'vitest';
import { fakePortal } from '../testing/fakePortal';
import { isForwardAllowed, isReplyAllAllowed, isReplyAllowed, type MessageFacts } from './messageRules';

const all = { isReplyMessageEnabled: true, isReplyAllMessageEnabled: true, isForwardMessageEnabled: true };
const free = { allowReply: true, allowForward: true };

it.each<[string, MessageFacts, object, string, string]>([
  ['an active message', { status: 'Active', messageOptions: free }, all, 'm', 'reply all forward'],
  [
    'a portal without reply all',
    { messageOptions: free },
    { ...all, isReplyAllMessageEnabled: false },
    'm',
    'reply forward',
  ],
  ['a reply freeze', { messageOptions: { allowForward: true } }, all, 'm', 'forward'],
  ['a forward freeze', { messageOptions: { allowReply: true } }, all, 'm', 'reply all'],
  ['an FYEO message', { messageOptions: { ...free, fyeoType: 'UniquePassword' } }, all, 'm', 'reply all'],
  ['a confidential one', { messageOptions: { ...free, fyeoType: 'AccountPassword' } }, all, 'm', 'reply all forward'],
  ['a recalled one', { status: 'Recalled' }, all, 'm', ''],
  ['a shredded one', { status: 'Shredded' }, all, 'm', ''],
  ['an expired one', { type: 'expire' }, all, 'm', ''],
  ["unencrypted mail, whatever the portal's switches", { type: 'basic' }, {}, 'g', 'reply all forward'],
  ['a secure message in a mailbox', { type: 'secure-portal' }, {}, 'o', ''],
])('decides on replies and forwards of %s', (_, message, permissions, module, expected) => {
  fakePortal({ permissions, route: { module } });
  const allowed = [
    isReplyAllowed(message) && 'reply',
    isReplyAllAllowed(message) && 'all',
    isForwardAllowed(message) && 'forward',
  ];
  expect(allowed.filter(Boolean).join(' ')).toBe(expected);
});
