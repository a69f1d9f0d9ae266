import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { getAnswer, setAnswer } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from '../transport/MessagingAPI';
import { ServiceAPI } from './ServiceAPI';

const central = 'https://directory.example';
const portal = 'https://portal.example/acme';
const refusal = () => json({ responseStatus: { errorCode: '800', message: 'No' } }, 400);
const calls: unknown[] = [];

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: central, vpsUrl: portal, apiVersion: '/v1', authToken: 'key' });
  App.setPref({ token: 'stored', admin: true });
  setAnswer('publicgetservicesingle');
  setAnswer('ping');
  setAnswer('usersettings', '{}');
  ServiceAPI.bind();
});

afterEach(() => {
  ServiceAPI.unbind();
  vent.destroy(calls);
  vi.unstubAllGlobals();
  calls.length = 0;
  Object.assign(App, { sessionToken: undefined, proxySessionToken: undefined, maintenanceMode: undefined });
});

it.each<[string, () => unknown, string, string, object?]>([
  [
    'omits empty parameters of a user lookup',
    () => ServiceAPI.getServiceUser('5', '', 'a+b@acme.example'),
    'GET',
    `${central}/api/services/5/users/single?emailAddress=a%2Bb%40acme.example`,
  ],
  [
    'sends only the given fields of a group change',
    () => ServiceAPI.updateServiceUserServiceUserGroup({ serviceGuid: '5', serviceUserGroupType: 'Professional' }),
    'PUT',
    `${central}/api/services/5/users/group`,
    { serviceUserGroupType: 'Professional' },
  ],
  [
    'pings the address of another portal',
    () => ServiceAPI.pingVPS('https://other.example/b/services/api.aspx'),
    'GET',
    'https://other.example/b/api/public/ping',
  ],
  [
    'encodes a token from a link as one path segment',
    () => ServiceAPI.getData('../logout?'),
    'GET',
    `${portal}/api/v1/data/..%2Flogout%3F?token=..%2Flogout%3F`,
  ],
  [
    'validates a domain that is not well encoded',
    () => ServiceAPI.publicValidateDomain('100%.example'),
    'GET',
    `${central}/api/public/domains/validate?domain=100%25.example&refetch=false`,
  ],
  [
    'authenticates with the key of the user who stays signed in',
    () => ServiceAPI.authenticate(),
    'POST',
    `${portal}/api/v1/authenticate`,
    { authenticationToken: 'key', cookieless: true },
  ],
  [
    'hands the session to the directory, which gets no session header',
    () => ServiceAPI.authenticateServiceAdminUser('5'),
    'POST',
    `${central}/api/services/5/authenticate`,
    { serviceGuid: '5', token: 'stored' },
  ],
])('%s', async (_, call, method, address, body) => {
  const requests = stubFetch();
  call();
  const [request] = requests;
  expect([request!.method, request!.url]).toEqual([method, address]);
  if (body) expect(await request!.json()).toEqual(body);
});

it('signs out with the token of the sign-on proxy, not the stored one', () => {
  App.proxySessionToken = 'proxy';
  const requests = stubFetch();
  ServiceAPI.logoutProxy();
  expect(requests[0]!.headers.get('X-vp-session-token')).toBe('proxy');
});

it('returns the cached portal only for its own code or guid, case-insensitively', async () => {
  const acme = { serviceGuid: 'AB-1', serviceCode: 'Acme' };
  stubFetch(() => json(acme));
  await new Promise((resolve) => ServiceAPI.publicGetService('AB-1', resolve));
  expect(ServiceAPI.localGetSingle()).toEqual(acme);

  const requests = stubFetch(() => new Promise(() => {}));
  const callback = vi.fn();
  ServiceAPI.publicGetServiceSingle('ACME', callback);
  ServiceAPI.publicGetServiceSingleGuid('ab-1', callback);
  expect(callback.mock.calls.map(([answer]) => answer)).toEqual([acme, acme]);
  ServiceAPI.publicGetServiceSingle('other', callback);
  ServiceAPI.publicGetServiceSingleGuid('ab-2', callback);
  expect(callback).toHaveBeenCalledTimes(2);
  expect(requests).toHaveLength(4);
});

it('takes the API and build version only from a ping response that has a version', async () => {
  Object.assign(MessagingAPI, { apiVersion: '', buildVersion: '7.0' });
  stubFetch(() => json({ build: '8.0' }));
  await new Promise((resolve) => ServiceAPI.pingVPS(portal, resolve));
  expect([MessagingAPI.apiVersion, MessagingAPI.buildVersion]).toEqual(['', '7.0']);
  stubFetch(() => json({ version: 1, build: '8.0' }));
  await new Promise((resolve) => ServiceAPI.ping(resolve));
  expect([MessagingAPI.apiVersion, MessagingAPI.buildVersion]).toEqual(['/v1', '8.0']);
});

it('stores a renewed session token before calling back', async () => {
  stubFetch(() => json({ sessionToken: 'new' }));
  const tokens = await new Promise((resolve) =>
    vent.pub('api:auth:renew', () => resolve([App.getPref().token, App.sessionToken])),
  );
  expect(tokens).toEqual(['new', 'new']);
});

it('keeps the session token when renewal fails', async () => {
  App.sessionToken = 'old';
  stubFetch(refusal);
  await new Promise((resolve) => ServiceAPI.authenticateRenew(resolve));
  expect([App.getPref().token, App.sessionToken]).toEqual(['stored', 'old']);
});

it.each([
  ['at sign-out, even if that fails', () => ServiceAPI.logout(), refusal],
  ['when a link brings a session', () => ServiceAPI.getAuthData('5'), () => json({ authData: '{}' })],
])('clears the cached user settings %s', async (_, call, answer) => {
  stubFetch(answer);
  call();
  await vi.waitFor(() => expect(getAnswer('usersettings')).toBeUndefined());
});

it.each([
  ['administrator', () => json({ userName: 'Adele', sessionId: '7' }), { userName: 'Adele', sessionId: '7' }],
  ['stranger', refusal, false],
])('sets the administrator state before notifying anyone: %s', async (_, answer, isAdmin) => {
  stubFetch(answer);
  const recordCall = (name: string) => () => void calls.push([name, App.isAdmin, App.getPref().admin]);
  vent.on('smart:dashboard:admin:update', recordCall('update'), calls);
  vent.on('api:auth:service:admin:user:complete', recordCall('complete'), calls);
  vent.pub('api:auth:service:admin:user', '5', recordCall('callback'));
  expect(App.adminCalling).toBe(true);
  await vi.waitFor(() => expect(App.adminCalling).toBe(false));
  expect(calls).toEqual(['callback', 'update', 'complete'].map((name) => [name, isAdmin, Boolean(isAdmin)]));
});

it('clears adminCalling even if maintenance mode drops the response', async () => {
  App.maintenanceMode = vi.fn();
  stubFetch(() => json({ responseStatus: { errorCode: '50', message: '' } }));
  ServiceAPI.authenticateServiceAdminUser('5', () => calls.push('answered'));
  await vi.waitFor(() => expect(App.adminCalling).toBe(false));
  expect(calls).toEqual([]);
});
