/*
 * Checks how a response from the service is turned into a reading state, a lock, a visible body
 * and the refused actions. Most situations are rows of one table, built by spreading small
 * response fragments together. The later tests vary the reader instead: the right to print, a
 * password sent with the request and the build of the server. Whether a message is the reader's
 * own depends on `pageOwner`, which is shared and therefore set and cleared around each test.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Html } from '#base/html/markup';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import { pageOwner } from '#service/session/pageOwner';
import { type Reading, readingOf } from './readingOf';

const me = 'ann@x.org';
const reader = { build: '7.0', mayPrintFyeo: false };
/**
 * Codes occur as strings and as numbers in the cases, since `readingOf` converts them before
 * comparing.
 */
const code = (errorCode: string | number) => ({ responseStatus: { errorCode, message: '' } });
const text = { body: '<p>Tick</p>' as Html };
const own = { sender: { email: me } };
const fyeo = { messageOptions: { fyeoType: 'UniquePassword' as const, allowReply: true, allowForward: true } };
const confidential = { messageOptions: { fyeoType: 'AccountPassword' as const, allowReply: true, allowForward: true } };
const frozen = { messageOptions: { fyeoType: 'Disabled' as const, allowReply: false, allowForward: false } };

/**
 * The recall action is refused only for a recalled message. For the other states the key is
 * missing.
 */
const all = (refusal: 'recalled' | 'locked' | 'expired' | 'shredded') => ({
  ...{ reply: refusal, forward: refusal, print: refusal },
  ...(refusal === 'recalled' && { recall: refusal }),
});
/**
 * Spread after `all('locked')`, this overrides forward and print, so a locked FYEO message reads:
 * reply "locked", forward and print "forYourEyesOnly".
 */
const forYourEyesOnly = { forward: 'forYourEyesOnly', print: 'forYourEyesOnly' } as const;

beforeEach(() => {
  pageOwner.emailAddress = me;
});
afterEach(() => {
  pageOwner.emailAddress = undefined;
});

/**
 * A row spreads its fragments from left to right, so a later one wins where keys repeat. The body
 * is expected only where this reader may see it: a recalled message keeps it for the sender and
 * loses it for others.
 */
const cases: Array<[name: string, told: MessageAnswer, expected: Reading]> = [
  ['readable', text, { state: 'readable', ...text, refusals: {} }],
  ['frozen', { ...frozen, ...text }, { state: 'readable', ...text, refusals: { reply: 'frozen', forward: 'frozen' } }],
  [
    'FYEO',
    { ...fyeo, ...code('37') },
    { state: 'locked', lock: 'fyeo', refusals: { ...all('locked'), ...forYourEyesOnly } },
  ],
  [
    'FYEO, wrong PIN',
    { ...fyeo, ...code(38) },
    { state: 'locked', lock: 'fyeo', refusals: { ...all('locked'), ...forYourEyesOnly } },
  ],
  ['FYEO, unlocked, without a text', fyeo, { state: 'readable', refusals: forYourEyesOnly }],
  [
    'confidential',
    { ...confidential, ...code('36') },
    { state: 'locked', lock: 'confidential', refusals: all('locked') },
  ],
  [
    'confidential, wrong',
    { ...confidential, ...code('38') },
    { state: 'locked', lock: 'confidential', refusals: all('locked') },
  ],
  ['confidential, unlocked, without a text', confidential, { state: 'readable', refusals: {} }],
  ['recalled', { status: 'Recalled', ...text, ...code('915') }, { state: 'recalled', refusals: all('recalled') }],
  ['recalled while it was open', { status: 'Recalled', ...text }, { state: 'recalled', refusals: all('recalled') }],
  [
    'recalled by me',
    { ...own, ...frozen, ...text, ...code('915') },
    { state: 'recalled', ...text, refusals: all('recalled') },
  ],
  [
    'recalled by me, protected',
    { ...own, ...fyeo, ...code('915') },
    { state: 'locked', lock: 'fyeo', refusals: { ...all('recalled'), recall: undefined } },
  ],
  [
    'recalled by me, unlocked, without a text',
    { ...own, ...fyeo, status: 'Recalled' },
    { state: 'recalled', refusals: all('recalled') },
  ],
  ['expired', { status: 'Expired', ...code('53') }, { state: 'expired', refusals: all('expired') }],
  ['expired, with its text', { status: 'Expired', ...text }, { state: 'expired', refusals: all('expired') }],
  ['expired for others', { ...own, status: 'Expired', ...text }, { state: 'readable', ...text, refusals: {} }],
  ['shredded', { ...own, status: 'Shredded', ...code('69') }, { state: 'shredded', refusals: all('shredded') }],
  ['withheld', { status: 'Active', ...text, ...code('79') }, { state: 'empty', refusals: {} }],
  ['no access', code('907'), { state: 'refused', refusals: {} }],
  ['no connection', code(0), { state: 'refused', refusals: {} }],
];

it.each(cases)('decides on a message: %s', (_, told, expected) => {
  // These defaults come before `told`, so a row can replace them. The sender is somebody else
  // unless the row contains `own`. `toEqual` treats a key set to undefined like a missing one,
  // which the row with `recall: undefined` relies on.
  const messageOptions = { fyeoType: 'Disabled' as const, allowReply: true, allowForward: true };
  expect(readingOf({ messageOptions, sender: { email: 'bo@x.org' }, ...told }, reader)).toEqual(expected);
});

it('prints FYEO messages where the portal allows it, once they are unlocked', () => {
  const print = (told: MessageAnswer) => readingOf(told, { ...reader, mayPrintFyeo: true }).refusals.print;
  // The permission lifts only the FYEO refusal. With code 37 the message is still locked, and that
  // reason takes its place.
  expect([print(fyeo), print({ ...fyeo, ...code('37') })]).toEqual([undefined, 'locked']);
});

it('ignores the lock that the options still name once the password was accepted', () => {
  // The code is in the options and there is no `responseStatus`. Without a password it counts as
  // 37 and locks the message; with one it is dropped, the code becomes 0 and the body is readable.
  const told = { messageOptions: { ...fyeo.messageOptions, errorCode: '37' }, ...text };
  const stateWith = (hasPassword: boolean) => readingOf(told, { ...reader, hasPassword }).state;
  expect([stateWith(false), stateWith(true)]).toEqual(['locked', 'readable']);
});

it('does not trust the state codes of older servers', () => {
  // Code 69 is checked against the build before the status is looked at, so even "Shredded" ends
  // as "refused" here.
  const told = { status: 'Shredded' as const, ...code('69') };
  expect(readingOf(told, { ...reader, build: '6.51.17003.1' }).state).toBe('refused');
});
