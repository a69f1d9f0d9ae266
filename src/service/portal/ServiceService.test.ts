import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetAnswers, getAnswer } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from '../transport/MessagingAPI';
import { ServiceService } from './ServiceService';

const minute = 60_000;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  MessagingAPI.vpsUrl = 'https://portal.example/acme';
  forgetAnswers();
  App.setPref({ keepLoggedIn: false });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const fetched = (name: 'getServicePublicSettings' | 'getServiceSettings' | 'getServiceSettingsFlag') =>
  new Promise<unknown>((resolve) => ServiceService[name]((answer, { isCached }) => resolve({ ...answer, isCached })));

it.each([
  ['getServicePublicSettings', 60],
  ['getServiceSettings', 24 * 60],
] as const)('serves %s from the cache for %i minutes', async (name, minutes) => {
  stubFetch(() => json({ serviceName: 'first' }));
  await fetched(name);
  stubFetch(() => json({ serviceName: 'second' }));
  vi.advanceTimersByTime((minutes - 1) * minute);
  expect(await fetched(name)).toMatchObject({ serviceName: 'first', isCached: true });
  await vi.waitFor(() => expect(getAnswer(store[name])).toContain('second'));
  stubFetch(() => json({ serviceName: 'third' }));
  vi.advanceTimersByTime((minutes + 1) * minute);
  expect(await fetched(name)).toMatchObject({ serviceName: 'third', timestamp: Date.now(), isCached: undefined });
});

const store = { getServicePublicSettings: 'servicepublicsettings', getServiceSettings: 'servicesettings' };

it('refreshes in the background, bypassing the cache and without extending the session', async () => {
  const published = vi.fn();
  vent.on('api:get:service:settings:complete', published, published);
  const requests = stubFetch(() => json({ productType: 2 }));
  await fetched('getServiceSettings');
  expect(App.ProductType).toBe(2);
  stubFetch(() => json({ responseStatus: { errorCode: '1', message: 'No' } }));
  await fetched('getServiceSettingsFlag');
  expect(App.ProductType).toBe(2);
  const laterRequests = stubFetch(() => json({ serviceName: 'new' }));
  expect(await fetched('getServiceSettingsFlag')).toMatchObject({ serviceName: 'new', isCached: undefined });
  expect(App.ProductType).toBe(0);
  stubFetch(() => new Promise(() => {}));
  App.ProductType = 2;
  expect(await fetched('getServiceSettings')).toMatchObject({ serviceName: 'new', isCached: true });
  expect(App.ProductType).toBe(0);
  expect([requests[0], laterRequests[0]].map((one) => one!.headers.get('x-vp-reset-session-expiry'))).toEqual([
    null,
    'false',
  ]);
  expect(published).toHaveBeenCalledTimes(3);
  vent.destroy(published);
});
