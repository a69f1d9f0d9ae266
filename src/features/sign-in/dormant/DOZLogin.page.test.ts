/*
 * Drives the legacy login screen in a real browser, with `fetch` replaced by a stub. A test sets
 * `responses`, fills in the form through `submit`, and waits for a hook or a bus event, since
 * sign-in runs asynchronously. The screen, the recorded requests and the responses are made anew
 * before each test, while the hook mocks live as long as the module and are cleared afterwards.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { App } from '#app/App';
import { servicecode } from '#app/launch/servicecode';
import { embedding } from '#app/platform/platformFlags';
import { recordEvents } from '#app/testing/recordEvents';
import { vent } from '#base/bus';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { DOZLogin } from './DOZLogin';

const petra = 'petra@acme.example';
const portal = (code: string, more = {}) => ({
  serviceGuid: `${code}-guid`,
  serviceCode: code,
  serviceName: code,
  urls: { MessagingApi: `https://${code}.example/services/api.aspx` },
  ...more,
});
const found = (...results: object[]) => ({ count: results.length, results });
const refusal = (errorCode: string) => ({ responseStatus: { errorCode, message: 'No' } });

let login: DOZLogin;
let requests: Request[];
/** Responses by method and the last segment of the path. */
let responses: Record<string, object>;
const hooks = { onSSOFail: vi.fn(), onLoginFail: vi.fn(), onLoginSuccess: vi.fn() };
const redirect = vi.fn();
const { mode } = embedding;

/**
 * Fields are found by their `type`. The `input` event is needed because the screen takes a value
 * only from its input listener. `submit({})` sends whatever was entered or preset before.
 */
function submit(fields: Record<string, string>): void {
  for (const [type, value] of Object.entries(fields)) {
    const field = login.getElem(`[type=${type}]`) as HTMLInputElement;
    field.value = value;
    field.dispatchEvent(new Event('input'));
  }
  login.getElem('.btn-primary')!.click();
}

const shown = (selector: string) => vi.waitUntil(() => login.getElem(selector));
/**
 * Compares only as many leading arguments of the last call as the test names, so further arguments
 * go unchecked.
 */
const reported = (hook: keyof typeof hooks, ...args: unknown[]) =>
  vi.waitFor(() => expect(hooks[hook].mock.lastCall?.slice(0, args.length)).toEqual(args));

beforeEach(async () => {
  embedding.mode = 'webapp';
  Object.assign(App, { portalPermissionsManager: {}, platformInfo: { isMobile: true }, proxySessionToken: false });
  Object.assign(MessagingAPI, { ssoUrl: 'https://directory.example', vpsUrl: 'https://directory.example' });
  vi.spyOn(App, 'redirectTo').mockImplementation(redirect);
  responses = {
    'POST login': { sessionToken: 'session' },
    'POST authenticate': { sessionToken: 'renewed' },
    'GET authenticationtoken': { authenticationToken: 'key' },
  };
  // The key joins the method and the last path segment: a POST to `/api/v1/login` looks up `POST
  // login`. A request without an entry gets an empty object, not a failure.
  requests = stubFetch(({ method, url }) =>
    json(responses[`${method} ${new URL(url).pathname.split('/').at(-1)}`] ?? {}),
  );
  login = new DOZLogin(document.body.appendChild(document.createElement('div')), {});
  // The hooks are copied into the existing object because the sign-in logic already holds a
  // reference to it.
  Object.assign(login.event, hooks);
});

afterEach(() => {
  login.destroy();
  login.root.remove();
  App.clearPreferences();
  embedding.mode = mode;
  localStorage.clear();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  // Without this, `lastCall` could still hold a call from the previous test and satisfy `reported`
  // too early.
  vi.clearAllMocks();
});

it('asks for the password when discovery needs it, offers the portals and signs in at the chosen one', async () => {
  responses['GET discovery'] = refusal('801');
  // Two portals are needed to bring up the list, as a single one is signed in to directly. The
  // last button then stands for `globex`.
  responses['POST discovery'] = found(portal('acme'), portal('globex'));
  submit({ email: petra });
  expect(await shown('#ssoLogin_password')).toBe(document.activeElement);
  submit({ password: 'secret' });
  (await shown('#loginpage-penselection button:last-of-type')).click();

  await reported('onLoginSuccess', 'session', 'key');
  // The first two requests are the discoveries, a GET without and a POST with the password. The
  // chosen portal must then be pinged before the login is sent to it.
  expect(requests.slice(2, 4).map(({ url }) => url)).toEqual([
    'https://globex.example/api/public/ping',
    'https://globex.example/api/v1/login',
  ]);
  expect(App.getPref()).toMatchObject({ token: 'session', authKey: 'key', penCode: 'globex' });
});

it('submits the discovery form on Tab out of its last field only', async () => {
  responses['GET discovery'] = refusal('801');
  responses['POST discovery'] = found(portal('acme'));
  await userEvent.type(login.getElem('#ssoLogin_user')!, `${petra}{Tab}`);
  await shown('#ssoLogin_password');
  // The password field now exists, so Tab in the address field merely moves the focus there, and
  // `secret` is typed into it. The request count stays at 1 until Tab leaves the password field.
  await userEvent.type(login.getElem('#ssoLogin_user')!, '{Tab}secret');
  expect([requests.length, hooks.onSSOFail.mock.calls]).toEqual([1, []]);
  await userEvent.keyboard('{Tab}');
  await reported('onLoginSuccess', 'session', 'key');
});

