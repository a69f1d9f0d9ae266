/*
 * Drives `Service` through the event bus, with handlers here playing the part of the API. The
 * cache is module state shared by the cases, so the user's records are dropped before each one,
 * while the subscriptions made at load stay active throughout.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { vent } from '#base/bus';
import { App } from '../App';
import type { ServiceSettings } from './portalSettings';
import { Service, startSettingsCache } from './Service';

startSettingsCache();

const context = {};
const error = { responseStatus: { errorCode: '811', message: 'expired' } };

beforeEach(() => Service.forgetUser());
// Removes only the handlers registered under this context; those of `startSettingsCache` have
// their own and survive.
afterEach(() => vent.destroy(context));

it('has no data before the first response', () => {
  expect([
    Service.getData('settings'),
    Service.getData('settings', 'serviceName'),
    Service.getData('usersettings'),
  ]).toEqual([false, null, null]);
});

it('calls back once with the cached response and stores the fresh one without a second call', () => {
  const calls: unknown[] = [];
  const stored = { serviceName: 'stored' };
  const fresh = { serviceName: 'fresh' };
  vent.on('api:get:service:settings', (callback) => callback?.(stored, { isCached: true }), context);
  vent.on('get:application:settings:complete', (answer) => calls.push(answer), context);
  vent.on('servicesettings', () => calls.push('record'), context);

  vent.pub('service:sync:settings', (answer, fromCache) =>
    calls.push(fromCache, Service.getData('settings') === answer),
  );
  vent.pub('api:get:service:settings:complete', fresh, {});

  // The stored answer is cached first ("record"), then passed to the callback (true, true), then
  // published. The fresh one arrives by event alone, so it adds just a second "record".
  expect(calls).toEqual(['record', true, true, stored, 'record']);
  expect(Service.getData('settings', 'serviceName')).toBe('fresh');
});

it('keeps the cached settings on an error response and publishes the error', () => {
  const calls: unknown[] = [];
  const settings = { serviceName: 'Acme' };
  Service.setData('settings', settings);
  vent.on('api:get:service:settings', (callback) => callback?.(error, {}), context);
  vent.on('get:application:settings:complete', (answer) => calls.push(answer), context);
  Service.syncSettings();
  expect(calls).toEqual([error]);
  expect(Service.getData('settings')).toBe(settings);
});

// Without `keepMeLoggedIn` the answer changes neither preference, even with `rememberMe` disabled.
// Once it is present, a missing `rememberMe` counts as disallowed, as in the second row.
it.each<[string, ServiceSettings, object]>([
  ['keeping signed in', { keepMeLoggedIn: { enabled: false }, rememberMe: { enabled: true } }, [false, true]],
  ['remembering', { keepMeLoggedIn: { enabled: true } }, [true, false]],
  ['neither, as far as it says', { rememberMe: { enabled: false } }, [true, true]],
])('clears a sign-in option that the portal disallows: %s', (_, settings, expected) => {
  App.setPref({ keepLoggedIn: true, rememberMe: true });
  vent.pub('api:get:service:settings:complete', settings, {});
  const { keepLoggedIn, rememberMe } = App.getPref();
  expect([keepLoggedIn, rememberMe]).toEqual(expected);
});
