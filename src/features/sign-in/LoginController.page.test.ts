import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { PlatformInfo } from '#app/platform/PlatformInfo';
import { vent } from '#base/bus';
import '#locale/testing/useEnglish';
import { bindEvent, unbindEvent } from '#service/index';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { LoginController } from './LoginController';

const on = { enabled: true };
const petra = { emailAddress: 'petra@acme.example', firstName: 'Petra' };
const refusal = (errorCode: string) => json({ responseStatus: { errorCode, message: 'No.' } }, 400);

const heard: unknown[] = [];
let answers: Record<string, () => Response | Promise<Response>>;
let asked: string[];
let controller: LoginController;
const logout = vi.fn();

beforeEach(() => {
  document.body.innerHTML = '<div id="secmsg"></div>';
  Object.assign(MessagingAPI, { ssoUrl: 'https://directory.example', vpsUrl: 'https://portal.example' });
  const permissions = { isKeepMeLoggedInEnabled: true, init() {} };
  Object.assign(App, { portalPermissionsManager: permissions, singleMode: { enabled: true }, logout });
  Object.assign(App, { platformInfo: new PlatformInfo(), userSession: { takeUser() {} } });
  answers = {
    '/public/service/settings': () => json({ keepMeLoggedIn: on, rememberMe: on }),
    '/authenticate': () => json({ sessionToken: 'new' }),
    '/user/authenticationtoken': () => json({ authenticationToken: 'new key' }),
    '/user/settings': () => json(petra),
  };
  asked = [];
  stubFetch((request) => {
    const { pathname } = new URL(request.url);
    const name = Object.keys(answers).find((end) => pathname.endsWith(end));
    asked.push(
      [request.method, pathname.slice(7), request.headers.get('X-vp-session-token')].filter(Boolean).join(' '),
    );
    return name ? answers[name]!() : json({});
  });
  bindEvent();
  for (const name of ['launch:main:page:controller', 'show:offline:alert', 'show:timeout:alert'] as const)
    vent.on(name, () => heard.push(name), heard);
  vent.on('alert:event', ({ text, title }) => heard.push(text ?? title), heard);
});

afterEach(() => {
  controller.destroy();
  vent.pub('api:clean:user:settings');
  unbindEvent();
  vent.destroy(heard);
  heard.length = 0;
  logout.mockReset();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  QueryString.list = {};
  App.setPref({ token: false, authKey: false, expiredToken: '' });
  localStorage.clear();
  Object.assign(App, { proxySessionToken: false, sessionToken: undefined });
  MessagingAPI.vpsUrl = MessagingAPI.ssoUrl;
  document.body.replaceChildren();
});

const isIn = () => heard.includes('launch:main:page:controller');
const isAsked = () => document.querySelector('#page-login:not(.hide) #penLogin_user') !== null;

/** Opens the page, and waits for what comes of it. */
async function visit(): Promise<void> {
  controller = new LoginController();
  await vi.waitUntil(() => isIn() || isAsked() || logout.mock.calls.length > 0);
}

/** What was asked of the portal first, once it had told what it offers. */
const first = () => asked[1];

it.each([
  ['nobody', {}, {}, undefined],
  ['whoever has a key and wants to stay', { authKey: 'K', keepLoggedIn: true }, {}, 'POST /authenticate'],
  ['nobody for a key alone', { authKey: 'K' }, {}, undefined],
  ['whoever was handed over, by the key', { authKey: 'K' }, { proxySessionToken: 'P' }, 'POST /authenticate P'],
  ['whoever was handed over', {}, { proxySessionToken: 'P' }, 'GET /user/authenticationtoken P'],
  ['whoever has a session here', { token: 'T', authKey: 'K', keepLoggedIn: true }, {}, 'GET /user/settings T'],
])('signs in %s', async (_, preferences, handedOver, request) => {
  App.setPref(preferences);
  Object.assign(App, handedOver);
  await visit();
  expect(first()).toBe(request);
  expect([isIn(), isAsked()]).toEqual([request !== undefined, request === undefined]);
});

