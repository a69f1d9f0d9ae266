import { beforeEach, expect, it, vi } from 'vitest';
import type { RouteRecord } from '#app/routing/route';
import type { MessageStatus } from '#service/messages/MessageRecord';
import { fakePortal } from '../testing/fakePortal';
import { type SigningNote, type SigningState, signingNote, signingState } from './signingState';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 14) });
  fakePortal({ permissions: { isPreSendPreviewEnabled: true, isESignatureDesignEnabled: true } });
  return () => vi.useRealTimers();
});

const inDays = (days: number) => new Date(2026, 2, 5 + days, 14).toISOString();
const reading = { module: 'm', folder: 'am', action: 'v' };
const composing = { ...reading, action: 'c' };
const passed: SigningNote = { text: 'Signature deadline has passed.', deadline: 'passed' };
const draft = { isViewer: true, designViewEnabled: true };

it.each<[string, object, RouteRecord, SigningState, SigningNote?]>([
  ['to sign', { eSignatureRequired: true }, reading, {}, { text: 'You are a required signatory.' }],
  [
    'to sign by a deadline',
    { eSignatureRequired: true, eSignatureDeadline: inDays(2) },
    reading,
    {},
    { text: 'Please sign by Mar 07 (in 2 days)' },
  ],
  ['whose deadline is now', { eSignatureRequired: true, eSignatureDeadline: inDays(0) }, reading, {}, passed],
  ['signed today', { dateSigned: inDays(0) }, reading, { isEsigned: true }, { text: 'You signed at 2:00PM' }],
  [
    'signed earlier',
    { dateSigned: inDays(-30) },
    reading,
    { isEsigned: true },
    { text: 'You signed on Feb 03, 2:00PM' },
  ],
  ['declined', { eSignatureDeclined: true }, reading, { isDeclined: true }, { text: 'Signature was declined.' }],
  ['for others to sign', { eSignatureDeadline: inDays(2) }, reading, { isViewer: true }],
  [
    'in a draft with a deadline',
    { eSignatureDeadline: inDays(2) },
    composing,
    draft,
    { deadline: 'set', text: 'Deadline: Mar 07 (in 2 days)' },
  ],
  ['in a draft past its deadline', { eSignatureDeadline: inDays(-1) }, composing, draft, passed],
  ['of the parent of a reply', { eSignatureDeadline: inDays(2), isReply: true }, { ...reading, action: 'r' }, draft],
  ['forwarded from Sent', {}, { module: 'm', folder: 's', action: 'f' }, { ...draft, designViewEnabled: false }],
])('describes a document %s', (_, document, route, expected, note) => {
  const state = signingState(document, 'Active', route)!;
  expect([state, signingNote(document, state)]).toEqual([expected, note]);
});

it.each<[MessageStatus | undefined, RouteRecord | null, boolean]>([
  ['Recalled', reading, false],
  ['Expired', reading, false],
  [undefined, reading, false],
  [undefined, null, false],
  ['Recalled', composing, true],
  [undefined, { module: 'm', folder: 'd' }, true],
  [undefined, { module: 'c' }, true],
])('with the message status %s on the route %o, has a state: %s', (status, route, expected) => {
  expect(signingState({ eSignatureRequired: true }, status, route) !== undefined).toBe(expected);
});
