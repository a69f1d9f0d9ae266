/*
 * Drives the removal, deletion and moving of rows from outside, through events on the bus. A test
 * starts the fake list, answers its page requests by hand, and compares the shown rows, the ticked
 * keys and the recorded events. A deletion goes through the mocked `requestRemoval`, whose promise
 * stays open until the test calls `finish`; a move ends when the test calls the third argument of
 * `onMoveItems`. In between, refreshes, searches and folder changes can be slipped in.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { failure } from '#service/transport/answer';
import { announce } from '#view/announce';
import type { ListOptions } from '../ListOptions';
import {
  answer,
  asked,
  ears,
  go,
  nextPage,
  numbers,
  pageOf,
  panel,
  refresh,
  shown,
  start,
  tick,
  ticked,
  told,
  useFakeList,
} from '../testing/fakeList';
import type { ListItem } from './ListItem';

useFakeList();

const { requestRemoval } = vi.hoisted(() => ({ requestRemoval: vi.fn() }));
vi.mock('#service/messages/requestRemoval', () => ({
  requestRemoval,
  findTrashed: async (guids: string[]) => new Map(guids.map((guid) => [guid, false])),
}));

vi.mock('#view/announce');

/** Answers the latest request to delete messages. */
let finish: (answer: object) => Promise<void>;

beforeEach(() => {
  vi.mocked(announce).mockClear();
  requestRemoval.mockReset().mockImplementation(
    () =>
      new Promise((resolve) => {
        finish = async (answer) => {
          resolve(answer);
          // Advancing by 0 ms lets the promise callbacks chained to the answer run, so their
          // effects can be checked right after `await finish(...)`.
          await vi.advanceTimersByTimeAsync(0);
        };
      }),
  );
});

function startWithRows(options?: Partial<ListOptions>): void {
  start({ supportAutoRefreshPolling: true, ...options });
  answer(pageOf(1, 25));
}

it('removes checked rows immediately, and publishes completion once the service has deleted them', async () => {
  const bare = '0123456789abcdef0123456789abcdef';
  const dashed = '01234567-89ab-cdef-0123-456789abcdef';
  startWithRows();
  answer(pageOf(1, 25, { results: [{ guid: bare }, ...pageOf(2, 25).results!] }), null);
  go({ action: 'v', guid: bare });
  tick(bare, 'm2');
  vent.pub('list:delete:checked:items', 'forever');
  expect([shown(), ticked(), told]).toEqual([numbers(3, 25), [], []]);
  expect(App.Globals.route).toMatchObject({ module: 'm', folder: 'am', action: null, guid: null });
  expect(requestRemoval.mock.calls).toEqual([[[bare, 'm2'], 'forever']]);

  const refreshed = vi.fn();
  vent.on('refresh:module:list', refreshed, ears);
  // `RowRemoval` publishes `refresh:module:list` only in the callback that it hands to
  // `cache:refresh:module:list`. This listener answers at once, so the event arrives before
  // `finish` is done.
  vent.on('api:search:messages:refresh', (_extra, callback) => callback?.({} as never, {}), ears);
  await finish({});
  expect(told).toEqual([
    ['view:message:on:message:bulk:delete:success', [dashed, 'm2']],
    ['list:delete:checked:items:complete'],
  ]);
  expect(refreshed.mock.calls).toEqual([[true, 'list-delete']]);
});

// `removalOf` turns a flag into a removal: true means "forever", while false depends on the
// folder, giving "restore" in "t" and "trash" in "s".
it.each([
  [true, 't', 'forever'],
  [false, 't', 'restore'],
  [false, 's', 'trash'],
])('takes the flag %s in the folder "%s" for the removal "%s"', (flag, folder, removal) => {
  startWithRows();
  go({ folder });
  answer(pageOf(1, 25));
  tick('m1');
  vent.pub('list:delete:checked:items', flag);
  expect(requestRemoval.mock.lastCall).toEqual([['m1'], removal]);
});

