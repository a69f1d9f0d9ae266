import { afterEach, beforeEach, expect, it, onTestFinished } from 'vitest';
import { userEvent } from 'vitest/browser';
import { App } from '#app/App';
import { PlatformInfo } from '#app/platform/PlatformInfo';
import { portalSlice } from '#app/portal/portalInfo';
import type { RouteRecord } from '#app/routing/route';
import { addSlices, store } from '#app/store';
import { vent } from '#base/bus';
import { localeSlice } from '#locale/Locale';
import { ServiceUser } from '#service/user/ServiceUser';
import '../../../view/styles/index.css';
import { startMenus } from '#view/menus/menus';
import { UIFrameworkController } from '../main-page/UIFrameworkController';
import { SlideInDashboardView } from './SlideInDashboardView';
import { SmartDashboardView } from './SmartDashboardView';

startMenus();

const context = {};
const published: unknown[] = [];
let parts: Array<{ destroy(): void }>;
const tile = (rel: string) => document.querySelector<HTMLElement>(`.main-dashboard [rel="${rel}"]`)!;
const menuButton = () => document.getElementById('toggleUserProfileButton')!;
const panel = () => document.querySelector('.slide-in-dashboard-region')!;
const isOpen = () => !panel().classList.contains('hide');

beforeEach(() => {
  addSlices({ locale: localeSlice, portal: portalSlice });
  App.platformInfo = new PlatformInfo();
  App.portalPermissionsManager = {} as typeof App.portalPermissionsManager;
  App.Globals.route = { module: 'm', folder: 'am' };
  ServiceUser.Data.settings = { firstName: 'Petra', lastName: 'Probe' };
  document.body.innerHTML = `
    <section id="moduleListPanel" style="inline-size: 500px">
      <div class="main-dashboard"></div>
      <div class="folder-and-list-wrapper" style="block-size: 500px">
        <div class="folder-actionbar-wrapper"><div class="slide-in-dashboard-region hide"></div><button>New</button></div>
      </div>
    </section>`;
  parts = [
    App.platformInfo,
    new UIFrameworkController(),
    new SlideInDashboardView(document.querySelector('.slide-in-dashboard-region')!),
    new SmartDashboardView(document.querySelector('.main-dashboard')!),
  ];
  vent.on('click:same:module:list', () => published.push('click:same:module:list'), context);
  vent.on('app:set:route', ({ module, folder }: RouteRecord) => published.push(`${module}/${folder}`), context);
});

afterEach(() => {
  vent.destroy(context);
  for (const part of parts) part.destroy();
  published.length = 0;
  App.isACXLogin = false;
  App.removePreference('acxUser');
  history.replaceState(null, '', '/');
  ServiceUser.Data.settings = undefined;
  document.body.replaceChildren();
});

it.each<[RouteRecord, string, unknown[]]>([
  [{ module: 'm', folder: 'am' }, 'f', ['f/a']],
  [{ module: 'm', folder: 'am' }, 'm', ['click:same:module:list']],
  [{ module: 'm', folder: 's' }, 'm', []],
  [{ module: 'o', folder: 'inbox' }, 's', ['s/_']],
])('on route %o, handles a click on tile %s', async (route, rel, events) => {
  App.Globals.route = route;
  vent.pub('folder:selector:counts:notification:updated', { message: 1, attachment: 1, inbox: 3 });
  expect(document.querySelectorAll('.badge').length).toBe(4);
  await userEvent.click(tile(rel));
  expect(published).toEqual(events);
  expect(tile(rel).querySelector('.badge')).toBe(null);
});

it.each(['/', '/acme/'])('names the console’s user and disables the tiles, at "%s"', (path) => {
  history.replaceState(null, '', path);
  App.setPref({ acxUser: { emailAddress: 'admin@acme.example' } });
  App.isACXLogin = true;
  vent.pub('smart:dashboard:acx:update');
  expect(panel().textContent).toContain('admin@acme.example');
  tile('f').click();
  expect([published, tile('f').ariaDisabled, panel().querySelector('#forgetMeButton')]).toEqual([[], 'true', null]);
});

it('moves modules that don’t fit into an overflow menu', async () => {
  const names = () =>
    [...document.querySelectorAll('.main-dashboard .dropdown a')].map((one) => one.textContent?.trim());
  expect(names()).toEqual([]);
  document.getElementById('moduleListPanel')!.style.inlineSize = '240px';
  // observers run in the order of their creation, so this one sees what the bar's own has rendered
  const namesWhileObserving = await new Promise((resolve) => {
    const observer = new ResizeObserver(() => {
      observer.disconnect();
      resolve(names());
    });
    observer.observe(document.querySelector('.main-dashboard nav')!);
  });
  expect(namesWhileObserving).toEqual([]);
  await expect.poll(names).toEqual(['People', 'Settings', 'Apps']);
  await userEvent.click(document.querySelector('.main-dashboard .overflow-btn button')!);
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect([published, document.activeElement?.textContent?.trim()]).toEqual([['p/a'], 'More modules']);
});

it('shows the portal’s image ahead of the modules if a banner replaces it in the header', async () => {
  const bar = () => document.querySelector('.main-dashboard')!;
  const show = (penBanner: string) =>
    store.dispatch({ type: 'GET_PORTAL_INFO', portal: { penIcon: '/images/quorvel-icon.svg', penBanner } });
  show('');
  expect(bar().querySelector('img')).toBeNull();
  const names = () => bar().querySelectorAll('.SmartDashboardView > a').length;
  document.getElementById('moduleListPanel')!.style.inlineSize = '310px';
  await expect.poll(names).toBe(6);
  show('/images/quorvel.svg');
  onTestFinished(() => void show(''));
  expect(bar().firstElementChild?.getAttribute('src')).toBe('/images/quorvel-icon.svg');
  // the modules make room
  await expect.poll(names).toBeLessThan(6);
});

it.each<[string, () => Promise<void>]>([
  ['Escape', () => userEvent.keyboard('{Escape}')],
  ['a click beside it', () => userEvent.click(tile('p'))],
  ['the menu button', () => userEvent.click(menuButton())],
  ['a tile in it', () => userEvent.click(panel().querySelector('[rel="p"]')!)],
])('opens the slide-in panel, and closes it with %s', async (_, close) => {
  await userEvent.click(menuButton());
  expect([isOpen(), menuButton().ariaExpanded]).toEqual([true, 'true']);
  await userEvent.click(panel().querySelector('.UserProfileView')!);
  expect(isOpen()).toBe(true);
  await userEvent.tab();
  expect(document.activeElement?.ariaLabel).toBe('A 14 px');
  await close();
  expect([isOpen(), menuButton().ariaExpanded]).toEqual([false, 'false']);
  expect(panel().contains(document.activeElement)).toBe(false);
});

it('closes the menu panel over a page that Back opens', () => {
  menuButton().click();
  const isOpenAfter = (lastRoute: RouteRecord) => {
    App.Globals.lastRoute = lastRoute;
    vent.pub('app:on:route', { module: 'm', folder: 'am' }, {});
    return isOpen();
  };
  expect([isOpenAfter({}), isOpenAfter({ module: 'm' })]).toEqual([true, false]);
});
