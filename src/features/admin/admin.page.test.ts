import { afterEach, beforeEach, expect, it, type Mock, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { administration } from '#service/portal/administration';
import { portalLookup } from '#service/portal/portalLookup';
import { failure } from '#service/transport/answer';
import { AdminPages } from './AdminPages';
import type { ConsoleSettings } from './console/adminConsole';
import { startAdmin } from './index';

let root: HTMLElement;
let pages: AdminPages;
let alert: Mock;
const adminConsole = { init: vi.fn(), showViewById: vi.fn(), setIsAcxLogin: vi.fn(), destroy: vi.fn() };

const expired = failure('800', 'Expired');
const refused = failure('920', '<b>No</b>');
const at = (guid: string) => ({ route: { guid }, changes: {} });
const settled = () => vi.advanceTimersByTimeAsync(0);
const fields = () => [...root.querySelectorAll<HTMLElement>('.field')];

/** The operation gives these responses in turn, and the last one from then on. */
function respond(operation: keyof typeof administration, ...answers: object[]): Mock {
  const mock = vi.fn((...args: Array<(answer: object) => void>) => {
    args.at(-1)!(answers.length > 1 ? answers.shift()! : answers[0]!);
  });
  vi.spyOn(administration, operation).mockImplementation(mock as never);
  return mock;
}

async function open(guid: string): Promise<void> {
  pages = new AdminPages(root, at(guid));
  await settled();
}

/** Types addresses by the index of their field, 10 being the administrator's, and submits their form. */
async function add(addresses: Record<number, string>): Promise<void> {
  let form: HTMLFormElement | null = null;
  for (const [index, value] of Object.entries(addresses)) {
    const input = fields()[Number(index)]!.querySelector('input')!;
    Object.assign(input, { value }).dispatchEvent(new Event('input'));
    form = input.form;
  }
  form?.requestSubmit();
  await settled();
}

const outcome = (index: number) => fields()[index]!.querySelector('.message')!.textContent;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('ACX_MOD', adminConsole);
  Object.assign(App, { isAdmin: { sessionId: 'first' }, adminRoleGuid: undefined, addUsersSections: undefined });
  vi.spyOn(portalLookup, 'getService').mockImplementation(((_: string, done: Mock) => done({})) as never);
  respond('authenticateServiceAdminUser', { userName: 'adele', sessionId: 'second' });
  respond('inviteServiceUser', {});
  respond('getServiceUser', { serviceUserGuid: '7' });
  respond('updateServiceUserServiceUserGroup', {});
  respond('getRoles', { results: [{ name: 'Default#Admin', guid: '1' }] });
  respond('createServiceAdminUser', {});
  alert = vi.fn();
  vent.on('alert:event', alert);
  root = document.body.appendChild(document.createElement('div'));
});