it.each([
  ['a refusal', failure('5', 'No'), 'No'],
  ['an error of the server', failure(500, 'Server Error'), 'This was not deleted: Clocks, Towers'],
  ['a lost connection', failure(0, 'error'), 'This was not deleted: Clocks, Towers'],
])('brings the rows back by itself after %s, with a notice that stays', async (_, refusal, text) => {
  startWithRows();
  const subjects: Record<string, string> = { m1: 'Clocks', m3: 'Towers' };
  const results = pageOf(1, 25).results!.map((row) => ({ ...row, subject: subjects[(row as ListItem).guid!] }));
  answer(pageOf(1, 25, { results }), null);
  tick('m1', 'm3');
  vent.pub('list:delete:checked:items', 'trash');
  await finish(refusal);
  // `putBack` sorts by date, so m1 and m3 return to their places instead of ending up after m25.
  expect(shown()).toEqual(numbers(1, 25));
  expect(told).toEqual([['alert:event', expect.objectContaining({ text, orders: [expect.anything()] })]]);
});

it.each([
  ['a deletion', 'trash', 25, {}, [['Message(s) deleted']]],
  ['a restoration', 'restore', 25, {}, [['Message(s) moved']]],
  ['a refusal', 'trash', 25, failure('5', 'No'), []],
  ['a deletion that empties the list, which has a text of its own', 'trash', 1, {}, []],
] as const)('has screen readers say what was done after %s', async (_, removal, count, outcome, texts) => {
  start();
  answer(pageOf(1, count));
  tick('m1');
  vent.pub('list:delete:checked:items', removal);
  // The rows are gone by now, but a refusal would bring them back, so nothing may be announced
  // before the outcome.
  expect(announce).not.toHaveBeenCalled();
  await finish(outcome);
  expect(vi.mocked(announce).mock.calls).toEqual(texts);
});

it('does not bring rows back into the results of a search', async () => {
  startWithRows();
  tick('m1');
  vent.pub('list:delete:checked:items', 'trash');
  vent.pub('search:module:list', { keyword: 'boiler' });
  vi.advanceTimersByTime(10);
  answer(pageOf(4, 5, { totalItems: 2, totalPages: 1 }));
  // The folder is still the same, so `settle` runs, but the query has changed and it gets no rows
  // to put back. Otherwise m1 would appear among the results m4 and m5.
  await finish(failure('5', 'No'));
  expect(shown()).toEqual(numbers(4, 5));
});

it.each([
  ['v', null],
  ['r', 'r'],
])('leaves the page with the action "%s" for "%s" when its message is deleted', (action, after) => {
  startWithRows();
  go({ action, guid: 'm1' });
  vent.pub('list:remove:items', ['m1']);
  expect(App.Globals.route?.action).toBe(after);
});

it('filters deleted rows out of responses requested before the delete finished', async () => {
  startWithRows();
  refresh();
  tick('m1', 'm2');
  vent.pub('list:delete:checked:items', 'trash');
  // While the delete is in flight, m1 and m2 are marked with Infinity, which is less than no
  // request number. Pages requested before and after the delete are therefore both filtered.
  answer(pageOf(1, 25));
  expect(shown()).toEqual(numbers(3, 25));

  refresh(false);
  answer(pageOf(1, 25));
  expect(shown()).toEqual(numbers(3, 25));

  refresh();
  // Success replaces Infinity by the number of requests sent so far. If that is 4, the answer to
  // request 4 is still filtered, because 4 < 4 is false, and the answer to request 5 is not.
  await finish({});
  answer(pageOf(1, 25));
  expect(shown()).toEqual(numbers(3, 25));

  // the rows have been restored elsewhere
  refresh();
  answer(pageOf(1, 25));
  expect(shown()).toEqual(numbers(1, 25));
});

