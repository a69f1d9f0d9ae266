import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import { vent } from '#base/bus';
import { type LabelRecord, ServiceLabel } from '#service/messages/ServiceLabel';
import { type Answer, failure } from '#service/transport/answer';
import type { Callback } from '#service/transport/operation';
import { MessageLabels } from './MessageLabels';

const label = (name: string): LabelRecord => ({ labelGuid: name.toLowerCase(), name });
const [clients, friends] = [label('Clients'), label('Friends')];

/** The bus context of the tests' subscriptions. */
const ears = {};
/** Requests in the order sent, each with its response callback. */
let asked: Array<[what: string, guid: string, answer: (answer: Answer<object>) => void]>;
let notices: unknown[];
let labels: MessageLabels;

beforeEach(() => {
  asked = [];
  notices = [];
  const ask =
    (what: string) =>
    ({ guid = '', name = guid }: { guid?: string; name?: string }, done?: Callback<never>) =>
      void asked.push([what, name, (answer) => done?.(answer as never, {})]);
  vi.spyOn(ServiceLabel, 'addMessageLabel').mockImplementation(ask('+'));
  vi.spyOn(ServiceLabel, 'removeMessageLabel').mockImplementation(ask('-'));
  vi.spyOn(ServiceLabel, 'createLabel').mockImplementation(ask('new'));
  vi.spyOn(ServiceLabel, 'getLabels').mockImplementation((done) => void done?.({ results: [] }, {}));
  provide({ labelController: { labelHash: {} } as never });
  vent.on('alert:event', ({ text, message }) => notices.push(text ?? message), ears);
  labels = new MessageLabels('m1', [clients, friends, clients], () => {});
});

afterEach(() => vent.destroy(ears));

const answer = (told: Answer<object>) => asked.at(-1)![2](told);
const settled = () => new Promise((done) => setTimeout(done));
const names = () => labels.list.map(({ name }) => name);
const sent = () => asked.map(([what, guid]) => what + guid);

it('knows a label by its guid, however that is written', () => {
  const written = { ...clients, labelGuid: 'CLI-ENTS' };
  expect(labels.has(written)).toBe(true);
  labels.onReload();
  labels.remove(written);
  answer({});
  labels.replace([clients, friends]);
  expect(names()).toEqual(['Friends']);
});

it('updates on each response, with one request per label at a time', () => {
  const done = vi.fn();
  labels.add(label('New'), done);
  labels.add(label('New'));
  labels.remove(clients);
  labels.remove(clients);
  expect([sent(), names(), labels.isPending(clients)]).toEqual([
    ['+new', '-clients'],
    ['Clients', 'Friends', 'Clients'],
    true,
  ]);
  answer({});
  // the message has this label twice, and only the first is removed
  expect(names()).toEqual(['Friends', 'Clients']);
  asked[0]![2]({});
  expect([names(), done.mock.calls.length, labels.isPending(clients)]).toEqual([
    ['Friends', 'Clients', 'New'],
    1,
    false,
  ]);
});

it('keeps changes made during a reload, whichever response comes first', () => {
  const [added, late] = [label('Added'), label('Late')];
  labels.onReload();
  labels.add(added);
  answer({});
  labels.remove(friends);
  answer({});
  labels.add(late);
  labels.replace([clients, friends, late]);
  answer({});
  expect(names()).toEqual(['Clients', 'Late', 'Added']);
  // the next reload counts as it is
  labels.onReload();
  labels.replace([friends]);
  expect(names()).toEqual(['Friends']);
});

it.each([
  [failure('800', 'Not <b>now</b>'), ['Not <b>now</b>']],
  [failure(0, 'error'), [expect.stringContaining('unable to connect')]],
])('shows the error and allows a retry: %o', (refusal, expected) => {
  labels.remove(friends);
  answer(refusal);
  expect([notices, names(), labels.isPending(friends)]).toEqual([expected, ['Clients', 'Friends', 'Clients'], false]);
});

it('takes the message out of the list of the removed label, and back in, and updates the counts', () => {
  App.Globals.route = { module: 'm', folder: 'friends' };
  vent.on('list:item:left:folder', (guid) => notices.push(guid), ears);
  vent.on('refresh:module:list', () => notices.push('refresh'), ears);
  vent.on('folder:selector:get:counts', () => notices.push('counts'), ears);
  labels.remove(clients);
  answer({});
  labels.remove(friends);
  answer({});
  labels.add(friends);
  answer({});
  App.Globals.route = null;
  expect(notices).toEqual(['counts', 'm1', 'counts', 'refresh', 'counts']);
});

it('retries once the session is renewed', () => {
  provide({
    checkSessionExpiredAPI(_, retry) {
      if (retry) retry();
    },
  });
  labels.remove(friends);
  answer(failure('811', 'Session expired'));
  answer({});
  expect([sent(), names(), notices]).toEqual([['-friends', '-friends'], ['Clients', 'Clients'], []]);
});

it.each([
  ['   ', 'Please enter a label name and try again'],
  ['Clients', 'A folder called <b>Clients</b> already exists. Please use a different name and try again.'],
])('sends no request for the name "%s"', (name, notice) => {
  labels.create(name, ['Clients'], () => {});
  expect([notices, sent()]).toEqual([[notice], []]);
});

it('assigns a new label to the message, unless the name already exists', async () => {
  const done = vi.fn();
  labels.create('<i>New', ['Clients'], done);
  answer(failure('800', 'Taken'));
  await settled();
  expect(notices).toEqual([expect.stringContaining('<b>&lt;i&gt;New</b> already exists')]);

  labels.create('New ', ['Clients'], done);
  labels.create('New ', ['Clients'], done);
  answer(label('New'));
  await settled();
  expect([sent().slice(1), names()]).toEqual([
    ['newNew ', '+new'],
    ['Clients', 'Friends', 'Clients'],
  ]);
  answer({});
  expect([names().at(-1), done.mock.calls]).toEqual(['New ', [[{ labelGuid: 'new', name: 'New ' }]]]);
});
