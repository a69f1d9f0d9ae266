/*
 * Checks how URL changes and route requests become published routes, using the browser's own
 * history. `visit` changes the URL and calls the router's handlers by hand, while `App.setRoute`
 * makes a request as other code of the app does. Tests that go back through the history call
 * `router.start()` first and wait until the address or the published list has changed. Since the
 * page and its globals are shared, each test's routes, draft state and hash are reset afterwards.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetRoute, Globals } from '#app/Globals';
import { QueryString } from '#app/launch/QueryString';
import { type RouteOptions, type RouteRecord, routeText } from '#app/routing/route';
import { router } from '#app/routing/router';
import { vent } from '#base/bus';
import { ServiceLabel } from '#service/messages/ServiceLabel';
import { LabelController } from '../folders/LabelController';
import { RouteController } from './RouteController';

/** The published routes, as strings. */
const published: string[] = [];
/**
 * Filled together with `published`, so equal indexes belong to the same route.
 */
const changes: RouteOptions[] = [];
let controllers: Array<{ destroy(): void }>;

beforeEach(() => {
  // Without permissions, message routes are published at once. Tests that need them to wait for
  // the inbox label set `isLabelsEnabled`.
  App.portalPermissionsManager = {} as never;
  vi.spyOn(ServiceLabel, 'getLabels').mockReturnValue(undefined);
  const labels = new LabelController();
  controllers = [labels, new RouteController(labels)];
  const record = (route: RouteRecord, options: RouteOptions) => {
    published.push(routeText(route));
    changes.push(options);
  };
  vent.on('app:on:route', record, published);
});

afterEach(async () => {
  for (const one of controllers) one.destroy();
  vent.destroy(published);
  published.length = 0;
  changes.length = 0;
  forgetRoute();
  App.composePopupCheck = undefined;
  history.replaceState(null, '', location.pathname);
  vi.useRealTimers();
});

const address = () => location.hash.slice(1);
/** Simulates a hash change from a link or the browser's Back and Forward buttons. */
function visit(hash: string): void {
  // `pushState` fires no hash change event, so the router's handler has to be called here.
  history.pushState(null, '', `#${hash}`);
  if (hash) router.handleInitRoute?.(...readParts(hash));
  else router.handleEmpty?.();
}
const readRoute = (text: string): RouteRecord => {
  const [module, folder, action, guid, subAction] = readParts(text);
  return { module, folder, action, guid, subAction };
};
const readParts = (hash: string) => {
  // Dropping empty segments removes the one after the final slash: "m/am/v/1/" gives m, am, v and
  // 1, and the other parts are null.
  const [module = '', ...parts] = hash.split('/').filter(Boolean);
  const [folder = null, action = null, guid = null, subAction = null, subItem = null] = parts;
  return [module, folder, action, guid, subAction, subItem, null] as const;
};

it('merges the requested parts into the current route, and updates the URL', () => {
  visit('m/am/v/1/tl/');
  // A null part is cleared and an omitted one is kept, so "m/am/v/1/tl/" becomes "m/am/v/2/".
  App.setRoute({ guid: '2', subAction: null });
  App.setRoute({ folder: 'a/b?' });
  vent.pub('app:clean:route');
  vent.pub('app:switch:route', 'f');
  expect(published).toEqual(['m/am/v/1/tl/', 'm/am/v/2/', 'm/a%2Fb%3F/v/2/', 'm/a%2Fb%3F/', 'f/_/']);
  expect(address()).toBe('f/_/');
  expect(Globals.lastRoute).toMatchObject({ module: 'm', folder: 'a/b?' });
});

it('delivers a route to all subscribers before one that a subscriber requests', () => {
  const late: string[] = [];
  // This request arrives while "zz" is being published, so the controller queues it. Run at once,
  // it would reach the subscriber below before "zz" did.
  vent.on('app:on:route', ({ module }) => module === 'zz' && App.setRoute({ module: 'm', folder: 'am' }), published);
  vent.on('app:on:route', ({ module }) => late.push(module!), published);
  visit('zz/');
  expect(late).toEqual(['zz', 'm']);
  expect(address()).toBe('m/am/');
});

it('checks an open draft before any route change, and lets browser Back go back after it, if the draft is kept', async () => {
  const asked: Array<Parameters<typeof App.setRoute>> = [];
  // Only records the question, which leaves the draft undecided until the test repeats the request
  // itself.
  vent.on('view:compose:draft:popup:check', (...wish) => asked.push(wish as never), published);
  router.start();
  for (const route of ['m/am/', 'm/am/v/1/', 'm/am/c/2/']) App.setRoute(readRoute(route));
  const { length } = history;
  App.composePopupCheck = false;
  App.setRoute({ subAction: 'tl' });
  // `splice` also empties the list, so the wait below can only be ended by the question that Back
  // causes.
  expect(asked.splice(0)).toEqual([[{ subAction: 'tl' }, undefined]]);
  // The controller asks about the draft and meanwhile undoes the step, which is why the address
  // returns to "m/am/c/2/".
  history.back();
  await vi.waitUntil(() => asked.length > 0 && address() === 'm/am/c/2/');
  expect(published.at(-1)).toBe('m/am/c/2/');

  App.composePopupCheck = true;
  // The recorded options carry the step count, so the controller goes back through the history
  // instead of adding an entry. The next Back therefore reaches "m/am/", and the history length
  // stays the same.
  App.setRoute(...asked[0]!);
  await vi.waitUntil(() => published.at(-1) === 'm/am/v/1/');
  history.back();
  await vi.waitUntil(() => published.at(-1) === 'm/am/');
  expect([address(), history.length]).toEqual(['m/am/', length]);
});

