import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { AutoRefresh } from './AutoRefresh';

const ears = {};
const minute = 60_000;
let refreshes: number;
let made: AutoRefresh;

beforeEach(() => {
  vi.useFakeTimers();
  refreshes = 0;
  App.Globals.route = null;
  App.Globals.pusherDisabled = false;
  vent.on('refresh:module:list', () => refreshes++, ears);
});

afterEach(() => {
  made.destroy();
  vent.destroy(ears);
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

function start(options = {}): void {
  made = new AutoRefresh({ cmd: 'search:messages', supportAutoRefreshPolling: true, ...options });
}

/** Advances the clock and returns the number of refreshes in that time. */
function during(minutes: number): number {
  const before = refreshes;
  vi.advanceTimersByTime(minutes * minute);
  return refreshes - before;
}

it('polls less often while the real-time channel works', () => {
  start({ supportAutoRefreshPollingTimer: 3, supportRefreshByNotification: true });
  expect(during(30)).toBe(1);
  App.Globals.pusherDisabled = true;
  vent.pub('pusher:error:connection');
  expect(during(30)).toBe(10);
});

it('pauses while rows are checked, even if the channel fails meanwhile', () => {
  start();
  vent.pub('module:list:stop:auto:refresh');
  vent.pub('pusher:error:subscription');
  vent.pub('module:list:extend:auto:refresh');
  expect(during(180)).toBe(0);
  vent.pub('module:list:start:auto:refresh');
  expect(during(30)).toBe(0);
  vent.pub('module:list:start:auto:refresh');
  expect(during(30)).toBe(1);
  during(59);
  vent.pub('module:list:extend:auto:refresh');
  expect(during(59)).toBe(0);
});

it('polls every tenth interval while the page is hidden, and every third while composing', () => {
  start({ supportAutoRefreshPollingTimer: 1 });
  vi.stubGlobal('document', { visibilityState: 'hidden' });
  expect([during(9), during(1), during(9)]).toEqual([0, 1, 0]);
  vi.stubGlobal('document', { visibilityState: 'visible' });
  expect(during(1)).toBe(1);
  App.Globals.route = { action: ModuleAction.Compose };
  expect([during(2), during(1), during(3)]).toEqual([0, 1, 1]);
});

it('never polls unless the list enables polling', () => {
  start({ supportAutoRefreshPolling: false });
  vent.pub('module:list:start:auto:refresh');
  expect(during(120)).toBe(0);
});
