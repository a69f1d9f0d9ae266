import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetAnswers, getAnswer, setAnswer } from '#app/preferences/preferences';
import { labelOf, pageOwner } from '../session/pageOwner';
import { MessagingAPI } from './MessagingAPI';
import { storedAnswer } from './storedAnswer';

const hour = 3_600_000;
const settings = (user?: string) => storedAnswer('servicesettings', { lifetime: hour, ...(user && { user }) });

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  MessagingAPI.vpsUrl = 'https://portal.example/acme';
  forgetAnswers();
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
  const before = getAnswer('servicesettings');
  const unknown = storedAnswer('servicesettings', { user: undefined });
  App.launchParameter = (name) => (name === 't' ? 'token' : undefined);
  for (const closed of [unknown, settings()]) {
    closed.write({ serviceName: 'Other' });
    expect(closed.read()).toBeUndefined();
  }
  expect(getAnswer('servicesettings')).toBe(before);
});

it.each(['', '{"serviceName":', 'null', '"text"', '[]'])('treats the invalid entry %j as a cache miss', (text) => {
  setAnswer('servicesettings', text);
  expect(settings().read()).toBeUndefined();
});

it('caches nothing after a sign-out on any tab, not even the response to an earlier request', () => {
  pageOwner.emailAddress = 'ann@x.org';
  App.setPref({ sessionOwner: labelOf('ann@x.org') });
  const earlier = settings();
  App.setPref({ sessionOwner: '' });
  for (const entry of [earlier, settings()]) entry.write({ serviceName: 'Acme' });
  pageOwner.emailAddress = undefined;
  expect(getAnswer('servicesettings')).toBeUndefined();
});
