/*
 * Drives `SessionWatch` with fake timers and a mocked `document.cookie`, and judges it by its
 * effects: the options of the last `alert:event`, the calls of `App.signInAgain` and the number of
 * requests. `App` is shared by the tests, so the setup marks the user as signed in through the
 * provider and the teardown takes back that preference and the remembered cookie.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { stubFetch } from '#service/testing/stubFetch';
import { SessionWatch } from './SessionWatch';

const minute = 60_000;
const signInAgain = vi.fn();
let watch: SessionWatch;
let notice: AlertOptions | undefined;

/**
 * With `undefined` there is no cookie at all, while '' gives a cookie that is present but empty.
 */
const setCookie = (value: string | undefined) =>
  vi.spyOn(document, 'cookie', 'get').mockReturnValue(value === undefined ? '' : `SMSESSION=${value}`);

beforeEach(() => {
  vi.useFakeTimers();
  notice = undefined;
  // `pausing: false` makes the factor in `probeLater` 1, so that a probe is due after exactly ten
  // minutes.
  Object.assign(App, { signInAgain, checkSessionExpiredAPI() {}, Device: { pausing: false } });
  App.setPref({ ssouser: true });
  watch = new SessionWatch();
  vent.on(
    'alert:event',
    (options) => {
      notice = options;
    },
    watch,
  );
});

afterEach(() => {
  watch.destroy();
  vi.restoreAllMocks();
  App.setPref({ ssouser: false, cookie: false });
  signInAgain.mockReset();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// The first value is in place when `start` checks the cookie, so the second row is noticed at
// once. In the other rows `start` records `live` as seen, and the check one minute later finds the
// change.
it.each([
  ['has signed out', ['live', 'LOGGEDOFF']],
  ['has signed out before', ['LOGGEDOFF']],
  ['is not known any more', ['live', '']],
])('signs out a user who %s at the identity provider, however the notice is closed', async (_, values) => {
  setCookie(values[0]);
  watch.start();
  for (const value of values.slice(1)) {
    expect(notice).toBe(undefined);
    setCookie(value);
    vi.advanceTimersByTime(minute);
  }
  expect([notice?.interrupts, signInAgain.mock.calls.length]).toEqual([true, 0]);
  vi.useRealTimers();
  // `signInAgain` is called in a `then` on the popup's `closed` promise, so it can't have run yet
  // when `onClosed` returns.
  notice?.onClosed?.();
  await vi.waitUntil(() => signInAgain.mock.calls.length === 1);
});

it.each([
  ['that was never there', true, undefined],
  ['of somebody who did not sign in with it', false, 'LOGGEDOFF'],
])('ignores a provider session %s', (_, ssouser, value) => {
  App.setPref({ ssouser });
  setCookie(value);
  watch.start();
  vi.advanceTimersByTime(minute);
  expect(notice).toBe(undefined);
});

it('checks the session every ten minutes until sign-out', () => {
  const asked = stubFetch();
  watch.start();
  // Probes fall due at 10 and 20 minutes, which makes two requests. The count stays at two
  // afterwards because `reset:counter` clears the timer.
  vi.advanceTimersByTime(20 * minute);
  expect(asked.length).toBe(2);
  vent.pub('reset:counter');
  vi.advanceTimersByTime(20 * minute);
  expect(asked.length).toBe(2);
});
