/*
 * Runs the connection checks on fake timers and observes what the controller does when the network
 * fails and returns. A check loads an image and may ping the portal; both are replaced by fakes
 * that answer at once, so no test waits for a network. Checks, reloads, resumes and loader texts
 * are logged in `calls` in the order they happen, and many tests empty it midway to look at one
 * phase only.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { App } from '#app/App';
import { enterWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { ServiceAPI } from '#service/portal/ServiceAPI';
import { failure } from '#service/transport/answer';
import { NetworkStatusController } from './NetworkStatusController';

const context = {};
let controller: NetworkStatusController;
let isReachable: boolean;
let hasAdBlocker: boolean;
let calls: string[];
const bar = () => document.getElementById('network-status-header')!.textContent;
const seconds = (count: number) => vi.advanceTimersByTime(count * 1000);

/** Loads or fails synchronously. */
class FakeImage {
  onload?: () => void;
  onerror?: () => void;
  /**
   * The answer comes within the assignment, so it reaches only handlers that were set before
   * `src`.
   */
  set src(_address: string) {
    calls.push('check');
    if (isReachable && !hasAdBlocker) this.onload?.();
    else this.onerror?.();
  }
}

beforeEach(() => {
  // Only the timers are faked; the rest of the clock stays real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  vi.stubGlobal('Image', FakeImage);
  // The ping ignores `hasAdBlocker`, so a blocked image with a portal that answers can be told
  // from a real outage.
  vi.spyOn(ServiceAPI, 'pingVPS').mockImplementation((_address, done) => {
    done?.(isReachable ? {} : failure(0, 'error'), {});
    return undefined;
  });
  vi.spyOn(App, 'reload').mockImplementation(() => void calls.push('reload'));
  document.body.innerHTML = '<div id="portalBannerContainer"><div id="network-status-header"></div></div>';
  calls = [];
  isReachable = true;
  hasAdBlocker = false;
  vent.on('app:resume', (from) => void calls.push(`resume ${from}`), context);
  vent.on('show:main:page:loader', (text) => void calls.push(`${text}`), context);
  vent.on('hide:main:page:loader', () => void calls.push('hide loader'), context);
  controller = new NetworkStatusController();
});

