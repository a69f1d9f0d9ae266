import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { pageOwner } from '../session/pageOwner';
import { MessagingAPI } from './MessagingAPI';
import { storedAnswer } from './storedAnswer';

const hour = 3_600_000;
const settings = (user?: string) => storedAnswer('servicesettings', { lifetime: hour, ...(user && { user }) });

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  MessagingAPI.vpsUrl = 'https://portal.example/acme';
  App.setPref({ servicesettings: false });
});
afterEach(() => {
  vi.useRealTimers();
  App.launchParameter = undefined;
});

it('returns a cached response until it expires', () => {
  settings().write({ serviceName: 'Acme' });
  const timestamp = Date.now();
  vi.advanceTimersByTime(hour - 1);
  expect(settings().read()).toEqual({ serviceName: 'Acme', timestamp });
  vi.advanceTimersByTime(1);
  expect(settings().read()).toBeUndefined();
});

it('does not return a response cached for another portal or user', () => {
  const entry = settings('petra@acme.example');
  MessagingAPI.vpsUrl = 'https://portal.example/other';
  entry.write({ serviceName: 'Acme' });
  expect(settings('petra@acme.example').read()).toBeUndefined();
  MessagingAPI.vpsUrl = 'https://portal.example/acme';
  expect(settings('guest@acme.example').read()).toBeUndefined();
  expect(settings().read()).toBeUndefined();
  expect(settings('petra@acme.example').read()).toMatchObject({ serviceName: 'Acme' });
});

it('neither reads nor writes for an unknown user or a temporary session', () => {
  settings().write({ serviceName: 'Acme' });
  const before = App.getPref().servicesettings;
  const unknown = storedAnswer('servicesettings', { user: undefined });
  App.launchParameter = (name) => (name === 't' ? 'token' : undefined);
  for (const closed of [unknown, settings()]) {
    closed.write({ serviceName: 'Other' });
    expect(closed.read()).toBeUndefined();
  }
  expect(App.getPref().servicesettings).toBe(before);
});

it.each(['', '{"serviceName":', 'null', '"text"', '[]'])('treats the invalid entry %j as a cache miss', (text) => {
  App.setPref({ servicesettings: text });
  expect(settings().read()).toBeUndefined();
});

it('caches nothing while another user is signing in from another tab', () => {
  pageOwner.emailAddress = 'ann@x.org';
  App.setPref({ sessionOwner: '', ping: undefined });
  storedAnswer('ping').write({ build: '1' });
  pageOwner.emailAddress = undefined;
  expect(storedAnswer('ping').read()).toBeUndefined();
});
