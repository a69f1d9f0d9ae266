import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { stubFetch } from '#service/testing/stubFetch';
import { SessionWatch } from './SessionWatch';

const minute = 60_000;
const logout = vi.fn();
let watch: SessionWatch;
let window: HTMLDialogElement;

const setCookie = (value: string | undefined) =>
  vi.spyOn(document, 'cookie', 'get').mockReturnValue(value === undefined ? '' : `SMSESSION=${value}`);

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = `
    <dialog open id="work"></dialog>
    <dialog open id="question" role="alertdialog"></dialog>
    <dialog id="notice" role="alertdialog"></dialog>`;
  window = document.querySelector('#notice')!;
  Object.assign(App, { logout, checkSessionExpiredAPI() {}, Device: { pausing: false } });
  App.setPref({ ssouser: true });
  watch = new SessionWatch();
  vent.on('alert:event', () => window.showModal(), watch);
  vent.on('close:alert:event', () => document.querySelector<HTMLDialogElement>('#question')!.close(), watch);
});

afterEach(() => {
  watch.destroy();
  document.body.replaceChildren();
  vi.restoreAllMocks();
  App.setPref({ ssouser: false, cookie: false });
  logout.mockReset();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  ['has signed out', ['live', 'LOGGEDOFF']],
  ['has signed out before', ['LOGGEDOFF']],
  ['is not known any more', ['live', '']],
])('signs out a user who %s at the identity provider, however the notice is closed', async (_, values) => {
  setCookie(values[0]);
  watch.start();
  for (const value of values.slice(1)) {
    expect(window.open).toBe(false);
    setCookie(value);
    vi.advanceTimersByTime(minute);
  }
  expect([window.open, logout.mock.calls.length]).toEqual([true, 0]);
  vi.useRealTimers();
  window.close();
  await vi.waitUntil(() => logout.mock.calls.length === 1);
});

it.each([
  ['that was never there', true, undefined],
  ['of somebody who did not sign in with it', false, 'LOGGEDOFF'],
])('ignores a provider session %s', (_, ssouser, value) => {
  App.setPref({ ssouser });
  setCookie(value);
  watch.start();
  vi.advanceTimersByTime(minute);
  expect(window.open).toBe(false);
});

it('checks the session every ten minutes until sign-out', () => {
  const asked = stubFetch();
  watch.start();
  vi.advanceTimersByTime(20 * minute);
  expect(asked.length).toBe(2);
  vent.pub('reset:counter');
  vi.advanceTimersByTime(20 * minute);
  expect(asked.length).toBe(2);
});
