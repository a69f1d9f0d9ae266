import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetAnswers, getAnswer } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import type { UserContact } from '#model/people/UserContact';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import type { ContactRecord } from '#service/user/ContactRecord';
import { UserContactsController } from './UserContactsController';

const person = (name: string, more?: Partial<ContactRecord>) => ({ emailAddress: `${name}@acme.example`, ...more });
const signInAs = (name: string) => App.setPref({ emailAddress: `${name}@acme.example` });
const namesOf = (contacts: UserContact[]) => contacts.map(({ email }) => email.split('@')[0]);
const getAll = () => new Promise<UserContact[]>((resolve) => vent.pub('getall:usercontacts', resolve));
const has = (name: string) => Boolean(cache.getContactByKey('email', `${name}@acme.example`));

let cache: UserContactsController;
/** The service's pages. A missing one fails. */
let pages: Array<ContactRecord[] | undefined>;
let requests: Request[];

function restart(): void {
  cache.destroy();
  cache = new UserContactsController();
}

beforeEach(() => {
  Object.assign(MessagingAPI, { vpsUrl: 'https://portal.example', apiVersion: '/v1' });
  App.sessionToken = 'token';
  forgetAnswers();
  signInAs('petra');
  pages = [[person('ann')], [person('bob')]];
  requests = stubFetch(({ url }) => {
    const results = pages[Number(new URL(url).searchParams.get('page')) - 1];
    return results ? json({ results, totalPages: pages.length }) : json({ responseStatus: { errorCode: '800' } }, 400);
  });
  cache = new UserContactsController();
});

afterEach(() => {
  vi.useRealTimers();
  cache.destroy();
  vi.unstubAllGlobals();
});

it('gives every waiting caller all pages, from one download', async () => {
  const lists = await Promise.all([getAll(), getAll()]);
  expect(lists.map(namesOf)).toEqual([
    ['ann', 'bob'],
    ['ann', 'bob'],
  ]);
  expect(requests).toHaveLength(2);
});

it('lists aliases after their contact, except for the user’s own', async () => {
  const emailAliases = [{ emailAddress: 'desk@acme.example', status: 'Confirmed' }];
  pages = [[person('petra', { emailAliases }), person('ann', { firstName: 'Ann', emailAliases })]];
  expect(await getAll()).toMatchObject([
    { email: 'petra@acme.example', status: 'master', emailAliases: [] },
    { email: 'ann@acme.example', status: 'master' },
    { email: 'desk@acme.example', status: 'confirmed', firstName: 'Ann' },
  ]);
});

it('answers from the stored copy after a restart, then replaces and stores the whole list', async () => {
  await getAll();
  restart();
  pages.push([person('cy')]);
  expect(namesOf(await getAll())).toEqual(['ann', 'bob']);
  await expect.poll(() => has('cy')).toBe(true);
  restart();
  expect(namesOf(await getAll())).toEqual(['ann', 'bob', 'cy']);
});

it('ignores the stored copy of another user', async () => {
  await getAll();
  vent.pub('reset:usercontacts');
  signInAs('wanda');
  pages = [[person('cy')]];
  expect(namesOf(await getAll())).toEqual(['cy']);
});

it('keeps memory on a miss, and downloads once for all misses of some minutes', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] });
  await getAll();
  const onUpdate = vi.fn(() => has('cy'));
  vent.on('usercontacts:update', onUpdate, cache);
  pages = [[person('bob'), person('cy')]];
  const found = () => ['nobody', 'cy', 'bob'].map(has);
  expect(found()).toEqual([false, false, true]);
  vi.advanceTimersByTime(120_000);
  expect(['dan', 'nobody'].map(has)).toEqual([false, false]);
  expect(requests).toHaveLength(2);
  vi.advanceTimersByTime(180_000);
  await vi.waitFor(() => expect(found()).toEqual([false, true, true]));
  expect(onUpdate.mock.results).toMatchObject([{ value: true }]);
  vi.advanceTimersByTime(3_600_000);
  expect(requests).toHaveLength(3);

  // the last download is long ago
  has('eve');
  vi.advanceTimersByTime(0);
  await vi.waitFor(() => expect(requests).toHaveLength(4));
});

it('answers after a failed page, and keeps no partial list', async () => {
  pages[1] = undefined;
  expect(await getAll()).toEqual([]);
  expect(getAnswer('contacts')).toBeUndefined();
});

it('finds a contact by an address in another letter case', async () => {
  await getAll();
  expect([has('Ann'), has('cy')]).toEqual([true, false]);
});

it('drops a running download on a reset', async () => {
  const earlier = vi.fn();
  vent.pub('getall:usercontacts', earlier);
  vent.pub('reset:usercontacts');
  signInAs('wanda');
  pages = [[person('cy')]];
  expect(namesOf(await getAll())).toEqual(['cy']);
  expect(earlier).not.toHaveBeenCalled();
});

it('turns each address of the phone’s address book into an entry', () => {
  vent.once('get:mobile:contacts', (answer) =>
    answer([
      { name: { givenName: 'Ann', familyName: 'Ash' }, emails: [{ value: 'a@x.example' }, { value: 'b@x.example' }] },
      { name: { familyName: 'Yard', formatted: 'The Yard' }, emails: [{ value: 'c@x.example' }] },
      { name: null, emails: null },
    ]),
  );
  const callback = vi.fn();
  vent.pub('get:device:contacts', callback);
  expect(callback.mock.lastCall?.[0]).toMatchObject([
    { email: 'a@x.example', firstName: 'Ann', lastName: 'Ash', status: 'device', userGroupType: 'Device' },
    { email: 'b@x.example', firstName: 'Ann' },
    { email: 'c@x.example', firstName: 'The Yard', lastName: '' },
  ]);
});
