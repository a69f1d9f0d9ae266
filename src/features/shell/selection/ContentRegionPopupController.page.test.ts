/*
 * Drives the selection menu through a page in the document: rows of a fake list are ticked,
 * buttons are clicked and bus events are published. The checks then read the menu's text and
 * visibility, the ticked rows, the focus and the auto-refresh events. Moves and deletions do not
 * finish by themselves. `moves` keeps the callback of each move and `finish` answers the latest
 * deletion, so a test can look at the state in between and choose when the answer arrives.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { ListFactory } from '#list/ListFactory';
import type { Moved } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import type { ListItem } from '#list/rows/ListItem';
import { answer, ears, go, pageOf, shown, ticked, told, useFakeList } from '#list/testing/fakeList';
import { ServiceLabel } from '#service/messages/ServiceLabel';
import { failure } from '#service/transport/answer';
import { LabelController } from '../folders/LabelController';
import { ContentRegionPopupController } from './ContentRegionPopupController';

/** Answers the latest request to delete messages. */
let finish: (answer: object) => Promise<void>;
// Vitest hoists this call above the imports. That works with `finish` because the variable is
// touched only when a removal is requested. No message counts as trashed already.
vi.mock('#service/messages/requestRemoval', () => ({
  findTrashed: async (guids: string[]) => new Map(guids.map((guid) => [guid, false])),
  requestRemoval: () =>
    new Promise((resolve) => {
      // Each request replaces `finish`, so a test has to answer one deletion before it starts the
      // next. Advancing by 0 ms lets the code that awaits the answer run before the test goes on.
      finish = async (answered) => {
        resolve(answered);
        await vi.advanceTimersByTimeAsync(0);
      };
    }),
}));
useFakeList();

/**
 * The focus checks read a row's guid, such as 'm2', from the `ariaLabel` of its tick box.
 */
class Rows extends ListPresenter {
  protected tile(row: ListItem) {
    return this.tickBox(row, '', row.guid);
  }
}

let page: HTMLElement;
let popup: ContentRegionPopupController;
let labels: LabelController;
let factory: ListFactory;
let polling: string[];
/**
 * The third entry ends the move: true if it succeeded, false if at least part of it failed.
 */
const moves: Array<[guids: string[], target: string | false, done: Moved]> = [];

beforeEach(() => {
  page = document.createElement('div');
  // Without the `.hide` rule, `checkVisibility()` would report the hidden menu as open.
  page.innerHTML = `
    <style>.hide { display: none }</style>
    <div id="selectionBar"></div>
    <div class="folder-and-list-wrapper"><div class="module-list-container">
      <p id="moduleListStatus"></p><div id="moduleListHeader"></div><ul id="moduleListRegion"></ul>
      <div id="moduleListEmptyListContainer"></div><div id="moduleListFooter"></div>
    </div></div>
    <div id="contentPopup" class="hide"></div>`;
  // Elements outside the document can neither take the focus nor be visible.
  document.body.append(page);
  App.Globals.selectItemPopupRegion = page.querySelector<HTMLElement>('#selectionBar')!;
  labels = new LabelController();
  const label = (name: string) => ({ labelGuid: `own ${name}`, name, allowAssetAdd: true, allowAssetRemove: true });
  vent.pub('api:get:labels:complete', { results: [label('Clients'), label('Friends')] }, {});
  popup = new ContentRegionPopupController(page.querySelector('#contentPopup')!);
  polling = [];
  vent.on('module:list:stop:auto:refresh', () => polling.push('stop'), ears);
  vent.on('module:list:start:auto:refresh', () => polling.push('start'), ears);
  factory = new ListFactory();
  factory.create({
    cmd: 'search:messages',
    ListPresenter: Rows,
    supportPopupMenu: true,
    supportDesktopPopupMenu: true,
    desktopDisableSupportFolders: ['s'],
    onMoveItems: (...move) => moves.push(move),
  });
  vi.advanceTimersByTime(10);
});

afterEach(() => {
  factory.destroy();
  popup.destroy();
  labels.destroy();
  page.remove();
  delete App.Globals.selectItemPopupRegion;
  // The array is shared by all tests, which address moves by index, so it has to start empty.
  moves.length = 0;
});

const menu = () => page.querySelector<HTMLElement>('#contentPopup')!;
const isOpen = () => menu().checkVisibility();
const text = () => menu().textContent.replace(/\s+/g, ' ').trim();
/**
 * Throws if the menu has no button with exactly this text, so a press also proves that the button
 * is offered.
 */
const press = (name: string) =>
  [...menu().querySelectorAll('button')].find((button) => button.textContent!.trim() === name)!.click();
/**
 * Looks the rows up anew on each call. Once 'm1' is removed, place 0 is 'm2'.
 */
