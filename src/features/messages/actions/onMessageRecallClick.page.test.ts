import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import type { AlertOptions } from '#app/alert';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { localeSlice } from '#locale/Locale';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { Data } from '#service/user/userSettings';
import { onMessageRecallClick } from './onMessageRecallClick';

const ears = {};
const leaf = { childMessages: [] };
const answerTree = (answer: object) =>
  vi
    .spyOn(ServiceMessage, 'getMessageTree')
    .mockImplementation(((_: string, done: (answer: object) => void) => done(answer)) as never);
const allow = (isMessageRecallEnable: boolean) =>
  provide({ portalPermissionsManager: { isMessageRecallEnable } as PortalPermissionsManager });
const recallWindow = () => document.querySelector('.RecallMessageWindow');

beforeEach(() => {
  addSlices({ locale: localeSlice });
  App.Globals.route = { module: 'm', folder: 'am' };
  allow(true);
});

afterEach(() => {
  vent.destroy(ears);
  vi.restoreAllMocks();
  recallWindow()?.querySelector<HTMLElement>('.btn-text')?.click();
  MessagingAPI.buildVersion = undefined;
  Data.settings = undefined;
});

it('shows the Total Recall counts, starting from the first message of the thread', () => {
  const asked = answerTree({ messageTree: { childMessages: [leaf, { childMessages: [leaf] }] } });
  const [file, document] = [{ type: 'Normal' }, { type: 'ESignature' }];
  onMessageRecallClick('answer', [file, document, file], 'root');
  expect(asked.mock.calls[0]![0]).toBe('root');
  const counts = [...recallWindow()!.querySelectorAll('li')].map(({ textContent }) => Number.parseInt(textContent, 10));
  expect(counts).toEqual([4, 2, 1]);
});

it('shows no dialog over another message than the one it was opened for', () => {
  let answer: (answer: object) => void = () => {};
  vi.spyOn(ServiceMessage, 'getMessageTree').mockImplementation(((_: string, done: typeof answer) => {
    answer = done;
  }) as never);
  const open = (guid: string) => {
    App.Globals.route = { module: 'm', folder: 'am', action: 'v', guid };
    vent.pub('app:on:route', App.Globals.route, {});
  };
  open('a');
  onMessageRecallClick('a');
  open('b');
  answer({ messageTree: leaf });
  expect(recallWindow()).toBeNull();
  onMessageRecallClick('b');
  answer({ messageTree: leaf });
  expect(recallWindow()).not.toBeNull();
  open('a');
  expect(recallWindow()).toBeNull();
});

it('opens no dialog when the thread fails to load', () => {
  const told = vi.fn();
  vent.on('alert:event', told, ears);
  answerTree({ responseStatus: { errorCode: '5', message: '<b>No</b> thread' } });
  onMessageRecallClick('a');
  expect(told).toHaveBeenCalledWith({ text: '<b>No</b> thread' });
  expect(recallWindow()).toBeNull();
});

it.each([
  ['guest', 'User Group Restriction'],
  ['Professional', 'Message Recall is currently disabled'],
])('explains to a %s user why recall is unavailable', (type, expected) => {
  allow(false);
  Data.settings = { userGroup: { type } };
  const titles: unknown[] = [];
  vent.on('alert:event', ({ title }: AlertOptions) => titles.push(title), ears);
  onMessageRecallClick('a');
  expect(titles).toEqual([expected]);
});

it('recalls single messages only on older servers', () => {
  MessagingAPI.buildVersion = '6.51.17003.1';
  const recall = vi.fn();
  vent.on('confirm:event', ({ callback }) => callback?.(true), ears);
  vent.on('view:message:module:recall:message', recall, ears);
  onMessageRecallClick('a');
  expect(recall).toHaveBeenCalledWith('', 'a', true);
});
