import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { App, provide } from '#app/App';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import type { Html } from '#base/html/markup';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import type { MessageAnswer, MessageListItem } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { pageOwner } from '#service/session/pageOwner';
import { failure } from '#service/transport/answer';
import { OpenMessage } from './OpenMessage';

const bare = '0123456789abcdef0123456789abcdef';
const guid = '01234567-89ab-cdef-0123-456789abcdef';

/** The requests in flight, the newest last. */
const asked: Array<{ password: string | undefined; answer(answer: MessageAnswer): void }> = [];
const threads: Array<(answer: never) => void> = [];
const told: unknown[] = [];
const page = {
  onChange() {},
  onLoaded: () => told.push('told'),
  onThread: () => told.push('thread'),
  onLocked: () => told.push('locked'),
  onFailure: ({ errorCode }: { errorCode: string | number }) => told.push(`failed ${errorCode}`),
};
let message: OpenMessage;
const checkSessionExpiredAPI = vi.fn();

beforeEach(() => {
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(({ password }, callback) => {
    asked.push({ password, answer: (answer) => callback?.(answer as never, {}) });
    return new AbortController();
  });
  vi.spyOn(ServiceMessage, 'getConversation').mockImplementation((_, callback) => {
    threads.push(callback as never);
    return undefined;
  });
  pageOwner.emailAddress = 'ann@x.org';
  provide({ checkSessionExpiredAPI });
  addSlices({ currentList: currentListSlice });
  App.portalPermissionsManager = {} as never;
  message = new OpenMessage(bare, page);
  message.read();
});

afterEach(() => {
  message.close();
  currentListActions.resetList();
  vi.restoreAllMocks();
  checkSessionExpiredAPI.mockClear();
  vent.destroy(told);
  for (const list of [asked, threads, told]) list.length = 0;
  pageOwner.emailAddress = undefined;
});

const fyeo = { guid, status: 'Active' as const, messageOptions: { fyeoType: 'UniquePassword' as const } };
const locked = { ...fyeo, ...failure('37', 'locked') };
const open = { ...fyeo, body: '<p>Tick</p>' as Html, labels: [], conversationGuid: 'thread' };
const row = (more: Partial<MessageListItem>) => ({ ...fyeo, guid: bare, attachments: [], ...more }) as MessageListItem;
const list = (...rows: object[]) =>
  currentListActions.setCurrentList([{ title: '', collection: rows as MessageListItem[] }]);

function unlocked(): void {
  asked[0]!.answer(locked);
  message.unlock('2468');
  asked[1]!.answer(open);
}

it('accepts only the response to the latest request, and none after closing', () => {
  message.unlock('2468');
  asked[0]!.answer(locked);
  expect(message.record).toBeUndefined();
  asked[1]!.answer(open);
  message.close();
  threads[0]!({ messageSummaries: [{ guid: 'root' }] } as never);
  expect([message.record, message.root, message.typed]).toEqual([undefined, undefined, '']);
  expect(told).toEqual(['told']);
});

it('keeps a message locked until the right PIN is typed', () => {
  asked[0]!.answer(locked);
  message.unlock('1');
  asked[1]!.answer({ ...fyeo, ...failure('38', 'wrong') });
  expect([told.at(-1), message.reading?.lock, message.typed]).toEqual(['locked', 'fyeo', '']);
  message.unlock('2');
  asked[2]!.answer(failure('500', 'broken'));
  expect([told.at(-1), message.reading?.lock]).toEqual(['failed 500', 'fyeo']);
  message.unlock('2468');
  asked[3]!.answer(open);
  expect([message.reading?.state, message.typed]).toEqual(['readable', '2468']);
});

it('repeats an attempt with the same PIN once the session is renewed', () => {
  asked[0]!.answer(locked);
  message.unlock('2468');
  asked[1]!.answer(failure('811', 'expired'));
  expect(told).toEqual(['told']);
  checkSessionExpiredAPI.mock.lastCall![1]();
  expect(asked.map(({ password }) => password)).toEqual(['', '2468', '2468']);
});

