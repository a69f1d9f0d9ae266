import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetRoute, Globals } from '#app/Globals';
import { SingleModeManager } from '#app/launch/SingleModeManager';
import { startPermissions } from '#app/permissions/permissionManagers';
import { PlatformInfo } from '#app/platform/PlatformInfo';
import { portalSlice } from '#app/portal/portalInfo';
import type { RouteRecord } from '#app/routing/route';
import { addSlices } from '#app/store';
import { enterWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { windowAddress } from '#service/session/windowAddress';
import { registerHome, registerModule, registerPagePart } from '#view/modules';
import { foldersSlice } from '../folders/folders';
import { AdaptiveController } from './AdaptiveController';
import { MainPageController } from './MainPageController';

const root = document.createElement('div');
const asked: RouteRecord[] = [];
const lists: string[] = [];
let page: MainPageController;
let others: Array<{ destroy(): void }>;

beforeEach(() => {
  document.body.append(root);
  addSlices({ portal: portalSlice, folders: foldersSlice });
  App.platformInfo = new PlatformInfo();
  startPermissions({ surroundings: () => ({ mode: 'regular' }) });
  const singleMode = new SingleModeManager(windowAddress);
  others = [
    new AdaptiveController(),
    App.platformInfo,
    App.portalPermissionsManager,
    { destroy: () => vent.destroy(singleMode) },
  ];
  const list = (name: string) => async () =>
    class {
      constructor() {
        lists.push(`+${name}`);
      }
      destroy() {
        lists.push(`-${name}`);
      }
    };
  registerHome(
    async () =>
      class {
        show() {}
        hide() {}
        destroy() {}
      },
  );
  registerModule('m', { list: list('messages') });
  registerModule('f', { list: list('files') });
  registerModule('f/od', { list: list('drive') });
  vent.on('app:set:route', (route) => asked.push(route), asked);
  page = new MainPageController(root);
});

afterEach(() => {
  page.destroy();
  for (const one of others) one.destroy();
  App.portalPermissionsManager = undefined as never;
  vent.destroy(asked);
  asked.length = 0;
  lists.length = 0;
  forgetRoute();
  root.remove();
  vi.useRealTimers();
});

const find = (selector: string) => root.querySelector<HTMLElement>(selector)!;
/** Lets all pending promise callbacks run. */
const settled = () => new Promise((done) => setTimeout(done));
function visit(route: RouteRecord): void {
  Globals.lastRoute = Globals.route ?? {};
  Globals.route = route;
  vent.pub('app:on:route', route, { hasModuleChanged: true });
}

it('makes the route’s column primary, and shows the module title on the back button', () => {
  const front = () =>
    [...find('.main-page-container').children].filter((one) => one.matches('.module-container:not(.hide-adaptive)'));
  visit({ module: 'f', folder: 's' });
  expect(front().map(({ id }) => id)).toEqual(['moduleListPanel']);
  expect(find('.main-page').dataset).toMatchObject({ module: 'Files', folder: 'Sent' });
  visit({ module: 'f', folder: 's', action: 'v', guid: '1' });
  expect(front().map(({ id }) => id)).toEqual(['contentRegion']);
  visit({ module: 'f', folder: 's', action: 'v', guid: '1', subAction: 'tl' });
  expect(front().map(({ id }) => id)).toEqual(['page-trackleaf']);
  App.navigateToDefaultRoute = vi.fn();
  visit({ module: 'zz' });
  expect(App.navigateToDefaultRoute).toHaveBeenCalledOnce();
  expect(find('.back-link-text').textContent?.trim()).toBe('Secure Files');
});

it('keeps one list at a time, for the module or for a nested route', async () => {
  for (const route of [{ module: 'm' }, { module: 'm', folder: 's' }, { module: 'f', folder: 's' }]) {
    visit(route);
    await settled();
  }
  visit({ module: 'f', folder: 'od', isNestedRoute: true });
  visit({ module: 'f', folder: 'a' });
  await settled();
  expect(lists).toEqual(['+messages', '-messages', '+files', '-files', '+files']);
});

it('removes the old list while the code of the next one is loading', async () => {
  registerModule('p', { list: () => new Promise(() => {}) });
  visit({ module: 'm' });
  await settled();
  visit({ module: 'p' });
  await settled();
  expect(lists).toEqual(['+messages', '-messages']);
  expect(find('#folder-list-container').textContent?.trim()).toBe('People');
  expect(find('.module-list-container .FakeListView')).not.toBeNull();
});

it('shows the loader only when printing is slow', () => {
  vi.useFakeTimers();
  const loader = find('.main-page-loader');
  vent.pub('set:main:page:loader:print');
  vi.advanceTimersByTime(299);
  vent.pub('cancel:main:page:loader:print');
  vi.advanceTimersByTime(1000);
  expect(loader.classList.contains('hide')).toBe(true);
  vent.pub('show:main:page:loader', 'One moment', { class: 'one' });
  vent.pub('show:main:page:loader', undefined, { class: 'other' });
  expect([loader.className, loader.textContent?.includes('One moment')]).toEqual(['main-page-loader other', true]);
  // the mailbox modules replace only the default text
  Globals.route = { module: 'o' };
  vent.pub('show:main:page:loader', 'Signing out');
  expect(loader.textContent).toContain('Signing out');
});

it('opens the tracking sheet, also for a draft whose guid is not in the route yet', () => {
  const press = () => {
    find('#contentRegion').innerHTML = '<button class="trackleaf-btn"><b>Details</b></button>';
    find('.trackleaf-btn b').click();
  };
  visit({ module: 'm', action: 'c' });
  press();
  vent.on('get:compose:guid', (answer) => answer('7'), asked);
  press();
  visit({ module: 'm', action: 'v', guid: '1' });
  press();
  expect(asked).toEqual([
    { guid: '7', subAction: 'tl' },
    { guid: '1', subAction: 'tl' },
  ]);
});

it('publishes one event for a burst of resizes, and none if the size is unchanged', () => {
  vi.useFakeTimers();
  const resized = vi.fn();
  vent.on('window:resized', resized, asked);
  window.dispatchEvent(new Event('resize'));
  vi.advanceTimersByTime(30);
  expect(resized).not.toHaveBeenCalled();
  document.body.style.width = '300px';
  for (let count = 0; count < 3; count++) window.dispatchEvent(new Event('resize'));
  vi.advanceTimersByTime(30);
  document.body.style.width = '';
  expect(resized).toHaveBeenCalledOnce();
});

it('destroys its parts, its list and its markup', async () => {
  const gone = vi.fn();
  registerPagePart(
    'upload-progress-container',
    async () =>
      class {
        destroy = gone;
      },
  );
  const next = new MainPageController(root);
  visit({ module: 'm' });
  await settled();
  next.destroy();
  expect([gone.mock.calls.length, lists.at(-1), root.childElementCount]).toEqual([1, '-messages', 0]);
});

it.each([
  ['open', undefined],
  ['blocked', expect.stringContaining('may be lost')],
])('says what a new sign-in loses in a frame whose storage is %s', (storage, content) => {
  const working = new AbortController();
  enterWork({ isUnsaved: () => true }, working.signal);
  if (storage === 'blocked')
    vi.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
      throw new DOMException('Blocked');
    });
  const shown = vi.fn((_options: { content?: unknown }) => ({ isOpen: false, close: () => {} }));
  App.showErrorWindow = shown as never;
  Object.assign(App, { userSession: { renewal: {} } });
  vent.pub('show:session:expired:popup');
  working.abort();
  expect(shown.mock.lastCall![0].content).toEqual(content);
});

it('shows one prompt to sign in again, until there is a session or the user dismisses it', () => {
  const dismiss = vi.fn();
  Object.assign(App, { userSession: { renewal: { dismiss } } });
  const windows: Array<Parameters<typeof App.showErrorWindow>[0] & ReturnType<typeof App.showErrorWindow>> = [];
  App.showErrorWindow = (options) => {
    const window = { ...options, isOpen: true, close: () => void Object.assign(window, { isOpen: false }) };
    windows.push(window);
    return window;
  };
  const expire = () => vent.pub('show:session:expired:popup');
  expire();
  expire();
  expect(windows).toHaveLength(1);
  vent.pub('session:resume');
  expect([windows[0]!.isOpen, dismiss.mock.calls.length]).toEqual([false, 0]);

  expire();
  windows[1]!.onCancelClicked!(windows[1]!);
  expect([windows[1]!.isOpen, dismiss.mock.calls.length]).toEqual([false, 1]);
});
