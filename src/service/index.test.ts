/*
 * Publishes events on the shared bus and observes what the bound services do: the requests that
 * reach the fetch stub, and the session token on App. Subscriptions outlive a test, so the hook
 * after each one unbinds them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { bindEvent, unbindEvent } from './index';
import { stubFetch } from './testing/stubFetch';
import { MessagingAPI } from './transport/MessagingAPI';

beforeEach(() => {
  MessagingAPI.ssoUrl = 'https://directory.example';
});
afterEach(() => {
  unbindEvent();
  vi.unstubAllGlobals();
});

it('handles each event once even if bound twice, and none after unbinding', () => {
  // The response never arrives, so the test sees only what is sent and no completion handling
  // interferes.
  const requests = stubFetch(() => new Promise(() => {}));
  bindEvent();
  bindEvent();
  vent.pub('api:acx:get:services');
  vent.pub('api:set:session:token', 'first');
  unbindEvent();
  vent.pub('api:acx:get:services');
  vent.pub('api:set:session:token', 'second');
  expect(requests.map(({ url }) => url)).toEqual([
    'https://directory.example/api/services?domain=.&page=1&pageSize=25',
  ]);
  expect(App.sessionToken).toBe('first');
});

// An omitted choice is sent as true, but an explicit false has to stay false, which a default
// applied with `||` would break.
it.each([
  [undefined, true],
  [false, false],
])('signs in to the console with rememberMe %s sent as %s', async (rememberMe, sent) => {
  const requests = stubFetch(() => new Promise(() => {}));
  bindEvent();
  vent.pub('api:acx:authenticate', { username: 'petra', password: 'pw', rememberMe });
  expect(await requests[0]!.json()).toEqual({ userName: 'petra', password: 'pw', rememberMe: sent });
  expect(requests[0]!.headers.has('x-vp-client-name')).toBe(false);
});
