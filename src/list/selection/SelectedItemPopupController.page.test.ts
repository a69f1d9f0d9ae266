import { afterEach, beforeEach, expect, it } from 'vitest';
import { App } from '#app/App';
import { addSlices } from '#app/store';
import { type EventName, vent } from '#base/bus';
import { localeSlice } from '#locale/Locale';
import { SelectedItemPopupController } from './SelectedItemPopupController';
import type { SelectionMenu } from './TickedRows';

const heard: EventName[] = [
  'module:list:stop:auto:refresh',
  'module:list:start:auto:refresh',
  'check:all:selected',
  'list:reset:select:all',
  'list:delete:checked:items',
  'list:move:checked:items',
];
const ears = {};
let region: HTMLElement;
let bar: SelectedItemPopupController;
let told: unknown[][];
let type: string;

const count = (rows: number, menu: SelectionMenu = 'bar') => vent.pub('list:checked:count', rows, menu);
const isShown = () => region.querySelector('.SelectedItemPopupView')!.matches('.active');
const buttons = () => [...region.querySelectorAll('button')].map(({ textContent }) => textContent);
const click = (name: string) => region.querySelector<HTMLElement>(`.${name}-btn`)!.click();

beforeEach(() => {
  addSlices({ locale: localeSlice });
  App.Globals.route = { module: 'm', folder: 'am' };
  told = [];
  type = 'Inbox';
  vent.on('get:search:module:list:filter:type', (answer) => answer(type), ears);
  for (const event of heard) vent.on(event, (...args: unknown[]) => told.push([event, ...args]), ears);
  region = document.createElement('div');
  bar = new SelectedItemPopupController(region);
});

afterEach(() => {
  bar.destroy();
  vent.destroy(ears);
  App.Globals.route = null;
});

it('shows the number of checked rows, and pauses polling meanwhile', () => {
  expect(isShown()).toBe(false);
  count(1);
  count(2);
  expect([isShown(), region.querySelector('.selected-count')!.textContent]).toEqual([true, '2']);
  count(0);
  expect(isShown()).toBe(false);
  expect(told).toEqual([['module:list:stop:auto:refresh'], ['module:list:start:auto:refresh']]);
  count(3);
  vent.pub('search:module:list', {});
  expect(isShown()).toBe(false);
});

it('hides on request, and returns with the next checked row', () => {
  count(1);
  vent.pub('list:hide:selection:bar');
  expect(isShown()).toBe(false);
  count(2);
  expect(isShown()).toBe(true);
});

it('leaves the rows of the desktop menu to it', () => {
  count(1, 'desktop');
  expect([isShown(), told]).toEqual([false, []]);
});

it('offers what the folder and the module allow', () => {
  count(1);
  expect(buttons()).toEqual(['Close', 'Delete']);
  type = 'Trash';
  App.Globals.route = { module: 'o' };
  count(2);
  expect(buttons()).toEqual(['Close', 'Restore', 'Move', 'Delete']);
  told = [];
  click('restore');
  click('move');
  click('clearcheckbox');
  expect(told).toEqual([
    ['list:delete:checked:items', 'restore'],
    ['list:move:checked:items', false],
    ['check:all:selected', false],
    ['list:reset:select:all'],
  ]);
});

it.each([
  ['Inbox', undefined, [['list:delete:checked:items', 'trash']]],
  ['Trash', true, [['list:delete:checked:items', 'forever']]],
  ['Deleted Items', true, [['list:delete:checked:items', 'forever']]],
  ['Trash', false, [['check:all:selected', false], ['list:reset:select:all']]],
])('deletes from %s, with confirmation %s', (folder, answer, expected) => {
  type = folder;
  let questions = 0;
  vent.on(
    'confirm:event',
    ({ text, callback }) => {
      questions += 1;
      expect(text).toContain('forever');
      callback?.(answer === true);
    },
    ears,
  );
  count(1);
  told = [];
  click('delete');
  expect([questions, told]).toEqual([answer === undefined ? 0 : 1, expected]);
});
