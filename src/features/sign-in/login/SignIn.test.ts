import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { vent } from '#base/bus';
import { provideDiscovery } from '#service/portal/Discovery';
import type { PortalRecord } from '#service/portal/PortalRecord';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import type { SessionLogin } from '../session/SessionLogin';
import { LoginState } from './LoginState';
import { SignIn } from './SignIn';

provideDiscovery();

// the directory writes the same guid in several ways
const acme: PortalRecord = { serviceGuid: 'A1', serviceCode: 'acme', serviceName: 'Acme', urls: {} };
const other: PortalRecord = { ...acme, serviceGuid: '2', serviceCode: 'other' };
const address = 'petra@acme.example';

const told: unknown[] = [];
let asked: Request[];
let answers: Record<string, () => Response | Promise<Response>>;
let state: LoginState;
let signIn: SignIn;
const enter = vi.fn();

/** Waits for pending responses. */
const settled = () => new Promise((done) => setTimeout(done, 5));

async function give(emailAddress: string): Promise<void> {
  signIn.changeAddress(emailAddress);
  signIn.submit();
  await settled();
}

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: 'https://directory.example', vpsUrl: 'https://portal.example' });
  Object.assign(App, { portalPermissionsManager: { isKeepMeLoggedInEnabled: true, isRememberMeEnabled: true } });
  App.setPref({ penGuid: 'a-1' });
  vi.stubGlobal('navigator', { userAgent: '', vendor: '' });
  QueryString.list = {};
  answers = { '/discovery': () => json({ count: 1, results: [acme] }), '/login': () => json({ sessionToken: 'T' }) };
  asked = stubFetch(({ url }) => {
    const name = Object.keys(answers).find((end) => new URL(url).pathname.endsWith(end));
    return name ? answers[name]!() : json({});
  });
  state = new LoginState({ update() {}, focus() {} });
  signIn = new SignIn(state, { enter } as Partial<SessionLogin> as SessionLogin);
  for (const name of ['alert:event', 'confirm:event'] as const)
    vent.on(name, ({ title }: { title?: string }) => told.push(title), told);
  for (const name of ['begin:registration', 'login:redirect:registrationconfirm', 'show:offline:alert'] as const)
    vent.on(name, () => told.push(name), told);
});

afterEach(() => {
  signIn.destroy();
  vent.destroy(told);
  told.length = 0;
  enter.mockReset();
  App.removePreference('penGuid', 'emailAddress');
  vi.unstubAllGlobals();
});

const withAccounts = (...names: Array<[name: string, usedLast?: boolean]>) => [
  { ...acme, authenticators: names.map(([name, usedLast = false]) => ({ name, usedLast })) },
];

it.each([
  ['a password', address, { count: 1, results: [acme] }, { step: 'password', methods: [] }],
  ['a password, to people of other portals', address, { count: 1, results: [other] }, { step: 'password' }],
  [
    'the company',
    address,
    { count: 1, results: [{ ...acme, ssoEnabled: true, ssoProxyName: 'Acme ID', urls: { IdProxy: '/idp' } }] },
    { step: 'corporate', corporateName: 'Acme ID' },
  ],
  [
    'a password beside accounts that were never used',
    address,
    { count: 1, results: withAccounts(['Google'], ['Other ID']) },
    { step: 'password', methods: [{ id: 'google' }, { id: 'other id' }, { id: 'local' }] },
  ],
  [
    'the account that was used last',
    address,
    { count: 1, results: withAccounts(['Google'], ['Microsoft', true]) },
    { step: 'provider', method: { id: 'microsoft' } },
  ],
  [
    'Google, to whoever has mail there',
    'anna.b.c@gmail.com',
    { count: 1, results: withAccounts(['Google'], ['Microsoft', true]) },
    { step: 'provider', method: { id: 'google' } },
  ],
  [
    'a password to whoever has mail at Google, where it is of no use',
    'anna.b.c@gmail.com',
    { count: 1, results: withAccounts(['Microsoft', true]) },
    { step: 'password' },
  ],
])('asks for %s', async (_, emailAddress, found, expected) => {
  answers['/discovery'] = () => json(found);
  await give(emailAddress);
  expect(state).toMatchObject(expected);
  expect(told).toEqual([]);
});

