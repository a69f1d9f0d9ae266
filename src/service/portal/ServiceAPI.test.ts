import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from '../transport/MessagingAPI';
import { ServiceAPI } from './ServiceAPI';

const central = 'https://directory.example';
const portal = 'https://portal.example/acme';
const refusal = () => json({ responseStatus: { errorCode: '800', message: 'No' } }, 400);
const heard: unknown[] = [];

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: central, vpsUrl: portal, apiVersion: '/v1', authToken: 'key' });
  App.setPref({ token: 'stored', publicgetservicesingle: false, ping: false, usersettings: '{}', admin: true });
  ServiceAPI.bind();
});

afterEach(() => {
  ServiceAPI.unbind();
  vent.destroy(heard);
  vi.unstubAllGlobals();
  heard.length = 0;
  Object.assign(App, { sessionToken: undefined, proxySessionToken: undefined, maintenanceMode: undefined });
});

it.each<[string, () => unknown, string, string, object?]>([
  [
    'leaves out what is not known of a user',
    () => ServiceAPI.getServiceUser('5', '', 'a+b@acme.example'),
    'GET',
    `${central}/api/services/5/users/single?emailAddress=a%2Bb%40acme.example`,
  ],
  [
    'changes only what is given of a group',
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
    'keeps a token from a link in its place',
    () => ServiceAPI.getData('../logout?'),
    'GET',
    `${portal}/api/v1/data/..%2Flogout%3F?token=..%2Flogout%3F`,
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
  const asked = stubFetch();
  call();
  const [request] = asked;
  expect([request!.method, request!.url]).toEqual([method, address]);
  if (body) expect(await request!.json()).toEqual(body);
});

it('ends the session of the sign-on proxy, not that of the user', () => {
  App.proxySessionToken = 'proxy';
  const asked = stubFetch();
  ServiceAPI.logoutProxy();
  expect(asked[0]!.headers.get('X-vp-session-token')).toBe('proxy');
});

it('knows the last portal again by code and guid in any letter case, and no other', async () => {
  const acme = { serviceGuid: 'AB-1', serviceCode: 'Acme' };
  stubFetch(() => json(acme));
  await new Promise((answered) => ServiceAPI.publicGetService('AB-1', answered));
  expect(ServiceAPI.localGetSingle()).toEqual(acme);

  const asked = stubFetch(() => new Promise(() => {}));
  const callback = vi.fn();
  ServiceAPI.publicGetServiceSingle('ACME', callback);
  ServiceAPI.publicGetServiceSingleGuid('ab-1', callback);
  expect(callback.mock.calls.map(([answer]) => answer)).toEqual([acme, acme]);
  ServiceAPI.publicGetServiceSingle('other', callback);
  ServiceAPI.publicGetServiceSingleGuid('ab-2', callback);
  expect(callback).toHaveBeenCalledTimes(2);
  expect(asked).toHaveLength(4);
});

it('learns the server from a ping with a version only', async () => {
  Object.assign(MessagingAPI, { apiVersion: '', buildVersion: '7.0' });
  stubFetch(() => json({ build: '8.0' }));
  await new Promise((answered) => ServiceAPI.pingVPS(portal, answered));
  expect([MessagingAPI.apiVersion, MessagingAPI.buildVersion]).toEqual(['', '7.0']);
  stubFetch(() => json({ version: 1, build: '8.0' }));
  await new Promise((answered) => ServiceAPI.ping(answered));
  expect([MessagingAPI.apiVersion, MessagingAPI.buildVersion]).toEqual(['/v1', '8.0']);
});

it('runs on with a renewed session before the caller hears of it', async () => {
  stubFetch(() => json({ sessionToken: 'new' }));
  const tokens = await new Promise((answered) =>
    vent.pub('api:auth:renew', () => answered([App.getPref().token, App.sessionToken])),
  );
  expect(tokens).toEqual(['new', 'new']);
});

it('keeps the session when a renewal is refused', async () => {
  App.sessionToken = 'old';
  stubFetch(refusal);
  await new Promise((answered) => ServiceAPI.authenticateRenew(answered));
  expect([App.getPref().token, App.sessionToken]).toEqual(['stored', 'old']);
});

it.each([
  ['at sign-out, even if that fails', () => ServiceAPI.logout(), refusal],
  ['when a link brings a session', () => ServiceAPI.getAuthData('5'), () => json({ authData: '{}' })],
])("forgets the stored user's settings %s", async (_, call, answer) => {
  stubFetch(answer);
  call();
  await vi.waitFor(() => expect(App.getPref().usersettings).toBe(false));
});

it.each([
  ['administrator', () => json({ userName: 'Adele', sessionId: '7' }), { userName: 'Adele', sessionId: '7' }],
  ['stranger', refusal, false],
])('tells everybody whether the user is an %s', async (_, answer, isAdmin) => {
  stubFetch(answer);
  const hear = (name: string) => () => void heard.push([name, App.isAdmin, App.getPref().admin]);
  vent.on('smart:dashboard:admin:update', hear('update'), heard);
  vent.on('api:auth:service:admin:user:complete', hear('complete'), heard);
  vent.pub('api:auth:service:admin:user', '5', hear('callback'));
  expect(App.adminCalling).toBe(true);
  await vi.waitFor(() => expect(App.adminCalling).toBe(false));
  expect(heard).toEqual(['callback', 'update', 'complete'].map((name) => [name, isAdmin, Boolean(isAdmin)]));
});

it('ends the administrator sign-in also where maintenance swallows the answer', async () => {
  App.maintenanceMode = vi.fn();
  stubFetch(() => json({ responseStatus: { errorCode: '50', message: '' } }));
  ServiceAPI.authenticateServiceAdminUser('5', () => heard.push('answered'));
  await vi.waitFor(() => expect(App.adminCalling).toBe(false));
  expect(heard).toEqual([]);
});
