/*
 * Drives `LegacyPages` through its methods, bus events and the back button, and checks the outcome
 * as route text, published events or timer activity. Before each test the pages are created anew
 * with an open message as the route. A small listener merges route requests into `Globals.route`,
 * which is where `address` reads the result. Time is faked, so minutes of polling pass at once.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { type RouteRecord, routeText } from '#app/routing/route';
import { type EventName, vent } from '#base/bus';
import { View } from '../main-page/View';
import { mergeRoute } from '../routing/routes';
import type { LegacyPages } from './LegacyPages';
import type { PageName } from './pages';

const { Globals } = App;
const minute = 60_000;
const openMessage: RouteRecord = { module: 'm', folder: 's', action: 'v', guid: 'M' };
let pages: LegacyPages;

const address = () => routeText(Globals.route!);
const pressBack = () => document.dispatchEvent(new Event('backbutton'));

/**
 * Registers with `pages` as the owner, so it has to be called inside a test, after the setup has
 * assigned it.
 */
function listenTo(event: EventName) {
  const handler = vi.fn();
  vent.on(event, handler, pages);
  return handler;
}

beforeEach(async () => {
  App.Device = { doRegisterPush() {} } as never;
  pages = await View.initialize();
  Globals.route = openMessage;
  // Plays the router's part: without it, requested routes would not reach `Globals.route` and the
  // address would stay at "m/s/v/M/".
  vent.on('app:set:route', (route) => Object.assign(Globals, { route: mergeRoute(Globals.route, route) }), pages);
  // Faked after the asynchronous initialisation, so that loading still runs on real timers.
  vi.useFakeTimers();
});

afterEach(() => {
  pages.destroy();
  vent.destroy(View);
  vi.useRealTimers();
  document.body.replaceChildren();
  // Tests that assign `navigator.app` leave it on a global object; removing it keeps it out of the
  // next test.
  Reflect.deleteProperty(navigator, 'app');
});

it.each<[PageName, string]>([
  ['mailbox', 'm/s/'],
  ['message', 'm/s/v/M/'],
  ['trackleaf', 'm/s/v/M/tl/'],
  ['compose', 'm/s/c/'],
  ['file', 'f/_/'],
  ['setting', 's/_/'],
  ['account', 's/_/v/profile/'],
  ['page', 'a/_/'],
])('opens the page "%s" at %s', (page, expected) => {
  const listener = vi.fn();
  pages.addChangePageListener(listener);
  vent.pub('change:page', page);
  expect([address(), pages.currentPage]).toEqual([expected, page]);
  // The listener gets the previous page and the new one. The previous page is "message" because of
  // the initial route, and the listener is called even if the page stays the same.
  expect(listener.mock.calls).toEqual([['message', page]]);
});

it('goes back one step at a time: alert, sheet, message, application', () => {
  const [exitApp, onClick, onKey] = [vi.fn(), vi.fn(), vi.fn()];
  Object.assign(navigator, { app: { exitApp } });
  // Answers the question about leaving with yes immediately, so the last step reaches `exitApp`.
  vent.on('confirm:event', ({ callback }) => callback?.(true), pages);
  pages.gotoMessage('D', 'trash');
  pages.toggleTrackleaf();
  document.body.innerHTML = `<dialog open role="alertdialog"><footer>
    <button class="btn btn-text">Delete draft</button><button class="btn btn-primary">Save</button></footer></dialog>`;
  const alert = document.querySelector('dialog')!;
  alert.addEventListener('click', onClick);
  alert.addEventListener('keydown', ({ key }) => onKey(key));

  pressBack();
  // With a "Delete draft" button in the alert, going back sends Escape and clicks nothing, so no
  // choice is made for the user. The route is untouched while an alert is open.
  expect([onClick.mock.calls, onKey.mock.calls, address()]).toEqual([[], [['Escape']], 'm/t/v/D/tl/']);
  // With the primary button alone, the next press clicks it instead; the click bubbles up to the
  // dialog's listener.
  alert.querySelector('.btn-text')!.remove();
  pressBack();
  expect([onClick.mock.calls.length, address()]).toEqual([1, 'm/t/v/D/tl/']);
  document.body.replaceChildren();
  // With the alert gone, the presses work through the route: "tl" is removed first, then the
  // message, and from the bare list "m/t/" the application exits.
  pressBack();
  expect(address()).toBe('m/t/v/D/');
  pressBack();
  expect([address(), exitApp.mock.calls.length]).toEqual(['m/t/', 0]);
  pressBack();
  expect(exitApp).toHaveBeenCalledOnce();
});

it('closes the dashboard on the way back instead of asking to exit', () => {
  Object.assign(navigator, { app: { exitApp() {} } });
  Globals.route = { module: 'm', folder: 's' };
  // The class on the left panel is what marks the dashboard as open.
  Globals.leftPanel = Object.assign(document.createElement('div'), { className: 'menu-visible' });
  const [onToggle, onQuestion] = [listenTo('toggle:slidein:dashboard'), listenTo('confirm:event')];
  pressBack();
  expect([onToggle.mock.calls, onQuestion.mock.calls]).toEqual([[[true]], []]);
  Globals.leftPanel = undefined as never;
});

