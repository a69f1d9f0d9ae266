import { afterEach, beforeEach, expect, it, type MockInstance, vi } from 'vitest';
import { App, provide } from '#app/App';
import { forgetRoute } from '#app/Globals';
import { Folders } from '#app/routing/route';
import { vent } from '#base/bus';
import { type LabelRecord, ServiceLabel } from '#service/messages/ServiceLabel';
import { pageOwner } from '#service/session/pageOwner';
import { failure } from '#service/transport/answer';
import { LabelController } from './LabelController';

const published: unknown[] = [];
const record = (...events: Parameters<typeof vent.on>[0][]) => {
  for (const name of events) vent.on(name, (...args: unknown[]) => published.push([name, ...args]), published);
};
let labels: LabelController;
let request: MockInstance<typeof ServiceLabel.getLabels>;

beforeEach(() => {
  vi.useFakeTimers();
  App.portalPermissionsManager = { isLabelsEnabled: true } as never;
  App.setPref({ emailAddress: 'ann@x.org' });
  request = vi.spyOn(ServiceLabel, 'getLabels').mockReturnValue(undefined);
  labels = new LabelController();
});

afterEach(() => {
  labels.destroy();
  vent.destroy(published);
  published.length = 0;
  forgetRoute();
  App.removePreference('emailAddress', 'defaultLabelGuid', 'defaultLabelName', 'defaultLabelEmail');
  App.portalPermissionsManager = undefined as never;
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const label = (name: string, more?: Partial<LabelRecord>): LabelRecord => ({
  labelGuid: name.toLowerCase(),
  name,
  allowAssetAdd: true,
  allowAssetRemove: true,
  ...more,
});
const inbox = label('Inbox', { labelGuid: 'own', systemType: 'Inbox' });
const answer = (...results: LabelRecord[]) => vent.pub('api:get:labels:complete', { results }, {});

it('adds labels to the built-in message folders', () => {
  answer(inbox, label('Clients'), label('Locked', { allowAssetRemove: false }));
  answer(inbox, label('Friends'));
  const { byName, byId, default: first } = Folders.m!;
  expect(byName).toMatchObject({ Inbox: 'am', 'Inbox  ': 'own', 'Friends  ': 'friends' });
  expect(Object.keys(byId)).toEqual(['am', 's', 'd', 't', 'a', 'own', 'friends']);
  expect(first).toBe('Inbox  ');

  vent.pub('api:get:counts:complete', { messageLabelCounts: [{ labelGuid: 'friends', count: 3 }] }, {});
  // reloaded labels keep their counts until new counts arrive
  answer(inbox, label('Friends'));
  expect(labels.labelList.map(({ count }) => count)).toEqual([0, 3]);
  vent.pub('api:get:counts:complete', {}, {});
  expect(labels.labelList.map(({ count }) => count)).toEqual([0, 0]);
  vent.pub('api:get:labels:complete', {}, {});
  expect(labels.labelList).toEqual([]);
});

it('reloads the labels after one was created, and tells the lists once they are stored', () => {
  const shown: string[][] = [];
  const show = () => shown.push(labels.labelList.map(({ name }) => name.trim()));
  vent.on('message:list:folder:update', show, published);
  request.mockImplementation(() => void answer(inbox, label('New')));
  vent.pub('api:create:label:complete', label('New'), {});
  expect(shown).toEqual([['Inbox', 'New']]);
});

it('waits for the inbox label once, and calls only the latest callback', () => {
  record('show:main:page:loader', 'hide:main:page:loader');
  const goOn = vi.fn();
  labels.whenInboxIsKnown(() => goOn('first'));
  labels.whenInboxIsKnown(() => goOn('second'));
  vi.advanceTimersByTime(1000);
  answer(label('Clients'));
  expect(goOn.mock.calls).toEqual([['second']]);
  expect(request).toHaveBeenCalledOnce();
  expect(published).toEqual([['show:main:page:loader', 'Initializing application...'], ['hide:main:page:loader']]);
  labels.whenInboxIsKnown(() => goOn('third'));
  expect(goOn).toHaveBeenLastCalledWith('third');
});

it('stops waiting after ten seconds, and drops the callback on sign-out', () => {
  const goOn = vi.fn();
  labels.whenInboxIsKnown(goOn);
  vi.advanceTimersByTime(9999);
  expect(goOn).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(goOn).toHaveBeenCalledOnce();

  vent.pub('session:end');
  labels.whenInboxIsKnown(goOn);
  vent.pub('session:end');
  vi.advanceTimersByTime(20_000);
  expect(goOn).toHaveBeenCalledOnce();
});

it('uses the stored inbox label, but only for the same user', () => {
  answer(inbox);
  vent.pub('session:end');
  forgetRoute();
  const goOn = vi.fn();
  labels.whenInboxIsKnown(goOn);
  expect([goOn.mock.calls.length, Folders.m!.default]).toEqual([1, 'Inbox  ']);
  App.setPref({ emailAddress: 'ben@x.org' });
  labels.whenInboxIsKnown(goOn);
  expect(goOn).toHaveBeenCalledOnce();
});

it("keeps the inbox label as the signed-in user's while another address is typed on a second tab", () => {
  pageOwner.emailAddress = 'ann@x.org';
  App.setPref({ emailAddress: 'ben@x.org' });
  answer(inbox);
  expect(App.getPref().defaultLabelEmail).toBe('ann@x.org');
  vent.pub('session:end');
  const goOn = vi.fn();
  labels.whenInboxIsKnown(goOn);
  pageOwner.emailAddress = undefined;
  expect(goOn).toHaveBeenCalledOnce();
});

it('removes the old label only after the new one was added', async () => {
  answer(label('Old'), label('New'));
  const sent: string[] = [];
  const refuses = (messageGuid: string) => (messageGuid === '2' ? failure('800', 'No room.') : {});
  vi.spyOn(ServiceLabel, 'addMessageLabel').mockImplementation(({ guid, messageGuid }, done) => {
    sent.push(`+${guid}${messageGuid}`);
    done?.(refuses(messageGuid), {});
  });
  vi.spyOn(ServiceLabel, 'removeMessageLabel').mockImplementation(({ guid, messageGuid }, done) => {
    sent.push(`-${guid}${messageGuid}`);
    done?.({}, {});
  });
  record('alert:event', 'list:remove:items', 'list:add:checked:items:complete');

  const move = (...guids: string[]) =>
    new Promise((done) => vent.pub('message:move:multiple:messages', guids, 'new', 'old', done));
  expect(await move('1', '2')).toBe(false);
  expect(sent).toEqual(['+new1', '+new2', '-old1']);
  expect(published).toEqual([
    ['list:remove:items', ['1']],
    ['alert:event', { text: 'No room.', orders: [expect.objectContaining({ guids: ['2'] })] }],
  ]);
  expect(await move('3')).toBe(true);
  expect(published.at(-1)).toEqual(['list:add:checked:items:complete']);

  // the target folder is opened before the move ends, and must keep its new row
  published.length = 0;
  const moving = move('1', '2');
  App.Globals.route = { module: 'm', folder: 'new' };
  await moving;
  expect(published).toEqual([['alert:event', expect.objectContaining({ text: 'No room.' })]]);
  App.Globals.route = null;
});

it('moves many messages a few at a time, so that none waits longer than a request may take', async () => {
  const waiting: Array<() => void> = [];
  vi.spyOn(ServiceLabel, 'addMessageLabel').mockImplementation((_, done) => void waiting.push(() => done?.({}, {})));
  const guids = Array.from({ length: 9 }, (_, index) => `${index}`);
  const moved = new Promise((done) => vent.pub('message:move:multiple:messages', guids, 'new', null, done));
  const counts: number[] = [];
  while (waiting.length > 0) {
    counts.push(waiting.length);
    for (const answer of waiting.splice(0)) answer();
    await vi.advanceTimersByTimeAsync(0);
  }
  expect([await moved, counts]).toEqual([true, [4, 4, 1]]);
});

it('retries a move after an expired session is renewed', async () => {
  const retries: unknown[] = [];
  provide({ checkSessionExpiredAPI: (_, retry) => void (retry && retries.push(retry) && queueMicrotask(retry)) });
  const answers = [failure('811', 'Expired.'), {}];
  vi.spyOn(ServiceLabel, 'addMessageLabel').mockImplementation((_, done) => void done?.(answers.shift()!, {}));
  record('alert:event');
  expect(await new Promise((done) => vent.pub('message:move:multiple:messages', ['1'], 'new', null, done))).toBe(true);
  expect([retries.length, answers, published]).toEqual([1, [], []]);
});

it.each([
  ['Inbox', 'trash'],
  [false, 'trash'],
  ['Trash', 'forever'],
  ['Deleted Items', 'forever'],
] as const)('asks before it deletes from %s for good', (type, removal) => {
  vent.on('get:search:module:list:filter:type', (callback) => callback(type), published);
  const asked: boolean[] = [];
  vent.on('confirm:event', ({ callback }) => callback?.(asked.push(true) === 1), published);
  record('list:delete:checked:items');
  vent.pub('message:move:multiple:message:to:delete');
  expect(asked).toHaveLength(removal === 'forever' ? 1 : 0);
  expect(published).toEqual([['list:delete:checked:items', removal]]);
});