it('skips no row on the next page after earlier rows were removed', () => {
  startWithRows();
  nextPage();
  answer(pageOf(26, 50));
  vent.pub('list:remove:items', numbers(1, 5));
  // Only guids that `list:remove:items` has marked are counted, so this event has to come second;
  // in reverse order the total would not go down.
  vent.pub('list:check:remove:items', numbers(1, 5));
  // 45 of the 50 loaded rows are left, so the next one lies on page 2 of the shortened folder,
  // which holds m31 to m55. Page 3 would start at m56 and skip m51 to m55. The rows m31 to m50
  // arrive twice and must appear once.
  nextPage();
  expect(asked.at(-1)?.page).toBe(2);
  answer(pageOf(31, 55, { currentPage: 2, totalItems: 95 }));
  nextPage();
  expect(asked.at(-1)?.page).toBe(3);
  answer(pageOf(56, 80, { currentPage: 3, totalItems: 95 }));
  expect(shown()).toEqual(numbers(6, 80));
});

it('shows the empty state, or loads the remaining rows, when all rows are removed', () => {
  startWithRows();
  vent.pub('list:remove:items', numbers(1, 25));
  vent.pub('list:check:remove:items', numbers(1, 25));
  // More items remain in the total, so the panel shows loading instead of the empty state. The
  // request for them waits on a timer: only the first one has been sent.
  expect([panel, asked.length]).toEqual(['loading', 1]);
  vi.advanceTimersByTime(5000);
  answer(pageOf(26, 27, { currentPage: 1, totalItems: 2, totalPages: 1 }));
  vent.pub('list:remove:items', ['m26', 'm27']);
  vent.pub('list:check:remove:items', ['m26', 'm27']);
  expect([panel, told]).toEqual(['empty', [['folder:selector:counts:updated', { message: 0 }]]]);
});

it('looks for further results of a search when those in the list are removed', () => {
  startWithRows();
  vent.pub('search:module:list', { keyword: 'boiler' });
  vi.advanceTimersByTime(10);
  answer(pageOf(1, 25));
  vent.pub('list:remove:items', numbers(1, 25));
  vent.pub('list:check:remove:items', numbers(1, 25));
  vi.advanceTimersByTime(5000);
  expect([asked.length, asked.at(-1)?.filter?.searchCriteria]).toEqual([3, 'boiler']);
});

it('requests an emptied first page from the service, since the cached one still has the deleted rows', () => {
  startWithRows();
  vent.pub('list:remove:items', ['m1']);
  vent.pub('list:check:remove:items', ['m1']);
  nextPage();
  expect(asked.at(-1)).toMatchObject({ page: 1, forceRefresh: true });
});

it('unchecks "select all" with a delete, and keeps the rows that are checked before it ends', async () => {
  const reset = vi.fn();
  vent.on('list:reset:select:all', reset, ears);
  go({ folder: 's' });
  startWithRows();
  tick('m1');
  vent.pub('list:delete:checked:items', 'trash');
  expect(reset).toHaveBeenCalled();
  // `deleteTicked` clears the ticks before it sends the request and not on completion, so a row
  // ticked in between keeps its tick.
  tick('m2');
  await finish({});
  expect([panel, ticked()]).toEqual(['rows', ['m2']]);
});

it('does not affect the new folder when a delete finishes after a folder change', async () => {
  startWithRows();
  tick(...numbers(1, 25));
  vent.pub('list:delete:checked:items', 'trash');
  go({ folder: 't' }, { hasFolderChanged: true });
  vi.advanceTimersByTime(10);
  // The new folder has the same guids and a total of 25. Counting the 25 deleted rows down from it
  // would empty the list or cause a third request.
  answer(pageOf(1, 25, { totalItems: 25, totalPages: 1 }));
  await finish({});
  vi.advanceTimersByTime(5000);
  expect([panel, shown(), asked.length]).toEqual(['rows', numbers(1, 25), 2]);
});

