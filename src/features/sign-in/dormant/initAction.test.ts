import { afterEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { Portal } from '#app/platform/Portal';
import type { Preferences } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { LaunchActions, reloadLanguage } from './initAction';

const context = {};

afterEach(() => {
  QueryString.list = {};
  vent.destroy(context);
  vi.restoreAllMocks();
});

it.each<[Partial<Preferences>, Record<string, string>, string, boolean]>([
  [{ action: 'compose' }, {}, 'c', true],
  [{ action: 'reply', messageId: 'M' }, { fyeo: 'false' }, 'r', true],
  [{ action: 'reply', messageId: 'M' }, { fyeo: 'true' }, 'v', true],
  [{ messageId: 'M' }, {}, 'v', true],
  [{}, {}, '', false],
])('opens %o with the query %o', (preferences, query, action, hasOpened) => {
  const setRoute = vi.spyOn(App, 'setRoute');
  const callback = vi.fn();
  App.setPref(preferences);
  QueryString.list = query;
  new LaunchActions().initAction(callback);
  expect(setRoute.mock.calls).toMatchObject([[{ module: 'm', action }]]);
  expect(callback.mock.calls).toEqual([[hasOpened]]);
});

it('runs a pending retry instead of opening the launch message, and follows a link only once', () => {
  const [setRoute, retry, onLink] = [vi.spyOn(App, 'setRoute'), vi.fn(), vi.fn()];
  vent.on('querystring:invitation', onLink, context);
  QueryString.list = { i: 'key', mg: 'M' };
  const launch = new LaunchActions();
  launch.initAction(undefined, retry);
  launch.initAction(undefined, retry);
  expect([setRoute, retry, onLink].map(({ mock }) => mock.calls.length)).toEqual([0, 2, 1]);
});

it('closes the host page, unless a change of language has dropped the action', () => {
  const close = vi.spyOn(Portal, 'close').mockImplementation(() => {});
  provide({ languageChoice: (callback) => callback?.() });
  App.setPref({ action: 'close' });
  reloadLanguage(() => new LaunchActions().initAction());
  expect(close).not.toHaveBeenCalled();
  App.setPref({ action: 'close' });
  new LaunchActions().initAction();
  expect(close).toHaveBeenCalledOnce();
});