it('applies updates from its row, and stays unlocked', () => {
  unlocked();
  const attachments = [{ guid: 'file', eSignatureRequired: false }] as MessageListItem['attachments'];
  list(row({ guid: 'another', status: 'Recalled' }), row({ attachments }));
  expect(message.record).toMatchObject({ guid, attachments, body: open.body, labels: [], status: 'Active' });
  const { length } = told;
  currentListActions.selectTile(bare);
  expect([asked.length, told.length]).toEqual([2, length]);
});

it('hides the body of a message recalled while open, and loads the reason', () => {
  unlocked();
  list(row({ status: 'Recalled' }));
  expect([message.reading?.state, message.reading?.body]).toEqual(['recalled', undefined]);
  expect([asked.length, asked[2]?.password]).toEqual([3, '2468']);
  asked[2]!.answer({ ...fyeo, status: 'Recalled', recallReason: 'Too early', ...failure('915', 'recalled') });
  list(row({ status: 'Recalled' }));
  expect([message.record?.recallReason, asked.length]).toEqual(['Too early', 3]);
});

it('tries the typed PIN again when the row changes before the response', () => {
  asked[0]!.answer(locked);
  message.unlock('2468');
  list(row({ status: 'Draft' }));
  expect(asked.map(({ password }) => password)).toEqual(['', '2468', '2468']);
  asked[2]!.answer({ ...locked, ...failure('38', 'wrong') });
  expect([told.at(-1), message.reading?.lock]).toEqual(['locked', 'fyeo']);
});

it('hides a message that was recalled while it was loading', () => {
  list(row({ status: 'Recalled' }));
  asked[0]!.answer(open);
  expect([message.reading?.state, message.reading?.body, asked.length]).toEqual(['recalled', undefined, 2]);
  expect(message.isOutdated).toBe(true);
  asked[1]!.answer({ ...fyeo, status: 'Recalled', ...failure('915', 'recalled') });
  expect([message.isOutdated, asked.length]).toEqual([false, 2]);
});

it.each(['Expired', 'Archive'] as const)('keeps a read-once message visible although its row says "%s"', (status) => {
  const once = { ...open, expiryGroup: 'OnceOnly' };
  asked[0]!.answer(once);
  list(row({ status }));
  expect([message.reading?.body, message.record?.status, asked.length]).toEqual([open.body, 'Active', 1]);
});

it.each([
  ['the messages', (message: MessageListItem) => message],
  ['a mailbox', (message: MessageListItem) => ({ guid: 'mail', message })],
])('learns of a recall from its row among %s', (_, rowOf) => {
  unlocked();
  list(rowOf(row({})));
  expect(asked).toHaveLength(2);
  list(rowOf(row({ status: 'Recalled' })));
  expect([message.reading?.state, asked.length]).toEqual(['recalled', 3]);
});

it('looks up its own changes only where no list does', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const lookups: Array<(answer: never) => void> = [];
  vent.on('api:search:messages:single', (_, done) => lookups.push(done as never), told);
  vent.on('notification:subscribe', (guids) => told.push(guids), told);
  const change = (changed: string) => {
    vent.pub('notification:payload:subscription', changed);
    vi.advanceTimersByTime(5000);
    return lookups.length;
  };
  asked[0]!.answer(locked);
  expect(told).toContainEqual([guid]);
  list({ guid: 'mail', message: row({}) });
  expect(change(guid)).toBe(0);
  currentListActions.resetList();
  expect([change('another'), change(guid)]).toEqual([0, 1]);
  lookups[0]!({ results: [row({ status: 'Recalled' })] } as never);
  await vi.advanceTimersByTimeAsync(0);
  expect(message.reading?.state).toBe('recalled');
});

it('forgets the PIN when the message is reopened', () => {
  unlocked();
  message.reopen();
  expect(asked.at(-1)?.password).toBe('');
});

it('marks a message as read once it is readable, and publishes both forms of its guid', () => {
  vent.on('view:message:on:message:read', (...guids) => told.push(guids), told);
  unlocked();
  expect(told).toEqual(['told', [guid, bare], 'told']);
});