const tickRow = (place: number) => page.querySelectorAll<HTMLInputElement>('.tile .checkbox')[place]!.click();

it('offers the labels while messages are selected, and pauses auto-refresh', () => {
  answer(pageOf(1, 3));
  tickRow(0);
  expect(text()).toMatch(/^What do you want to do with this message\?.*Add Label Clients Friends Cancel/);
  tickRow(1);
  // The second tick must not publish another 'stop'.
  expect([text(), polling]).toEqual([expect.stringContaining('2 Messages selected'), ['stop']]);
  press('Cancel');
  expect([isOpen(), ticked(), polling.at(-1)]).toEqual([false, [], 'start']);

  // The list was created with the menu disabled for folder 's', so a tick there opens nothing.
  go({ module: 'm', folder: 's' });
  tickRow(0);
  expect(isOpen()).toBe(false);
});

it('closes when a full reload of the list clears the selection', async () => {
  answer(pageOf(1, 3));
  tickRow(0);
  // With true as its first argument, the refresh keeps the selection and the menu; with false, it
  // clears both.
  vent.pub('refresh:module:list', true, 'event');
  await Promise.resolve();
  expect([isOpen(), ticked()]).toEqual([true, ['m1']]);
  vent.pub('refresh:module:list', false, 'clear-search');
  await Promise.resolve();
  expect([isOpen(), ticked(), polling.at(-1)]).toEqual([false, [], 'start']);
});

it('briefly confirms a move, and resumes auto-refresh', () => {
  answer(pageOf(1, 3));
  tickRow(0);
  press('Friends');
  const [guids, target, done] = moves[0]!;
  expect([guids, target]).toEqual([['m1'], 'own Friends']);
  done(true);
  expect(text()).toBe('Message(s) moved');
  vi.advanceTimersByTime(1500);
  tickRow(0);
  // By now 1500 + 600 = 2100 ms have passed since the first move, more than the 2000 ms after
  // which the last check expects a confirmation to be closed.
  vi.advanceTimersByTime(600);
  // the previous confirmation's timer must not close the new menu
  expect([isOpen(), ticked()]).toEqual([true, ['m2']]);
  press('Clients');
  moves[1]![2](true);
  vi.advanceTimersByTime(2000);
  expect([isOpen(), polling.at(-1)]).toEqual([false, 'start']);
});

it('shows that a move is under way, and keeps only the failed rows checked after one that failed in part', () => {
  answer(pageOf(1, 3));
  tickRow(0);
  tickRow(1);
  press('Friends');
  // Ticking another row must not replace the progress text. The second click unticks 'm3' again,
  // so that only the failed row can remain ticked.
  tickRow(2);
  expect(text()).toBe('Moving message(s)...');
  tickRow(2);
  // Plays a move that worked for 'm1' but not for 'm2': the moved row is taken out first, then the
  // callback reports failure.
  vent.pub('list:remove:items', ['m1']);
  vent.pub('list:check:remove:items', ['m1']);
  moves[0]![2](false);
  expect([text(), ticked(), shown()]).toEqual([expect.stringContaining('this message?'), ['m2'], ['m2', 'm3']]);
});

it('closes with a deletion, and confirms it once the list is empty', async () => {
  answer(pageOf(1, 3, { totalItems: 3 }));
  page.querySelector<HTMLElement>('.tile .checkbox')!.focus();
  tickRow(0);
  menu().querySelector('button')!.focus();
  press('Delete');
  await Promise.resolve();
  // The request is still unanswered here: the row goes and the menu closes at once, and the focus
  // passes from the menu to the next row.
  expect([isOpen(), shown(), document.activeElement!.ariaLabel]).toEqual([false, ['m2', 'm3'], 'm2']);
  // the answer must not close the menu of other messages
  tickRow(0);
  await finish({});
  expect([text(), ticked()]).toEqual([expect.stringContaining('this message?'), ['m2']]);
  // Adds 'm3' to the ticked 'm2', so this deletion empties the list of three. No row is left to
  // take the focus, which goes to the 'Close' button.
  tickRow(1);
  press('Delete');
  await finish({});
  expect([text(), document.activeElement!.textContent]).toEqual(['Message(s) deleted Close', 'Close']);
  press('Close');
  expect(isOpen()).toBe(false);
});

it.each(['select', 'delete'])('closes when Back leads into another module, after "%s"', async (last) => {
  answer(pageOf(1, 1, { totalItems: 1 }));
  tickRow(0);
  if (last === 'delete') {
    press('Delete');
    await finish({});
  }
  // Holds in both cases, as deleting the only message leaves the confirmation open. The closing
  // checked below is thus due to the route change.
  expect(isOpen()).toBe(true);
  // both have a folder with this letter, in which the messages have no such menu
  App.Globals.route = { module: 'f', folder: 's' };
  vent.pub('list:checked:refresh');
  vent.pub('app:on:route', App.Globals.route, { hasModuleChanged: true });
  expect([isOpen(), ticked()]).toEqual([false, []]);
});

