import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetRoute, Globals } from '#app/Globals';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { addSlices } from '#app/store';
import { type EventName, vent } from '#base/bus';
import { currentListSlice } from '#list/rows/currentList';
import '#locale/testing/useEnglish';
import { UIFrameworkController } from '../main-page/UIFrameworkController';
import { ModuleActionBarController } from './ModuleActionBarController';

addSlices({ currentList: currentListSlice });
const ears = {};
/** What the list and others were asked for. */
let asked: unknown[][];
let isAvailable: boolean;
let page: HTMLElement;
let bar: ModuleActionBarController;
let framework: UIFrameworkController;

beforeEach(() => {
  vi.useFakeTimers();
  asked = [];
  isAvailable = true;
  App.portalPermissionsManager = { isLabelsEnabled: true, checkModuleAvailability: () => isAvailable } as never;
  App.userPermissionsManager = {} as never;
  page = document.createElement('div');
  // other tests may have brought the program's styles, by which a window as small as this has another New button
  page.innerHTML = `<style>
    .hide, .dropdown, .show-phone { display: none } .active > .dropdown { display: block }
    @layer helpers { .new-newbutton.hide-phone { display: block !important } }
    </style>
    <div class="module-action-bar"></div><div id="moduleSublistRegion" class="hide"></div>`;
  document.body.append(page);
  framework = new UIFrameworkController();
  bar = new ModuleActionBarController(page.querySelector('.module-action-bar')!);
  const events: EventName[] = [
    'search:module:list',
    'refresh:module:list',
    'force:refresh:module:list',
    'check:all:selected',
    'group:list:selected',
    'toggle:label:list',
    'app:set:route',
  ];
  for (const event of events) vent.on(event, (...args: unknown[]) => asked.push([event, ...args]), ears);
  go({ module: 'm' });
});

afterEach(() => {
  bar.destroy();
  framework.destroy();
  vent.destroy(ears);
  page.remove();
  forgetRoute();
  Object.assign(App, { portalPermissionsManager: undefined, userPermissionsManager: undefined });
  vi.useRealTimers();
});

function go(route: RouteRecord, changes: RouteOptions = { hasModuleChanged: true }): void {
  Globals.route = route;
  vent.pub('app:on:route', route, changes);
}
const find = <E extends HTMLElement>(selector: string) => page.querySelector<E>(selector)!;
const press = (key: string) =>
  document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
const focused = () => document.activeElement?.textContent?.trim();
function type(text: string): void {
  find<HTMLInputElement>('input[type="search"]').value = text;
  find('input[type="search"]').dispatchEvent(new InputEvent('input', { bubbles: true }));
}
/** What was asked for since the last look. */
const news = () => asked.splice(0);

it('searches when the typing has paused, or at once by the Enter key', () => {
  find('.search-btn').click();
  expect(document.activeElement).toBe(find('input[type="search"]'));
  type('o');
  vi.advanceTimersByTime(1000);
  type('  offer   for  you ');
  vi.advanceTimersByTime(1499);
  expect(news()).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(news()).toEqual([['search:module:list', { keyword: 'offer for you', reset: true }]]);
  type('');
  press('Enter');
  vi.advanceTimersByTime(5000);
  expect(news()).toEqual([['search:module:list', { keyword: '', reset: true }]]);
});

it('forgets the search when the list is fetched anew or another folder opens, and not behind its rows', () => {
  const field = find<HTMLInputElement>('input[type="search"]');
  find('.search-btn').click();
  type('offer');
  vent.pub('refresh:module:list', true);
  expect(field.value).toBe('offer');
  news();
  find('.search-btn').click();
  expect([field.value, news()]).toEqual(['', [['refresh:module:list', false, 'clear-search']]]);

  find('.search-btn').click();
  type('offer');
  go({ module: 'm', folder: 's' }, { hasFolderChanged: true });
  vi.advanceTimersByTime(5000);
  expect([field.value, field.checkVisibility(), news()]).toEqual(['', false, []]);
});

it('ticks all rows, and none where the module is switched off', () => {
  const box = find<HTMLInputElement>('.select-all input');
  box.click();
  vent.pub('recheck:all:selected');
  expect([box.checked, news()]).toEqual([
    true,
    [
      ['check:all:selected', true],
      ['check:all:selected', true],
    ],
  ]);
  vent.pub('list:reset:select:all');
  expect(box.checked).toBe(false);
  isAvailable = false;
  box.click();
  find('.refresh-btn').click();
  expect([box.checked, news()]).toEqual([false, []]);
});

it('gives the list back from the labels on every route, and groups only lists that can be', () => {
  const labels = find('#moduleSublistRegion');
  find('.label-button-holder').click();
  expect([labels.checkVisibility(), news()]).toEqual([true, [['toggle:label:list', true]]]);
  go({ module: 'm' }, {});
  expect([labels.checkVisibility(), news()]).toEqual([false, [['toggle:label:list', false]]]);

  expect(find('.group-list')).toBeNull();
  vent.pub('list:supports:grouping', true);
  find('.group-list').click();
  go({ module: 'm', folder: 's' }, { hasFolderChanged: true });
  find('.group-list').click();
  expect(news()).toEqual([
    ['group:list:selected', false],
    ['group:list:selected', true],
  ]);
});

it('offers nothing for a mailbox until its account is connected', () => {
  const controls = () => page.querySelectorAll('.label-button-holder, .list-controls > *').length;
  App.outlookController = { loggedIn: false };
  go({ module: 'o' });
  expect(controls()).toBe(0);
  App.outlookController.loggedIn = true;
  vent.pub('outlook:status', true);
  expect(controls()).toBe(4);
  App.outlookController = undefined as never;
});

it('opens, moves through and closes the New menu by the keyboard', () => {
  const button = find('.new-newbutton > button');
  button.focus();
  press('ArrowDown');
  press('ArrowDown');
  expect(focused()).toMatch(/^Invite/);
  press('End');
  press('ArrowDown');
  expect(focused()).toMatch(/^Secure Message/);
  press('Escape');
  expect([document.activeElement, find('.dropdown').checkVisibility()]).toEqual([button, false]);

  // nobody is known yet who might invite
  button.click();
  find('.invite-user').click();
  expect([find('.dropdown').checkVisibility(), news()]).toEqual([true, []]);
  find('.compose-message').click();
  expect([find('.dropdown').checkVisibility(), news()[0]?.[0]]).toEqual([false, 'app:set:route']);
});

it('explains one entry at a time, as long as the pointer is there', () => {
  const point = (selector: string, name: string) =>
    find(selector).dispatchEvent(new PointerEvent(name, { pointerType: 'mouse' }));
  const tips = () => [...page.querySelectorAll('.new-drop-down-tips h4')].map((tip) => tip.textContent);
  find('.new-newbutton > button').click();
  point('li:has(.compose-message)', 'pointerenter');
  point('li:has(.compose-message)', 'pointerleave');
  point('li:has(.install-apps)', 'pointerenter');
  vi.advanceTimersByTime(1000);
  expect(tips()).toEqual(['Use one or more of our applications']);
  point('li:has(.install-apps)', 'pointerleave');
  vi.advanceTimersByTime(499);
  expect(tips()).toHaveLength(1);
  point('.new-drop-down-tips', 'pointerleave');
  expect(tips()).toHaveLength(0);
});
