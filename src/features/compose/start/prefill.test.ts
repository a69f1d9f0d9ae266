import { beforeEach, expect, it } from 'vitest';
import type { ComposeAction } from '#model/messages/ComposeOptions';
import { fakeFile, fakePortal } from '#model/testing/fakePortal';
import { pageOwner } from '#service/session/pageOwner';
import { addressesOf } from '../draft/Draft';
import { mergeFiles } from './draftFiles';
import { answerRecipients, recipientsFrom, replaceSubject, signatureFor } from './prefill';

beforeEach(() => {
  fakePortal();
  pageOwner.emailAddress = 'me';
});

it.each([
  ['RE: FW: Budget', 'RE', 'RE: Budget'],
  ['FW: RE: Budget', 'RE', 'RE: RE: Budget'],
  ['Re: Budget', 'RE', 'RE: Re: Budget'],
  ['RE: Budget', 'FW', 'FW: Budget'],
  [undefined, 'FW', 'FW: '],
] as const)('answers the subject "%s" with %s', (subject, prefix, expected) => {
  expect(replaceSubject(subject, prefix)).toBe(expected);
});

// "from > to / cc / bcc"; the user is "me"
it.each<[ComposeAction, string, string, string?]>([
  ['reply', 'ann > me bob / cy /', 'ann /  / '],
  ['reply', 'me > me bob cy / /', 'bob /  / '],
  ['reply', 'me > me / bob /', ' /  / '],
  ['reply', 'ann > me / /', 'desk /  / ', 'desk'],
  ['replyAll', 'ann > me bob / cy me / dan', 'ann bob / cy / dan'],
  ['replyAll', 'ann > bob ann me / /', 'bob ann /  / '],
  ['replyAll', 'ann > me bob / ann cy /', 'bob ann / cy / '],
  ['replyAll', 'me > bob / me cy /', 'bob / cy / '],
  ['forward', 'ann > me / bob /', ' /  / '],
])('addresses a %s of "%s"', (action, header, expected, replyTo) => {
  const [[sender] = [], to, cc, bcc] = header
    .split(/[>/]/)
    .map((list) => (list.match(/\w+/g) ?? []).map((email) => ({ email })));
  const recipients = answerRecipients(action, { sender, to, cc, bcc, replyTo });
  const lists = Object.values(recipients).map((list) => addressesOf(list).join(' '));
  expect(lists.join(' / ')).toBe(expected);
});

it('shows the true address of a recipient whose name is another', () => {
  const [recipient] = recipientsFrom([{ email: 'eve@x.example', name: 'wanda@acme.example' }]);
  expect(recipient!.text).toBe('eve@x.example (wanda@acme.example)');
});

it.each<[ComposeAction, string, boolean, string]>([
  ['new', '<p>Ann</p>', false, '<p></p><p></p><p>Ann</p>'],
  ['new', '<p></p>', true, ''],
  ['reply', '<p>Ann</p>', false, ''],
  ['forward', '<p>Ann</p>', true, '<p></p><p></p><p>Ann</p>'],
])('begins a %s with the signature %s, on answers: %s', (action, signatureHtml, onAnswers, expected) => {
  expect(signatureFor(action, { signatureHtml, includeSignatureOnReplyForward: onAnswers })).toBe(expected);
});

it('ticks only those of the parent’s files that the draft carries', () => {
  const files = (...guids: string[]) => guids.map((guid) => fakeFile({ guid }));
  const merged = mergeFiles(files('own', 'a-a'), files('AA', 'left'));
  expect(merged.map(({ guid, isSelected, isReply }) => [guid, isSelected, isReply])).toEqual([
    ['own', true, undefined],
    ['a-a', true, true],
    ['left', false, true],
  ]);
});