it('moves the focus from a selected row to the menu, and back to the list when the row is removed', async () => {
  // The event has to bubble to reach listeners on ancestors. A dispatched key event triggers no
  // click by the browser, so any effect comes from the app's own handlers.
  const pressKey = (key: string) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
  const focused = () => document.activeElement!.ariaLabel ?? document.activeElement!.textContent!.trim();
  answer(pageOf(1, 3));
  tickRow(1);
  page.querySelectorAll<HTMLElement>('.tile .checkbox')[1]!.focus();
  pressKey('Enter');
  expect(focused()).toBe('New Folder/Label');
  // From a menu opened by ticking a row, Escape only hands the focus back; the selection stays.
  pressKey('Escape');
  expect([focused(), isOpen()]).toEqual(['m2', true]);
  pressKey('Enter');
  press('Friends');
  moves[0]![2](true);
  await vi.advanceTimersByTimeAsync(2000);
  expect([focused(), shown()]).toEqual(['m3', ['m1', 'm3']]);
});

it.each([
  ['Close', 'm2'],
  ['Delete', 'm3'],
])('moves the focus from the selection bar back to the list after "%s"', async (name, next) => {
  // In folder 's' the menu is disabled, so the buttons are those of the selection bar, and
  // `press`, which searches only the menu, cannot find them. 'Close' keeps row 'm2', which gets
  // the focus; 'Delete' removes it, so 'm3' does.
  answer(pageOf(1, 3));
  go({ folder: 's' });
  page.querySelectorAll<HTMLElement>('.tile .checkbox')[1]!.focus();
  tickRow(1);
  const button = [...page.querySelectorAll('button')].find(({ textContent }) => textContent === name)!;
  button.focus();
  button.click();
  await Promise.resolve();
  expect(document.activeElement!.ariaLabel).toBe(next);
});

it('takes the focus from "Move" in the open message, which it covers, and returns it when Escape closes it', async () => {
  answer(pageOf(1, 3));
  const move = document.createElement('button');
  page.append(move);
  App.Globals.contentContainer = page;
  move.focus();
  vent.pub('list:checked:add:from:message:view', 'm2');
  await Promise.resolve();
  const { activeElement } = document;
  expect([isOpen(), activeElement!.textContent!.trim()]).toEqual([true, 'New Folder/Label']);
  // Here Escape closes the menu and clears the selection, unlike after ticking a row in the list.
  activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  await Promise.resolve();
  expect([isOpen(), ticked(), document.activeElement]).toEqual([false, [], move]);
  delete App.Globals.contentContainer;
});

it('clears the selection when another route is requested', () => {
  answer(pageOf(1, 3));
  tickRow(0);
  // only the request is published, as when an open draft delays the route change
  vent.pub('app:set:route', { module: 'f' });
  expect([isOpen(), ticked()]).toEqual([false, []]);
});

it('creates a label once, unless the name is empty or taken', async () => {
  const created = vi.fn();
  // Passes the callback on to the spy, so a request stays open until the test calls `lastCall[1]`.
  vi.spyOn(ServiceLabel, 'createLabel').mockImplementation(({ name }, done) => created(name, done));
  vi.spyOn(ServiceLabel, 'getLabels').mockImplementation((done) => void done?.({ results: [] }, {}));
  answer(pageOf(1, 3));
  tickRow(0);
  press('New Folder/Label');
  const field = () => menu().querySelector('input');
  // Only the third name reaches the service. The blank one is refused, and ' Clients ' is found to
  // be taken once its spaces are trimmed.
  for (const name of ['  ', ' Clients ', '<b>Clients</b>']) {
    field()!.value = name;
    press('Create');
  }
  created.mock.lastCall![1](failure('1', 'Taken'), {});
  await vi.advanceTimersByTimeAsync(0);
  expect(created).toHaveBeenCalledOnce();
  // The notices contain markup, so tags typed into a name have to arrive escaped.
  expect(told.map(([, notice]) => (notice as { message: string }).message)).toEqual([
    'Please enter a label name and try again',
    expect.stringContaining('<b>Clients</b>'),
    expect.stringContaining('<b>&lt;b&gt;Clients&lt;/b&gt;</b>'),
  ]);
  field()!.value = 'Offers';
  press('Create');
  // The first press is still unanswered, so this one must not send a request: one from the loop
  // and one for 'Offers' make two.
  press('Create');
  expect(created).toHaveBeenCalledTimes(2);
  created.mock.lastCall![1]({ labelGuid: 'new' }, {});
  await vi.advanceTimersByTimeAsync(0);
  expect([field(), told.length]).toEqual([null, 3]);
});
