import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { failure } from '#service/transport/answer';
import { ServiceUser } from '#service/user/ServiceUser';
import { AliasManagementController } from './AliasManagementController';

const ears = {};
let root: HTMLElement;
let page: AliasManagementController;
let listed: string[];
let status: string;

beforeEach(async () => {
  listed = ['a@x.org', 'b@x.org'];
  status = 'Confirmed';
  Object.assign(App, { portalPermissionsManager: { isEmailAliasEnabled: true } });
  vi.spyOn(ServiceUser, 'getUserAlias').mockImplementation(
    (done) => void done?.({ results: listed.map((emailAddress) => ({ emailAddress, status })) }, {}),
  );
  vent.on('confirm:event', ({ callback }) => queueMicrotask(() => callback?.(true)), ears);
  root = document.body.appendChild(document.createElement('div'));
  page = new AliasManagementController(root);
  page.mount();
  await vi.waitFor(() => expect(rows()).toHaveLength(3));
});

afterEach(() => {
  page.destroy();
  vent.destroy(ears);
  root.remove();
  vi.restoreAllMocks();
});

const rows = () => [...root.querySelectorAll('li')];
const busy = () => rows().map((row) => row.ariaBusy === 'true');
const removeButton = (address: string) => root.querySelector<HTMLElement>(`[aria-label="Remove ${address}"]`)!;

it('removes one alias at a time, and shows in its row that it is being removed', async () => {
  let answer: (given: object) => void = () => {};
  const remove = vi.spyOn(ServiceUser, 'removeUserAlias').mockImplementation((_, done) => {
    answer = (given) => done?.(given, {});
    return undefined;
  });
  removeButton('a@x.org').click();
  await vi.waitFor(() => expect(busy()).toEqual([false, true, false]));
  removeButton('a@x.org').click();
  removeButton('b@x.org').click();
  await new Promise((done) => setTimeout(done));
  expect(remove).toHaveBeenCalledOnce();

  listed = ['b@x.org'];
  answer({});
  await vi.waitFor(() => expect(busy()).toEqual([false, false]));
  removeButton('b@x.org').click();
  await vi.waitFor(() => expect(remove).toHaveBeenCalledTimes(2));
  answer(failure('800', 'This alias is needed.'));
  await vi.waitFor(() => expect(busy()).toEqual([false, false]));
});

function add(address: string, answer = {}): void {
  vi.spyOn(ServiceUser, 'addUserAlias').mockImplementation((_, done) => {
    listed.push(address);
    done?.(answer, {});
    return undefined;
  });
  root.querySelector<HTMLInputElement>('#newEmailAlias')!.value = address;
  root.querySelector('form')!.requestSubmit();
}

it('lists an alias that was added, although no answer has arrived', async () => {
  add('c@x.org', failure(0, ''));
  await vi.waitFor(() => expect(removeButton('c@x.org')).not.toBeNull());
});

it('keeps an alias on the list when an earlier listing arrives late', async () => {
  let arrive: (() => void) | undefined;
  vi.mocked(ServiceUser.getUserAlias).mockImplementationOnce((done) => {
    arrive = () => done?.({ results: [] }, {});
    return undefined;
  });
  add('c@x.org');
  await vi.waitFor(() => expect(arrive).toBeDefined());
  add('d@x.org');
  await vi.waitFor(() => expect(rows()).toHaveLength(5));
  arrive!();
  await new Promise((done) => setTimeout(done));
  expect(rows()).toHaveLength(5);
});

it('reads the list on the return to the window while an alias is pending, which another tab may have confirmed', async () => {
  status = 'Pending';
  add('c@x.org');
  await vi.waitFor(() => expect(removeButton('a@x.org')).toBeNull());
  status = 'Confirmed';
  vi.mocked(ServiceUser.getUserAlias).mockClear();
  window.dispatchEvent(new Event('focus'));
  await vi.waitFor(() => expect(removeButton('c@x.org')).not.toBeNull());
  window.dispatchEvent(new Event('focus'));
  expect(ServiceUser.getUserAlias).toHaveBeenCalledOnce();
});