afterEach(() => {
  pages.destroy();
  root.remove();
  vent.off('alert:event', alert);
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

it.each<[string, keyof typeof administration, object[], string[], number]>([
  ['four expired sessions', 'inviteServiceUser', Array(4).fill(expired), ['Added', 'Added'], 0],
  ['five expired sessions', 'inviteServiceUser', Array(5).fill(expired), ['Expired', 'Added'], 0],
  ['a refused invitation', 'inviteServiceUser', [refused], ['<b>No</b>', ''], 0],
  ['a refused lookup', 'getServiceUser', [refused], ['<b>No</b>', 'Added'], 0],
  ['a refused group change', 'updateServiceUserServiceUserGroup', [refused], ['<b>No</b>', 'Added'], 1],
])(
  'tells what became of two addresses after %s, and can add them again',
  async (_, operation, answers, told, alerts) => {
    respond(operation, ...answers, {});
    await open('add-users');
    await add({ 0: 'a@x.example', 4: 'b@x.example' });
    expect([outcome(0), outcome(4)]).toEqual(told);
    expect(alert).toHaveBeenCalledTimes(alerts);

    root.querySelector('form')!.requestSubmit();
    await settled();
    expect([outcome(0), outcome(4)]).toEqual(['Added', 'Added']);
  },
);

it('empties an added field after three seconds, unless the next address has been typed into it', async () => {
  await open('add-users');
  await add({ 0: 'a@x.example', 1: 'b@x.example' });
  const [first, second] = root.querySelectorAll('input');
  Object.assign(second!, { value: 'c@' }).dispatchEvent(new Event('input'));
  await vi.advanceTimersByTimeAsync(3000);
  expect([first!.value, second!.value]).toEqual(['', 'c@']);
});

it('starts no second run during the first, which goes on when the page is left', async () => {
  const invite = vi.spyOn(administration, 'inviteServiceUser').mockImplementation(() => undefined);
  await open('add-users');
  await add({ 0: 'a@x.example', 1: 'b@x.example' });
  await add({ 10: 'c@x.example' });
  expect(invite).toHaveBeenCalledTimes(1);

  pages.destroy();
  invite.mock.lastCall![2]!({}, {} as never);
  await settled();
  invite.mock.lastCall![2]!(refused, {} as never);
  await settled();
  expect(alert).toHaveBeenCalledExactlyOnceWith({ title: 'Error', text: 'b@x.example: <b>No</b>' });
});

it('keeps the addresses and their progress while another page is open, until the session ends', async () => {
  const stop = startAdmin();
  const invite = vi.spyOn(administration, 'inviteServiceUser').mockImplementation(() => undefined);
  await open('add-users');
  await add({ 0: 'a@x.example', 1: 'b@x.example' });
  pages.destroy();
  await open('add-users');
  await add({ 10: 'c@x.example' });
  expect(invite).toHaveBeenCalledTimes(1);

  for (const answer of [{}, refused]) {
    invite.mock.lastCall![2]!(answer, {} as never);
    await settled();
  }
  expect([outcome(0), outcome(1), alert.mock.calls.length]).toEqual(['Added', '<b>No</b>', 0]);
  const typed = () => [...root.querySelectorAll('input')].map(({ value }) => value).filter(Boolean);
  expect(typed()).toEqual(['a@x.example', 'b@x.example', 'c@x.example']);

  vent.pub('session:end');
  stop();
  pages.destroy();
  await open('add-users');
  expect(typed()).toEqual([]);
});

it('asks for the roles until it has found the administrator’s', async () => {
  const getRoles = respond('getRoles', { results: [] }, { results: [{ name: 'Default#Admin', guid: '1' }] });
  await open('add-users');
  await add({ 10: 'a@x.example' });
  expect(outcome(10)).toContain('An error occurred');
  await add({ 10: 'b@x.example' });
  await add({ 10: 'c@x.example' });
  expect([outcome(10), getRoles.mock.calls.length]).toEqual(['Added', 2]);
});

it('repeats the usage request four times, then tells the failure', async () => {
  const getUsage = respond('getServiceUsage', expired);
  await open('dashboard');
  expect(getUsage).toHaveBeenCalledTimes(5);
  expect(alert).toHaveBeenCalledExactlyOnceWith({ text: 'Expired' });
});

it('initializes the console once for the newest view, and again after the content area was cleared', async () => {
  pages = new AdminPages(root, at('dlp'));
  pages.reload(at('manage-users'));
  await settled();
  pages.reload(at('dlp'));
  expect(adminConsole.init).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ sessionId: 'first' }));
  expect(adminConsole.showViewById.mock.calls).toEqual([['manage-users'], ['dlp']]);

  vent.pub('prep:clear:content:region');
  pages.reload(at('dlp'));
  await settled();
  pages.reload(at('add-users'));
  expect([adminConsole.init.mock.calls.length, adminConsole.destroy.mock.calls.length]).toEqual([2, 2]);
});

it('calls nothing on the console when its page is left while it loads', async () => {
  pages = new AdminPages(root, at('dlp'));
  pages.destroy();
  await settled();
  for (const call of Object.values(adminConsole)) expect(call).not.toHaveBeenCalled();
});

it('forgets the role and ends the console at sign-out', async () => {
  const stop = startAdmin();
  App.adminRoleGuid = '1';
  await open('dlp');
  vent.pub('session:end');
  stop();
  expect(App.adminRoleGuid).toBeUndefined();
  expect(adminConsole.destroy).toHaveBeenCalledOnce();
});

it('logs why the console did not start, and offers a retry', async () => {
  App.isAdmin = undefined;
  respond('authenticateServiceAdminUser', { userName: 'adele' }, { userName: 'adele', sessionId: 'second' });
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  await open('dlp');
  expect(adminConsole.init).not.toHaveBeenCalled();
  expect(log).toHaveBeenCalledExactlyOnceWith(new Error('The response has no session id.'));
  root.querySelector('button')!.click();
  await settled();
  expect(adminConsole.init).toHaveBeenCalledWith(expect.objectContaining({ sessionId: 'second' }));
  expect(root.querySelector('button')).toBeNull();
});

it('leaves the console once the administrator session is lost', async () => {
  respond('authenticateServiceAdminUser', expired);
  await open('dlp');
  const { sessionRequester } = adminConsole.init.mock.lastCall![0] as ConsoleSettings;
  await expect(sessionRequester()).rejects.toEqual(expired.responseStatus);

  const onEmptyRoute = vi.fn();
  vent.once('app:empty:route', onEmptyRoute);
  pages.reload(at('manage-users'));
  expect(alert.mock.lastCall![0].title).toBe('admin not available');
  alert.mock.lastCall![0].escapecallback();
  expect(onEmptyRoute).toHaveBeenCalled();
});