it.each([
  [address, withAccounts(['Google'], ['Microsoft'])],
  ['anna.b.c@gmail.com', withAccounts(['Microsoft'])],
])('offers %s the account that the page was opened for', async (emailAddress, results) => {
  QueryString.list = { ce: 'o365' };
  answers['/discovery'] = () => json({ count: 1, results });
  await give(emailAddress);
  expect(state.method).toMatchObject({ id: 'microsoft' });
});

it('keeps the message that the URL names when it continues at the portal of the address', async () => {
  vi.stubGlobal('location', { pathname: '/', hash: '#m/i/' });
  const redirect = vi.spyOn(App, 'redirectTo').mockReturnValue();
  QueryString.list = { mg: 'M' };
  App.removePreference('penGuid');
  await give(address);
  expect(redirect).toHaveBeenCalledExactlyOnceWith('/acme/?email=petra%40acme.example&mg=M#m/i/');
  redirect.mockRestore();
});

it('sends an unknown address to registration', async () => {
  answers['/discovery'] = () => json({ count: 0, results: null });
  await give(address);
  expect(told).toEqual(['begin:registration']);
});

it('looks up only a valid address, and only once', async () => {
  await give('petra');
  expect([told, asked.length]).toEqual([['Invalid email address'], 0]);
  signIn.changeAddress(address);
  signIn.submit();
  signIn.submit();
  await settled();
  expect(asked.length).toBe(1);
});

it('ignores the lookup response after the address changed or the lookup was cancelled', async () => {
  for (const drop of [() => signIn.changeAddress('other@acme.example'), () => vent.pub('cancel:login:xhr')]) {
    let answer = (_: Response) => {};
    answers['/discovery'] = () => new Promise((answered) => (answer = answered));
    await give(address);
    drop();
    answer(json({ count: 0, results: [] }));
    await settled();
    expect(state.step).toBe('address');
  }
  expect(told).toEqual([]);
});

it('signs in with the password and stores the chosen options', async () => {
  App.setPref({ authKey: 'K' });
  await give(address);
  Object.assign(state, { password: 'secret', rememberMe: false });
  signIn.submit();
  await settled();
  expect(enter).toHaveBeenCalledWith('T');
  expect(await asked[1]?.json()).toMatchObject({ username: address, password: 'secret' });
  expect(App.getPref()).toMatchObject({ emailAddress: address, keepLoggedIn: true, rememberMe: false, authKey: false });
  expect(state.password).toBe('');
});

it.each([
  ['803', ['Login failed'], ''],
  ['920', ['Registration completion is required.'], 'secret'],
  ['804', ['login:redirect:registrationconfirm'], 'secret'],
  ['56', ['Password Expired'], 'secret'],
  ['55', ['Password Throttled'], 'secret'],
  ['928', [], 'secret'],
  ['0', ['show:offline:alert'], 'secret'],
  ['999', [' '], ''],
])(
  'shows the matching notice for error %s, and leaves the stored session alone',
  async (errorCode, expected, password) => {
    const stored = { authKey: 'K', keepLoggedIn: true, ssouser: true };
    App.setPref(stored);
    answers['/login'] = () => json({ responseStatus: { errorCode, message: 'No.' } }, 400);
    await give(address);
    state.password = 'secret';
    signIn.submit();
    await settled();
    expect(told).toEqual(expected);
    expect(state).toMatchObject({ step: 'password', password, isSigningIn: false, doingLogin: false });
    expect(App.getPref()).toMatchObject(stored);
    expect(enter).not.toHaveBeenCalled();
  },
);
