import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { recordEvents } from '#app/testing/recordEvents';
import { vent } from '#base/bus';
import { cachedLists } from '#list/cachedLists';
import { RefreshController } from './RefreshController';

let controller: RefreshController;
let take: () => unknown[][];

/** Responds to the one request that was sent, and returns its hints. */
function respond(): unknown {
  const requests = take();
  expect(requests).toHaveLength(1);
  const [, extra, done] = requests[0] as [string, object, () => void];
  done();
  return extra;
}

beforeEach(() => {
  vi.useFakeTimers();
  controller = new RefreshController();
  take = recordEvents(...cachedLists.map(({ operation }) => operation));
});

afterEach(() => {
  controller.destroy();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('sends the first refresh at once, and an early second one five seconds after it was asked for', () => {
  vent.pub('refresh:messages:cache', 'asset');
  expect(respond()).toEqual({ source: 'cache', type: 'throttle', cache: 'asset' });
  vi.advanceTimersByTime(1000);
  vent.pub('refresh:messages:cache');
  vi.advanceTimersByTime(4999);
  expect(take()).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(respond()).toEqual({ source: 'cache', type: 'throttle', cache: 'false' });
});

it('collapses the calls during a request into one, which only that request’s own response releases', () => {
  for (const trigger of ['first', 'second', 'third']) vent.pub('refresh:attachments:cache', trigger);
  vi.advanceTimersByTime(6000);
  vent.pub('api:search:attachments:refresh:complete', { responseStatus: { errorCode: 0, message: '' } }, {});
  respond();
  expect(respond()).toEqual({ source: 'cache', type: 'queue', cache: 'third' });
  vi.runAllTimers();
  expect(take()).toEqual([]);
});

it.each([
  ['m', false, ['attachments', 'esignatures']],
  ['d', false, ['messages', 'attachments']],
  ['p', false, ['messages', 'attachments', 'esignatures']],
  ['p', true, []],
  [undefined, false, []],
] as const)('precaches in module %s, with single-item mode %s: %j', (module, enabled, lists) => {
  Object.assign(App, { singleMode: { enabled } });
  App.Globals.route = module ? { module } : null;
  vent.pub('notification:precache', 'login');
  const extra = { source: 'precache', type: 'false', cache: 'login' };
  expect(take()).toEqual(lists.map((list) => [`api:search:${list}:refresh`, extra, expect.any(Function)]));
});

it('forgets waiting and unanswered refreshes when the session ends', () => {
  vent.pub('refresh:attachments:cache');
  respond();
  vent.pub('refresh:attachments:cache');
  vent.pub('refresh:messages:cache');
  take();
  vent.pub('show:maintenance:mode');
  vi.runAllTimers();
  expect(take()).toEqual([]);
  vent.pub('refresh:messages:cache');
  expect(take()).toHaveLength(1);
});