afterEach(() => {
  // Destroyed before the real timers return, so that timers it clears belong to the same fake
  // clock.
  controller.destroy();
  vent.destroy(context);
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

/** Fails enough checks for the offline bar to appear. */
function loseConnection(): void {
  isReachable = false;
  // The first check runs after 5 seconds and the next ones 30 seconds apart while they fail. The
  // sixth failure thus falls at 155 seconds.
  seconds(5 + 5 * 30);
}

it('tolerates five failed checks, shows the bar on the sixth, and resumes on reconnection', () => {
  isReachable = false;
  // At 125 seconds five checks have failed, which is one short of showing the bar.
  seconds(5 + 4 * 30);
  expect([calls.length, bar()]).toEqual([5, '']);
  seconds(30);
  expect(bar()).toContain('You are not connected');
  expect(document.querySelector('.disconnected .banner')).not.toBe(null);

  calls = [];
  // With the bar visible, checks come every 10 seconds: two fail here, and the third one succeeds
  // and resumes.
  seconds(20);
  isReachable = true;
  seconds(10);
  expect(calls).toEqual(['check', 'check', 'check', 'resume network']);
  expect([bar(), document.querySelector('.disconnected, .banner')]).toEqual(['', null]);
  calls = [];
  seconds(20);
  expect(calls).toEqual(['check', 'check']);
});

it.each([false, true])('checks every two minutes while online, with an ad blocker: %s', (isBlocked) => {
  hasAdBlocker = isBlocked;
  // Checks fall at 5, 125 and 245 seconds. A blocked image alone must not switch to the shorter
  // interval for failures.
  seconds(245);
  expect(calls).toEqual(['check', 'check', 'check']);
});

it('reloads the page once online after the user clicked Reconnect', () => {
  loseConnection();
  calls = [];
  document.querySelector<HTMLElement>('.banner .btn')!.click();
  expect(calls).toEqual(['Reconnecting', 'check']);
  expect(bar()).not.toBe('');
  // The network is still unreachable, so the click's check fails and the bar stays. The wish to
  // reload survives this further retry and is carried out when a response proves the connection.
  vent.pub('retry:online:status');
  vent.pub('update:online:status', true);
  expect(calls).toEqual(['Reconnecting', 'check', 'check', 'reload']);
  expect(bar()).toBe('');
});

it('refreshes without a reload, which would lose unsaved text', () => {
  const closing = new AbortController();
  // Reports unsaved work until `closing` is aborted. Both the reconnection and the button of the
  // timeout dialog then hide the loader and resume in place of a reload.
  enterWork({ isUnsaved: () => true }, closing.signal);
  loseConnection();
  calls = [];
  document.querySelector<HTMLElement>('.banner .btn')!.click();
  vent.pub('update:online:status', true);
  vent.pub('show:timeout:alert');
  document.querySelector<HTMLElement>('dialog[open] button')!.click();
  closing.abort();
  const refreshed = ['hide loader', 'resume network'];
  expect(calls).toEqual(['Reconnecting', 'check', ...refreshed, ...refreshed]);
});

it('detects another outage after a successful retry', () => {
  loseConnection();
  isReachable = true;
  vent.pub('retry:online:status');
  expect(bar()).toBe('');
  isReachable = false;
  // The count of failures starts again after the retry, so a new outage needs its full run of
  // failed checks: 10 + 150 = 160 seconds are enough.
  seconds(10 + 5 * 30);
  expect(bar()).not.toBe('');
});

it('shows a single bar when a request fails, and removes it on the next response', () => {
  vent.pub('show:offline:alert');
  vent.pub('show:offline:alert');
  vent.pub('assign:offline:status');
  expect(document.querySelectorAll('.banner .btn').length).toBe(1);
  vent.pub('update:online:status', true);
  // A successful response is proof enough: the bar goes and the page resumes without any check.
  expect([bar(), calls]).toEqual(['', ['resume network']]);
});

it('removes the bar soon after the connection is back, also when only a request had failed', () => {
  seconds(5);
  isReachable = false;
  vent.pub('show:offline:alert');
  seconds(20);
  expect(bar()).not.toBe('');
  isReachable = true;
  seconds(10);
  expect(bar()).toBe('');
  calls = [];
  // Checks are back at two minutes, so none is due within 110 seconds.
  seconds(110);
  expect(calls).toEqual([]);
});

it('shows a single timeout dialog, and closes it when the page is refreshed or a retry begins', () => {
  vent.pub('show:timeout:alert');
  vent.pub('show:timeout:alert');
  const open = document.querySelectorAll<HTMLElement>('dialog[open]');
  expect([open.length, open[0]?.querySelectorAll('button').length]).toEqual([1, 1]);
  open[0]?.querySelector('button')?.click();
  expect([calls, document.querySelector('dialog[open]')]).toEqual([['reload'], null]);
  vent.pub('show:timeout:alert');
  // A retry closes the dialog as well, so it can't stay open over a page that is already
  // reconnecting.
  vent.pub('retry:online:status');
  expect(document.querySelector('dialog[open]')).toBe(null);
});

it('resumes again and again for the user and for a connection that was away, but not for a request that always fails', async () => {
  // Plays a request that fails and is then followed by a response. Returns the number of logged
  // calls and empties the log, so 1 means that the page resumed and 0 that it didn't.
  const loseAnswer = () => {
    vent.pub('assign:offline:status');
    vent.pub('update:online:status', true);
    return calls.splice(0).length;
  };
  // The second loss follows without a click or an outage in between, so it must not resume again.
  // If it did, a request that fails each time would be repeated endlessly.
  expect([loseAnswer(), loseAnswer()]).toEqual([1, 0]);
  // else it would be repeated all the time while the user writes
  await userEvent.keyboard('a');
  expect(loseAnswer()).toBe(0);
  await userEvent.click(document.body);
  expect([loseAnswer(), loseAnswer()]).toEqual([1, 0]);
  // The browser's own offline event shows a real outage, which permits one more resume just as a
  // click does.
  window.dispatchEvent(new Event('offline'));
  expect([loseAnswer(), loseAnswer()]).toEqual([1, 0]);
});

it('waits for the portal after the failure of a request, although the image loads', () => {
  // The image still loads here, so only the ping tells that the portal is down.
  const ping = vi.mocked(ServiceAPI.pingVPS).mockImplementation((_address, done) => {
    done?.(failure(502, 'Bad Gateway'), {});
    return undefined;
  });
  vent.pub('assign:offline:status');
  vent.pub('show:offline:alert');
  seconds(30);
  expect([bar(), calls.includes('resume network')]).toEqual([expect.stringContaining('not connected'), false]);
  // Once the ping succeeds, the next check within 10 seconds removes the bar and resumes.
  ping.mockImplementation((_address, done) => void done?.({}, {}) as undefined);
  seconds(10);
  expect([bar(), calls.at(-1)]).toEqual(['', 'resume network']);
});

it('resumes at once when the browser is online again, also if nothing was requested meanwhile', () => {
  window.dispatchEvent(new Event('offline'));
  window.dispatchEvent(new Event('online'));
  // No time is advanced, so the check comes from the online event and not from a timer.
  expect(calls).toEqual(['check', 'resume network']);
});

it('resumes after each outage that only the checks have noticed, as behind a router', () => {
  const outage = () => {
    isReachable = false;
    // Long enough wherever the schedule stands: up to 120 seconds to the next check and 5 × 30 for
    // the further failures make 270.
    seconds(300);
    isReachable = true;
    seconds(10);
    return calls.splice(0).at(-1);
  };
  // No click and no offline event comes between the outages, so failed checks alone must permit
  // the second resume.
  expect([outage(), outage()]).toEqual(['resume network', 'resume network']);
});
