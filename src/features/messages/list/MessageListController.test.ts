import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { addSlices, store } from '#app/store';
import { type AppEvents, vent } from '#base/bus';
import type { ListFactory } from '#list/ListFactory';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { MessageListController } from './MessageListController';

const [first, second, third] = ['1', '2', '3'].map((digit) => digit.repeat(32)) as [string, string, string];
const file = 'f1e00000-0000-0000-0000-000000000001';
const record = (guid: string, more: object = {}) => ({
  ...{ guid, subject: 'old', date: '2026-03-05T08:00:00Z', status: 'Active', retrieved: true },
  ...{ sender: { email: 'petra@acme.example' }, to: [], cc: [], bcc: [], attachments: [] },
  ...more,
});

type Lookup = AppEvents['api:search:messages:single'];
const ears = {};
let asked: Array<{ guids: string[] | undefined; types: unknown; answer: (answer: object) => Promise<void> }>;
let told: unknown[];
/** The folder that the list shows. */
let folder: object;
let controller: MessageListController;

const subjects = () =>
  store
    .getState()
    .currentList.list.flatMap(({ collection }) => collection.map((row) => 'subject' in row && row.subject));
const change = (...guids: string[]) => {
  for (const guid of guids) vent.pub('notification:payload:subscription', guid);
  vi.advanceTimersByTime(5000);
};

beforeEach(() => {
  vi.useFakeTimers();
  addSlices({ currentList: currentListSlice });
  const listFactory = { create: vi.fn(), destroy: vi.fn() } as unknown as ListFactory;
  const portalPermissionsManager = {} as PortalPermissionsManager;
  provide({ listFactory, portalPermissionsManager, checkSessionExpiredAPI: (_, retry) => (retry as () => void)() });
  App.Globals.route = { module: 'm', folder: 'am' };
  asked = [];
  told = [];
  folder = { types: 'Inbox', folderId: 'am' };
  vent.on('get:search:module:list:filter', (answer) => answer({ ...folder, searchCriteria: 'clocks' }), ears);
  const onLookup = (...[{ filter }, callback]: Lookup) =>
    asked.push({
      guids: filter?.messageGuids,
      types: filter?.types,
      async answer(answer) {
        callback?.(answer as never, {});
        await vi.advanceTimersByTimeAsync(0);
      },
    });
  vent.on('api:search:messages:single', onLookup, ears);
  vent.on('glowhall:message:update', (guid) => told.push(guid), ears);
  const attachments = [{ guid: file.replaceAll('-', '') }];
  const collection = [record(first), record(second, { attachments }), record(third)];
  currentListActions.setCurrentList([{ title: 'TODAY', collection }]);
  controller = new MessageListController();
});

afterEach(() => {
  controller.destroy();
  vent.destroy(ears);
  currentListActions.resetList();
  vi.useRealTimers();
});

it('fetches a burst of changed rows in one request, by message or attachment guid', async () => {
  change(first.replace(/^.{8}/, '$&-'), file.toUpperCase(), 'd'.repeat(32));
  expect(asked.map(({ guids }) => guids)).toEqual([[first, second]]);
  await asked[0]!.answer({ results: [record(second, { subject: 'new' }), record(first, { subject: 'newer' })] });
  expect(subjects()).toEqual(['newer', 'new', 'old']);
  expect(told).toEqual([first, second]);
});

it('retries after a session renewal, and ignores responses after destroy', async () => {
  change(first);
  await asked[0]!.answer({ responseStatus: { errorCode: '811', message: '' } });
  expect(asked.map(({ guids }) => guids)).toEqual([[first], [first]]);
  controller.destroy();
  await asked[1]!.answer({ results: [record(first, { subject: 'too late' })] });
  expect(subjects()).toEqual(['old', 'old', 'old']);
});

it('ignores a response that a later one about the same row has overtaken', async () => {
  change(first, second);
  change(first);
  await asked[1]!.answer({ results: [record(first, { subject: 'newest' })] });
  await asked[0]!.answer({ results: [record(first, { subject: 'newer' }), record(second, { subject: 'new' })] });
  expect(subjects()).toEqual(['newest', 'new', 'old']);
});

it('takes out what its folder no longer has, and asks for the counts after that and after a reading elsewhere', async () => {
  const notices: unknown[] = [];
  vent.on('list:item:left:folder', (guid) => notices.push(guid), ears);
  vent.on('folder:selector:get:counts', () => notices.push('counts'), ears);
  change(first, second);
  await asked[0]!.answer({ results: [record(second, { subject: 'new' })] });
  expect([asked[0]!.types, notices]).toEqual(['Inbox', [first, 'counts']]);
  change(second);
  await asked[1]!.answer({ results: [record(second, { retrieved: false })] });
  expect(notices.splice(0)).toEqual([first, 'counts', 'counts']);

  // an answer about the previous folder says nothing about this one
  change(first);
  vent.pub('app:on:route', { module: 'm', folder: 'a' }, { hasFolderChanged: true });
  await asked[2]!.answer({ results: [] });
  folder = { types: 'Archive', folderId: 'a' };
  change(second);
  await asked[3]!.answer({ results: [] });
  expect([asked[3]!.types, notices]).toEqual([undefined, []]);
});

it('refetches a row immediately when its message turns out to be recalled', async () => {
  vent.pub('check:message:list:message:status', first, 'recalled');
  await asked[0]!.answer({ results: [record(first, { status: 'Recalled' })] });
  vent.pub('check:message:list:message:status', first, 'recalled');
  expect(asked).toHaveLength(1);
});

it('refreshes the row of a recalled message, and the whole list for a recalled thread', async () => {
  const refresh = vi.fn();
  vent.on('force:refresh:module:list', refresh, ears);
  vent.pub('view:message:on:message:recall:success', second, false);
  expect(asked.map(({ guids }) => guids)).toEqual([[second]]);
  expect(refresh).not.toHaveBeenCalled();
  vent.pub('view:message:on:message:recall:success', second, true);
  expect(refresh).toHaveBeenCalledWith(false, 'recall-message-success');
});