it('moves each row once, and then unchecks only the moved ones', () => {
  const onMoveItems = vi.fn();
  const counts = vi.fn();
  vent.on('folder:selector:get:counts', counts, ears);
  startWithRows({ onMoveItems });
  const move = () => vent.pub('list:move:checked:items', 'label');
  // Without ticks this does nothing. Once m1 is ticked, the first move sends it and the repeat
  // sends nothing; with m2 ticked as well, m1 is filtered out as still moving, so only m2 is sent.
  move();
  tick('m1');
  move();
  move();
  tick('m2');
  move();
  expect(onMoveItems.mock.calls.map(([guids]) => guids)).toEqual([['m1'], ['m2']]);
  onMoveItems.mock.calls[0]![2](true);
  expect([ticked(), counts.mock.calls.length]).toEqual([['m2'], 1]);
  // A failed move frees m2 at once and leaves it ticked, so the next call can send it again.
  onMoveItems.mock.calls[1]![2](false);
  move();
  expect(onMoveItems).toHaveBeenCalledTimes(3);
});

it.each([
  ['move', () => vent.pub('list:move:checked:items', 'label')],
  ['delete', () => vent.pub('list:delete:checked:items', 'trash')],
])('keeps quiet in the new folder when a %s finishes after a folder change', async (_, order) => {
  let end: (isDone?: boolean) => void = () => {};
  startWithRows({
    onMoveItems: (_guids, _target, done) => {
      end = done;
    },
  });
  tick('m1');
  order();
  go({ folder: 't' }, { hasFolderChanged: true });
  vi.advanceTimersByTime(10);
  answer(pageOf(1, 25));
  tick('m2');
  end(true);
  // In the case of a move, no removal was requested: `finish` is undefined if the test runs alone,
  // or left from an earlier test, whose promise has settled already.
  await finish?.({});
  expect([ticked(), told.filter(([event]) => `${event}`.startsWith('list:'))]).toEqual([['m2'], []]);
});

it('takes a row out whose item has left the folder, and keeps the item open', () => {
  startWithRows();
  go({ action: 'v', guid: 'm1' });
  // `onLeft` takes the row out without touching the route, and reduces the total itself, so no
  // `list:check:remove:items` follows.
  vent.pub('list:item:left:folder', 'm1');
  expect([shown(), App.Globals.route?.guid]).toEqual([numbers(2, 25), 'm1']);
  nextPage();
  expect(asked.at(-1)?.page).toBe(1);
});

it('removes moved rows after a delay, and keeps copied ones', () => {
  let end: (isDone?: boolean, isCopy?: boolean) => void = () => {};
  const onMoveItems = vi.fn((_guids: string[], _target: string | false, done: typeof end) => {
    end = done;
  });
  startWithRows({ onMoveItems });
  tick('m1', 'm2');
  vent.pub('list:move:checked:items', 'label');
  end(false);
  expect([ticked(), told]).toEqual([['m1', 'm2'], []]);
  // A copy clears the ticks but starts no timer, so the rows are still there after 1500 ms.
  end(true, true);
  vi.advanceTimersByTime(1500);
  expect([ticked(), shown(), told]).toEqual([[], numbers(1, 25), [['list:copy:checked:items:complete']]]);

  vent.pub('list:move:checked:items', 'label', ['m3']);
  end(true);
  // m3 is still waiting for its timer, so the event is ignored for it. Handling it here would
  // remove the row early and reduce the total a second time.
  vent.pub('list:item:left:folder', 'm3');
  expect(shown()).toContain('m3');
  vi.advanceTimersByTime(1500);
  expect(shown()).not.toContain('m3');
  expect(onMoveItems.mock.calls.map(([guids, target]) => [guids, target])).toEqual([
    [['m1', 'm2'], 'label'],
    [['m3'], 'label'],
  ]);
});

it('does not delete a checked row again that has left the list', () => {
  startWithRows();
  tick('m1');
  vent.pub('list:remove:items', ['m1']);
  tick('m2');
  vent.pub('list:delete:checked:items', 'trash');
  expect(requestRemoval).toHaveBeenCalledExactlyOnceWith(['m2'], 'trash');
});