it('keeps nobody logged in where the portal does not want it', async () => {
  answers['/public/service/settings'] = () => json({});
  App.setPref({ authKey: 'K', keepLoggedIn: true });
  await visit();
  expect(isAsked()).toBe(true);
});

it('exchanges the session of a link for one of its own', async () => {
  QueryString.list = { t: 'linked' };
  App.setPref({ token: 'T' });
  await visit();
  expect(asked.slice(1, 4)).toEqual([
    'GET /user/authenticationtoken linked',
    'POST /logout linked',
    'POST /authenticate T',
  ]);
  expect(isIn()).toBe(true);
  expect([QueryString.has('t'), App.getExpiredToken('linked')]).toEqual([false, true]);
});

it('goes on with what else there is when the session of a link is refused', async () => {
  answers['/user/authenticationtoken'] = () => refusal('811');
  QueryString.list = { t: 'linked' };
  await visit();
  expect([isAsked(), heard]).toEqual([true, ['No.']]);
});

it.each(['', 'SMSESSION=LOGGEDOFF'])('signs out whoever has left the identity provider meanwhile: %s', async (left) => {
  vi.spyOn(document, 'cookie', 'get').mockReturnValue(left);
  App.setPref({ cookie: 'SMSESSION', authKey: 'K', keepLoggedIn: true });
  await visit();
  expect(logout).toHaveBeenCalled();
  expect(isIn()).toBe(false);
});

it.each([
  ['says nothing of a key that the service has forgotten', () => refusal('803'), []],
  ['says why a key is refused', () => refusal('1'), ['No.']],
  ['says that there is no connection', () => Promise.reject(new TypeError()), ['show:offline:alert']],
])('%s, and asks', async (_, answer, told) => {
  answers['/authenticate'] = answer;
  App.setPref({ authKey: 'K', keepLoggedIn: true });
  await visit();
  expect([isAsked(), heard]).toEqual([true, told]);
});

it('asks again when the rest of the program does not come', async () => {
  vi.spyOn(App, 'startFeatures').mockRejectedValueOnce(new TypeError());
  App.setPref({ token: 'T' });
  await visit();
  expect([isAsked(), heard]).toEqual([true, ['show:offline:alert']]);
});

it('tries the key when the session has expired, but not for ever', async () => {
  answers['/user/settings'] = () => refusal('811');
  App.setPref({ token: 'T', authKey: 'K', keepLoggedIn: true });
  await visit();
  expect(asked.filter((one) => one.startsWith('POST /authenticate')).length).toBe(1);
  expect([isAsked(), isIn()]).toEqual([true, false]);
});

it('waits with a sign-in until the link of an alias is looked into', async () => {
  let answer = (_: Response) => {};
  answers['/aliases/confirm/A'] = () => new Promise((answered) => (answer = answered));
  QueryString.list = { ic: 'A' };
  App.setPref({ authKey: 'K', keepLoggedIn: true });
  await visit();
  expect([isAsked(), isIn()]).toEqual([true, false]);
  answer(refusal('1'));
  await vi.waitUntil(isIn);
});

it('follows a mailed link before it signs anybody in', async () => {
  QueryString.list = { fp: 'A' };
  App.setPref({ authKey: 'K', keepLoggedIn: true });
  await visit();
  expect([isAsked(), isIn()]).toEqual([true, false]);
});

it('shows what an identity provider says as plain text', async () => {
  QueryString.list = { Error: '521', ErrorMsg: '<img src=x onerror=alert(1)>' };
  await visit();
  expect(heard).toEqual(['<img src=x onerror=alert(1)>']);
});

it('remembers the address only where it is wanted', async () => {
  const field = () => document.querySelector<HTMLInputElement>('#penLogin_user')!.value;
  App.setPref({ emailAddress: petra.emailAddress, rememberMe: true });
  await visit();
  expect(field()).toBe(petra.emailAddress);
  controller.destroy();
  App.setPref({ rememberMe: false });
  await visit();
  expect([field(), App.getPref().emailAddress]).toEqual(['', '']);
});