it('opens a step back at once if the draft stays on the screen', async () => {
  router.start();
  for (const route of ['m/am/c/', 'm/am/c/1/tl/']) App.setRoute(readRoute(route));
  App.composePopupCheck = false;
  // Answers within the check itself, before the controller would undo the step. The route is then
  // opened where the browser already is. The flag is reset so that later changes are checked
  // again.
  const goOn = (asked: RouteRecord, options?: RouteOptions) => {
    App.composePopupCheck = true;
    App.setRoute(asked, options);
    App.composePopupCheck = false;
  };
  vent.on('view:compose:draft:popup:check', goOn, published);
  history.back();
  await vi.waitUntil(() => published.at(-1) === 'm/am/c/');
  expect(address()).toBe('m/am/c/');
});

it('passes on the recipient and subject of a mail link', () => {
  const mail = 'to=bo%40x.org&subject=Clocks+%26+bells';
  router.handleInitRoute?.('m', '_', 'c', null, null, null, mail);
  expect(changes.at(-1)?.params).toEqual({ to: 'bo@x.org', subject: 'Clocks & bells' });
});

it('drops a route that is waiting for the inbox label when a newer one is requested', () => {
  vi.useFakeTimers();
  App.portalPermissionsManager = { isLabelsEnabled: true } as never;
  visit('m/am/v/1/');
  visit('f/a/');
  // Gives any timer left over from the waiting message route the chance to publish it.
  vi.advanceTimersByTime(20_000);
  expect(published).toEqual(['f/a/']);
});

it('drops a waiting route when the user goes back to the page that is still on the screen', async () => {
  router.start();
  App.setRoute(readRoute('f/a/'));
  App.portalPermissionsManager = { isLabelsEnabled: true } as never;
  location.hash = '#m/am/v/1/';
  // Zero steps while nothing new is published shows that the router counts the waiting page as
  // reached. Only then is the following Back seen as a step.
  await vi.waitUntil(() => router.steps === 0 && address() === 'm/am/v/1/');
  history.back();
  await vi.waitUntil(() => published.length === 2);
  // The label arrives after the return to "f/a/" has cancelled the wait, so it must not bring the
  // message route back.
  vent.pub('api:get:labels:complete', { results: [] }, {});
  expect([published, address()]).toEqual([['f/a/', 'f/a/'], 'f/a/']);
});

it('opens the inbox for an empty hash, replacing the history entry', () => {
  App.portalPermissionsManager = { isLabelsEnabled: true } as never;
  const steps = history.length;
  visit('');
  expect(published).toEqual([]);
  const inbox = { labelGuid: 'own', name: 'Inbox', systemType: 'Inbox', allowAssetAdd: true, allowAssetRemove: true };
  vent.pub('api:get:labels:complete', { results: [inbox] }, {});
  // The one added entry comes from `visit` itself; the controller replaces it, because an empty
  // hash is no route.
  expect([published, address(), history.length - steps]).toEqual([['m/own/'], 'm/own/', 1]);
  App.removePreference('defaultLabelGuid', 'defaultLabelName', 'defaultLabelEmail');
});

it('opens the initial route set at sign-in, or the dashboard for administrators', () => {
  // The folder is left out, so the module's default one, "am", is filled in. For administrators,
  // the initial route is ignored.
  Globals.initRoute = { module: 'm', action: 'v', guid: '7' };
  visit('');
  App.isAdmin = { sessionId: 's' };
  vent.pub('app:empty:route');
  App.isAdmin = false;
  expect(published).toEqual(['m/am/v/7/', 'admin/_/v/dashboard/']);
});

it('refreshes an item that is requested again, but not when its tracking sheet opens or closes', () => {
  const refresh = vi.fn();
  vent.on('refresh:module:view:item', refresh, published);
  visit('m/am/v/1/');
  App.setRoute({ subAction: 'tl' });
  // The sheet is now in the last route rather than the new one, and either is enough to prevent a
  // refresh. The request after this has it in neither.
  App.setRoute({ subAction: null });
  expect(refresh).not.toHaveBeenCalled();
  App.setRoute({ subAction: null });
  expect(refresh).toHaveBeenCalledOnce();
});

it('passes the "to" query parameter to the first route only', () => {
  QueryString.list = { to: 'ben@x.org' };
  visit('m/am/c/');
  // The first route has used up the query parameter, so these params hold just the subject given
  // here.
  App.setRoute({ guid: '1' }, { subject: 'Clocks' });
  expect(changes.map(({ params }) => params)).toEqual([{ to: 'ben@x.org' }, { subject: 'Clocks' }]);
});