it('searches the list, and without a keyword cancels the search', () => {
  const [onSearch, onRefresh] = [listenTo('search:module:list'), listenTo('refresh:module:list')];
  pages.doSearch('offer');
  pages.doSearch();
  expect(onSearch.mock.calls).toEqual([[{ keyword: 'offer', reset: true }]]);
  // A search without a keyword publishes a refresh marked "clear-search" and no second search.
  expect(onRefresh.mock.calls).toEqual([[false, 'clear-search']]);
});

it.each([
  [true, 'm/s/c/', []],
  [false, 'm/s/v/M/', [[{ text: 'Not Authorized', title: 'Compose' }]]],
])('begins a message if the portal allows it: %s', (enabled, expected, alerts) => {
  const onAlert = listenTo('alert:event');
  provide({ portalPermissionsManager: { isCreateMessageEnabled: enabled } as PortalPermissionsManager });
  pages.onComposeClicked();
  expect([address(), onAlert.mock.calls]).toEqual([expected, alerts]);
});

it('refreshes the sheet less often as time passes', () => {
  const onRefresh = listenTo('view:trackleaf:module:refresh');
  pages.onLoginSuccess();
  // Clearing the mock gives a separate count per period: 60 in 10 minutes is one every 10 seconds,
  // 50 in 50 minutes one a minute, and 6 in 60 minutes one every 10 minutes.
  const counts = [10, 50, 60].map((minutes) => {
    onRefresh.mockClear();
    vi.advanceTimersByTime(minutes * minute);
    return onRefresh.mock.calls.length;
  });
  expect(counts).toEqual([60, 50, 6]);
});

it('polls the list only while a user is signed in', () => {
  const onRefresh = listenTo('refresh:module:list');
  vent.pub('start:message:poling:event');
  // One minute passes signed in and one signed out, and the single refresh belongs to the first.
  for (const loggedIn of [true, false]) {
    App.setPref({ loggedIn });
    vi.advanceTimersByTime(minute);
  }
  expect(onRefresh).toHaveBeenCalledOnce();
});

it('starts polling when a user signs in, as their notification settings ask', () => {
  const onRefresh = listenTo('refresh:module:list');
  // Polling begins through the "reset" event that follows a sign-in; this listener answers it with
  // the request to start.
  vent.on('reset', () => vent.pub('start:message:poling:event'), pages);
  App.setPref({ loggedIn: true });
  pages.onLoginSuccess();
  vi.advanceTimersByTime(minute);
  expect(onRefresh).toHaveBeenCalledOnce();
  // The preference lives on the shared `App`, so it is put back for the tests that follow.
  App.setPref({ loggedIn: false });
});

it('refreshes the sheet of any open item except a draft', () => {
  const onRefresh = listenTo('view:trackleaf:module:refresh');
  for (const item of [
    openMessage,
    { module: 'f', folder: '_', action: 'v', guid: 'F' },
    { module: 'm', action: 'c' },
  ]) {
    Globals.route = item;
    vent.pub('refresh:trackleaf:event');
  }
  // The message and the file count; the third route, action "c", is a draft being composed.
  expect(onRefresh).toHaveBeenCalledTimes(2);
});

// On a narrow screen refreshing also leaves the open message for its list, while a wide screen
// keeps the message open.
it.each([
  [false, 'm/s/v/M/'],
  [true, 'm/s/'],
])('refreshes the list, on a narrow screen: %s, and is then at %s', (isMobileSize, expected) => {
  const onRefresh = listenTo('refresh:module:list');
  App.platformInfo = { isMobileSize } as never;
  pages.refresh();
  expect([address(), onRefresh.mock.calls.length]).toEqual([expected, 1]);
});

it('saves the draft until the user leaves the compose page', () => {
  const onSave = listenTo('view:compose:save:message');
  pages.changePage('compose');
  vi.advanceTimersByTime(minute);
  pages.gotoMailbox();
  vi.advanceTimersByTime(minute);
  // The second minute passes after leaving the page. A total of three saves with no timer pending
  // shows that the autosave ended.
  expect([onSave.mock.calls.length, vi.getTimerCount()]).toEqual([3, 0]);
});

it("signs out once when the identity provider's cookie says so", () => {
  const logout = vi.fn();
  // The first read finds a live session, and later reads find it signed off.
  const cookies = vi
    .spyOn(App, 'getCookie')
    .mockReturnValueOnce({ SMSESSION: 'a' })
    .mockReturnValue({ SMSESSION: 'LOGGEDOFF' });
  Object.assign(App, { logout });
  App.setPref({ ssouser: true });
  pages.onLoginSuccess();
  vi.advanceTimersByTime(5 * minute);
  // Five minutes would allow more reads, but checking ends with the second one, so `logout` is not
  // called again.
  expect([cookies.mock.calls.length, logout.mock.calls.length]).toEqual([2, 1]);
  App.setPref({ ssouser: false });
  cookies.mockRestore();
});