it('announces the portal, and begins a registration from an invitation or from the link in an alert', async () => {
  const takeEvents = recordEvents(
    'set:registration:controller:info',
    'login:pen:check:banner',
    'close:alert:event',
    'begin:registration',
  );
  responses['GET settings'] = { serviceName: 'Acme' };
  await login.signIn.initDefaults({ apiUrl: 'https://acme.example' });
  expect(takeEvents()).toMatchObject([
    ['set:registration:controller:info', { penName: 'Acme', event: login.event }],
    ['login:pen:check:banner'],
  ]);
  expect(login.root.querySelectorAll('.exist-alias.hide, .add-alias.hide')).toHaveLength(2);

  // The dialog stands outside the screen's root, as an alert would, so this also checks that links
  // are looked up in the whole document.
  login.root.insertAdjacentHTML('afterend', '<dialog open><a class="register" href="#register">Register</a></dialog>');
  vent.pub('login:bind:alert');
  document.querySelector<HTMLElement>('.register')!.click();
  document.querySelector('dialog')!.remove();
  // The key arrives as the event's payload and must come out as `ik`, whereas the click on the
  // link must add no key.
  vent.pub('querystring:invitationkey', 'K-1');
  expect(takeEvents()).toEqual([
    ['close:alert:event'],
    ['begin:registration', { penName: 'Acme' }],
    ['begin:registration', { penName: 'Acme', ik: 'K-1' }],
  ]);
});

it("hands the session to another portal's page without storing it for this one", async () => {
  embedding.mode = 'regular';
  // A count of 1 without any results also leads to the password prompt, as the refusal `801` does
  // in the tests above.
  responses['GET discovery'] = { count: 1, results: [] };
  responses['POST discovery'] = found(portal('globex'));
  const assignPortal = vi.spyOn(App, 'assignPortal').mockImplementation(() => {});
  const store = vi.spyOn(App, 'setPortalPreferences');
  // A precondition: if the page already belonged to `globex`, the session would not have to be
  // handed over at all.
  expect(servicecode()).not.toBe('globex');
  submit({ email: petra });
  await shown('#ssoLogin_password');
  submit({ password: 'secret' });
  await vi.waitFor(() => expect(assignPortal).toHaveBeenCalledWith('globex'));
  // The key is stored under the other portal's code. This page's own preferences must stay without
  // a token.
  expect(store).toHaveBeenCalledWith({ authKey: 'key', keepLoggedIn: true }, 'globex');
  expect(App.getPref().token).toBeFalsy();
});

// The single portal found has its own proxy, so the screen leaves without asking for a password.
// `redirect` is a mock, which keeps the test page in place.
it("leaves for a discovered portal's own identity proxy", async () => {
  const signOn = { ssoEnabled: true, ssoProxyUrl: 'https://id.example/', ssoProxyGuid: 'proxy' };
  responses['GET discovery'] = found(portal('acme', signOn));
  submit({ email: petra });
  await vi.waitFor(() => expect(redirect).toHaveBeenCalledWith('https://id.example/?IdPXGuid=proxy&Client=webapp'));
});

// Three ways to fail: text that is no email address, an address for which no portal is found, and
// a refusal, whose own code is passed on as a string.
it.each([
  ['petra', found(), 10200002],
  [petra, found(), -99],
  [petra, refusal('500'), '500'],
])('reports a failed discovery of %s with %o', async (email, response, code) => {
  responses['GET discovery'] = response;
  submit({ email });
  await reported('onSSOFail', code);
});

// The steps build on each other: the address from `initDefaults` and the portal found later stay
// in the screen, so later submits name only what changes.
it('reports the failures of a portal with single sign-on, then signs in without a key', async () => {
  const onUnconfirmed = vi.fn();
  vent.on('login:redirect:registrationconfirm', onUnconfirmed, login);
  // With `keepMeLoggedIn` disabled, the final `onLoginSuccess` must receive `false` in place of a
  // key.
  responses['GET settings'] = { sso: { enabled: true }, keepMeLoggedIn: { enabled: false } };
  responses['GET discovery'] = found();
  await login.signIn.initDefaults({ apiUrl: 'https://acme.example', email: petra });
  submit({});
  await reported('onLoginFail', 'SSO_USER_NOT_FOUND');

  responses['GET discovery'] = found(portal('acme'));
  submit({});
  await shown('#penLogin_password');
  submit({});
  await reported('onLoginFail', 1090003);

  // This refusal is announced on the bus with the user's address, and the same form can then be
  // submitted again.
  responses['POST login'] = refusal('804');
  submit({ password: 'secret' });
  await vi.waitFor(() => expect(onUnconfirmed).toHaveBeenCalledWith(petra));

  responses['POST login'] = { sessionToken: 'session' };
  submit({ password: 'secret' });
  await reported('onLoginSuccess', 'session', false);
});

it('exchanges a handed-over session for one of its own, and ends it', async () => {
  App.proxySessionToken = 'handed';
  await login.signIn.initDefaults({ apiUrl: 'https://acme.example' });
  await reported('onLoginSuccess', 'renewed', 'key');
  // The logout must carry the handed-over token, not the renewed one, or it would end the session
  // just obtained.
  expect(requests.find(({ url }) => url.endsWith('/logout'))?.headers.get('X-vp-session-token')).toBe('handed');
  expect(App.getExpiredToken('handed')).toBe(true);
});

it.each([true, false])(
  'shows a hint on focus and the error on blur, until the page changes (phone: %s)',
  (isMobile) => {
    Object.assign(App.platformInfo, { isMobile });
    const field = login.getElem('#ssoLogin_user')!;
    field.dispatchEvent(new Event('focus'));
    expect(document.body.textContent).toContain('Please enter your Email address');
    field.dispatchEvent(new Event('blur'));
    expect(document.body.textContent).toContain('Email address must not be empty');
    vent.pub('register:route:event');
    expect(document.body.textContent).not.toContain('must not be empty');
  },
);
