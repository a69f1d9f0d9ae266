import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from '../transport/MessagingAPI';
import { ServiceUser } from './ServiceUser';

const petra = { emailAddress: 'petra@acme.example', firstName: 'Petra' };
const heard: unknown[] = [];

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: 'https://directory.example', vpsUrl: 'https://portal.example' });
  MessagingAPI.apiVersion = '/v1';
  App.setPref({ usersettings: false, contactlist: false, emailAddress: petra.emailAddress });
  ServiceUser.Data.settings = undefined;
  ServiceUser.bind();
});

afterEach(() => {
  ServiceUser.unbind();
  vent.destroy(heard);
  vi.useRealTimers();
  vi.unstubAllGlobals();
  heard.length = 0;
  MessagingAPI.authToken = '';
});

const person = { emailAddress: 'new@acme.example', password: '<b>&amp;' };

it.each<[string, () => unknown, object]>([
  [
    'registers plain names',
    () => ServiceUser.registerUser({ ...person, firstName: '<b>Tom</b> &amp; Jo', lastName: 'A < B', terms: true }),
    { ...person, firstName: 'Tom & Jo', lastName: 'A < B', termsAccepted: true },
  ],
  [
    'asks for the confirmation again by address',
    () => ServiceUser.resendRegistration('', 'new@acme.example'),
    { emailAddress: 'new@acme.example' },
  ],
  [
    'promotes an alias without passwords first',
    () => ServiceUser.promoteUserAlias('b@acme.example', 'old', ''),
    { emailAlias: 'b@acme.example' },
  ],
  [
    'promotes an alias with both passwords',
    () => ServiceUser.promoteUserAlias('b@acme.example', 'old', 'new'),
    { emailAlias: 'b@acme.example', oldPassword: 'old', newPassword: 'new' },
  ],
  [
    'confirms an alias without a password',
    () => ServiceUser.confirmUserAlias({ token: '5', password: '' }),
    { confirmationToken: '5' },
  ],
  [
    'keeps a value to the user unless told otherwise',
    () => ServiceUser.setSingleUserExtensions({ name: 'has-login', value: true }),
    { extensions: [{ name: 'has-login', value: true, isPublic: false }] },
  ],
  [
    'changes names as plain text and leaves the rest alone',
    () => ServiceUser.updateUserSettings({ firstName: 'Tom &amp; Jo', lastName: '', language: 'de' }),
    { firstName: 'Tom & Jo', lastName: '', language: 'de' },
  ],
])('%s', async (_, call, body) => {
  const asked = stubFetch();
  call();
  expect(await asked[0]!.json()).toEqual(body);
});

/** Asks for the settings; the end is when the fresh answer has been told. */
async function getSettings(callback?: (answer: object) => void): Promise<void> {
  const end = new Promise((told) => vent.once('api:get:user:settings:complete', told));
  vent.pub('api:get:user:settings', callback);
  await end;
}

it('answers with the stored settings at once, then tells the fresh ones', async () => {
  stubFetch(() => json(petra));
  await getSettings();
  stubFetch(() => json({ ...petra, firstName: 'Petra Maria' }));
  vent.on(
    'get:user:settings:complete',
    (_, { isCached }) => heard.push([ServiceUser.Data.settings?.firstName, isCached]),
    heard,
  );
  const callback = vi.fn();
  const end = getSettings(callback);
  expect(callback).toHaveBeenCalledWith(expect.objectContaining(petra), { isCached: true });
  await end;
  expect(callback).toHaveBeenCalledTimes(1);
  expect(heard).toEqual([
    ['Petra', true],
    ['Petra Maria', undefined],
  ]);
});

it("does not take another user's settings for the user's", async () => {
  stubFetch(() => json(petra));
  await getSettings();
  App.setPref({ emailAddress: 'gustav@acme.example' });
  stubFetch(() => json({ emailAddress: 'gustav@acme.example' }));
  await getSettings((answer) => heard.push(answer));
  expect(heard).toEqual([expect.objectContaining({ emailAddress: 'gustav@acme.example' })]);
});

it('tells a refusal and keeps the settings', async () => {
  ServiceUser.Data.settings = petra;
  stubFetch(() => json({ responseStatus: { errorCode: '907', message: '' } }));
  vent.on('get:user:settings:complete', (answer) => heard.push(answer.responseStatus?.errorCode), heard);
  await getSettings((answer) => heard.push(answer));
  expect(heard).toEqual([expect.objectContaining({ responseStatus: expect.anything() }), '907']);
  expect(ServiceUser.Data.settings).toBe(petra);
});

/** The first contact that the caller gets. */
const getContacts = (name: string, page: number, pageSize: number, forceRefresh?: boolean) => {
  stubFetch(() => json({ currentPage: page, results: [{ emailAddress: name }] }));
  return new Promise((answered) =>
    ServiceUser.getUserContacts({ page, pageSize, ...(forceRefresh && { forceRefresh }) }, (answer) =>
      answered(!answer.responseStatus && answer.results[0]?.emailAddress),
    ),
  );
};

it('stores the first page of contacts and nothing else, for the user alone', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  expect(await getContacts('before', 1, 25)).toBe('before');
  ServiceUser.Data.settings = petra;
  expect(await getContacts('first', 1, 25)).toBe('first');
  expect(await getContacts('second', 2, 25)).toBe('second');
  expect(await getContacts('all', 1, 999)).toBe('all');
  expect(await getContacts('later', 1, 25)).toBe('first');
  expect(await getContacts('forced', 1, 25, true)).toBe('forced');
  ServiceUser.Data.settings = { emailAddress: 'gustav@acme.example' };
  expect(await getContacts('his', 1, 25)).toBe('his');
});

it('forgets the key only when the service has', async () => {
  stubFetch(() => json({ authenticationToken: 'key' }));
  await new Promise((answered) => ServiceUser.getNewAuthenticationToken(answered));
  stubFetch(() => json({}, 500));
  await new Promise((answered) => ServiceUser.expireAuthenticationToken(answered));
  expect(MessagingAPI.authToken).toBe('key');
  const asked = stubFetch();
  await new Promise((answered) => ServiceUser.expireAuthenticationToken(answered));
  expect(await asked[0]!.json()).toEqual({ authenticationToken: 'key' });
  expect(MessagingAPI.authToken).toBe('');
});
