import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { fakeDevice } from '#app/testing/fakeDevice';
import { vent } from '#base/bus';
import { Discovery } from '#service/portal/Discovery';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { portalCheck, whenBuildKnown } from './portalCheck';

const globex = {
  serviceCode: 'globex',
  ssoEnabled: true,
  urls: { MessagingApi: 'https://portal.example/services/api.aspx', IdProxy: 'https://idp.example/' },
};

const { removePortal } = App;
let answer: () => Response;
let data: () => Response | Promise<Response>;
let ping: () => Response | Promise<Response>;

beforeEach(() => {
  history.replaceState(null, '', '/globex/');
  App.removePortal = vi.fn();
  vi.spyOn(Discovery, 'signOnByItself').mockReturnValue(true);
  ping = () => json({});
  stubFetch(({ url }) => {
    if (url.includes('/services/single')) return answer();
    if (url.includes('/data/')) return data();
    return url.includes('/ping') ? ping() : json({});
  });
});

afterEach(() => {
  App.removePortal = removePortal;
  App.setPref({ token: false, authKey: false });
  history.replaceState(null, '', '/');
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  localStorage.clear();
  MessagingAPI.vpsUrl = MessagingAPI.ssoUrl;
});

it('returns to the root URL when the directory has no record of the portal', async () => {
  answer = () => new Response(null, { status: 204 });
  await portalCheck();
  expect(App.removePortal).toHaveBeenCalledOnce();
});

it.each([
  ['a browser tab starts the single sign-on, without the session of the last visit', false, { token: 'T' }, false, 1],
  ['the phone app resumes its session', true, { token: 'T' }, 'T', 0],
  ['the phone app signs in with its key', true, { authKey: 'K', keepLoggedIn: true }, undefined, 0],
  ['the phone app leaves the single sign-on to the sign-in page', true, {}, undefined, 0],
])('%s', async (_, isPhone, stored, token, signOns) => {
  if (isPhone) fakeDevice();
  answer = () => json(globex);
  App.setPref({ penCode: 'globex', ...stored });
  await portalCheck();
  expect(App.getPref().token).toBe(token);
  expect(Discovery.signOnByItself).toHaveBeenCalledTimes(signOns);
});

it('looks up the preset portal of a build at the root URL, for registration and other sign-ins', async () => {
  const { mode } = App;
  onTestFinished(() => {
    App.mode = mode;
  });
  vi.stubGlobal('Pen', { penCode: 'globex' });
  history.replaceState(null, '', '/');
  Discovery.discoveryData = undefined;
  answer = () => json(globex);
  await portalCheck();
  expect(Discovery.discoveryData).toEqual(globex);
});

it.each([
  ['50', 'maintenanceMode'],
  ['31', 'suspendedMode'],
] as const)('announces a portal that the directory refuses with code %s', async (errorCode, mode) => {
  App[mode] = vi.fn();
  answer = () => json({ responseStatus: { errorCode, message: 'No.' } }, 400);
  App.isBetweenSessions = true;
  await portalCheck();
  App.isBetweenSessions = false;
  expect(App[mode]).not.toHaveBeenCalled();
  vent.pub('app:init:controller');
  expect(App[mode]).toHaveBeenCalledOnce();
});

it('waits two seconds for the build of the server, and not at all when a visit before has learnt it', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  answer = () => json(globex);
  ping = () => new Promise(() => {});
  await portalCheck();
  let isKnown = false;
  void whenBuildKnown().then(() => (isKnown = true));
  await vi.advanceTimersByTimeAsync(1900);
  expect(isKnown).toBe(false);
  await vi.advanceTimersByTimeAsync(100);
  expect(isKnown).toBe(true);

  ping = () => json({ version: '1', build: '5.40.0.1' });
  await portalCheck();
  await whenBuildKnown();
  MessagingAPI.buildVersion = undefined;
  ping = () => new Promise(() => {});
  await portalCheck();
  await whenBuildKnown();
  expect(MessagingAPI.buildVersion).toBe('5.40.0.1');
  vi.useRealTimers();
});

it.each([
  ['the connection fails', () => Promise.reject(new TypeError()), '?Token=D', 'show:offline:alert'],
  ['the service refuses it', () => json({ responseStatus: { errorCode: '907', message: 'No.' } }, 400), '', 'No.'],
])('says that a link has no session when %s', async (_, refuse, search, told) => {
  const heard: unknown[] = [];
  vent.on('show:offline:alert', () => heard.push('show:offline:alert'), heard);
  vent.on('alert:event', ({ text }) => heard.push(text), heard);
  history.replaceState(null, '', '/globex/?Token=D');
  QueryString.init();
  answer = () => json(globex);
  data = refuse;
  await portalCheck();
  vent.pub('app:init:controller');
  expect([heard, location.search]).toEqual([[told], search]);
  vent.destroy(heard);
  QueryString.list = {};
});

it.each([
  ['keeps', 'that was sent there to sign in', 'sign-on', 'No.'],
  ['keeps', 'that was sent there to sign a document', 'pending-signature', 'No.'],
  ['drops', 'that was not sent there', 'other', false],
])('%s the text of an identity provider on a tab %s', async (_verb, _tab, stored, text) => {
  sessionStorage.setItem(stored, '#');
  onTestFinished(() => sessionStorage.removeItem(stored));
  history.replaceState(null, '', '/globex/?Error=521&ErrorMsg=No.');
  QueryString.init();
  answer = () => json(globex);
  await portalCheck();
  expect([QueryString.get('Error'), QueryString.get('ErrorMsg')]).toEqual(['521', text]);
  QueryString.list = {};
});
