/*
 * Runs the item controller on a page element with a fake screen that logs its creation and
 * destruction. `open` stands in for the router: it sets the global routes and publishes the new
 * one, upon which the controller loads and creates a `Screen`. A screen's `destroy` stays pending
 * until the test calls `leave`, so a test decides when the previous screen is gone. The `log`
 * array also owns the test's own subscriptions.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { Globals } from '#app/Globals';
import { PlatformInfo } from '#app/platform/PlatformInfo';
import { ModuleAction, type RouteOptions, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { type ItemOptions, registerModule } from '#view/modules';
import { AdaptiveController } from '../main-page/AdaptiveController';
import { ModuleItemController } from './ModuleItemController';

const place = document.createElement('div');
const log: string[] = [];
/** Completes the pending `destroy` of the previous screen. */
let leave: (() => void) | undefined;
let controllers: Array<{ destroy(): void }>;

class Screen {
  constructor(
    private readonly root: HTMLElement,
    private readonly options: ItemOptions,
  ) {
    root.innerHTML = `<input value="${options.route.guid}">`;
    log.push(`+${options.route.guid}`);
  }

  destroy(done?: () => void): void {
    const isInPage = this.root.isConnected ? '' : ' outside the page';
    // Attachment is noted when `destroy` is called, but the input is read only on `leave`. A line
    // such as "-1 with typed" thus shows that the fields were still readable at the end.
    leave = () => {
      log.push(`-${this.options.route.guid} with ${this.root.querySelector('input')?.value}${isInPage}`);
      done?.();
    };
  }
}

beforeEach(() => {
  document.body.append(place);
  App.platformInfo = new PlatformInfo();
  App.portalPermissionsManager = {} as never;
  // the phone app shows no home screen in place of an item
  vi.spyOn(App, 'isMobileApp', 'get').mockReturnValue(true);
  registerModule('m', { items: { [ModuleAction.View]: async () => Screen } });
  controllers = [new AdaptiveController(), new ModuleItemController(place), App.platformInfo];
  vent.on('clear:content:region', () => place.replaceChildren(), log);
});

afterEach(() => {
  for (const one of controllers) one.destroy();
  vent.destroy(log);
  log.length = 0;
  leave = undefined;
  Object.assign(Globals, { route: null, lastRoute: undefined });
  place.remove();
});

/**
 * A null guid makes the action null too, which gives a list route. The old route must move to
 * `lastRoute` first, because the controller compares the two while handling the event.
 */
function open(guid: string | null, changes: RouteOptions = { hasGuidChanged: true }): void {
  const route: RouteRecord = { module: 'm', folder: 'am', action: guid && 'v', guid };
  Globals.lastRoute = Globals.route ?? {};
  Globals.route = route;
  vent.pub('app:on:route', route, changes);
}
/** Lets all pending promise callbacks run. */
const settled = () => new Promise((done) => setTimeout(done));

it('opens only the latest requested item, after the previous screen is destroyed', async () => {
  open('1');
  await settled();
  // Item 2 starts the release of screen 1, and item 3 then waits for that same release. Each
  // request raises the controller's `requestId`, so item 2 is stale once its wait ends and "+2" is
  // not logged.
  open('2');
  open('3');
  await settled();
  expect(log).toEqual(['+1']);
  leave?.();
  await settled();
  expect(log).toEqual(['+1', '-1 with 1', '+3']);
  expect(place.querySelectorAll('input')).toHaveLength(1);
});

it('begins each item at its top', async () => {
  place.style.cssText = 'height: 50px; overflow: auto';
  const tall = document.head.appendChild(document.createElement('style'));
  // The input must be taller than the 50px box, or setting `scrollTop` to 400 would have no effect
  // and the test would pass without a reset.
  tall.textContent = 'input { height: 999px }';
  open('1');
  await settled();
  place.scrollTop = 400;
  open('2');
  // No wait is needed before this, since opening item 2 calls `destroy` on screen 1 synchronously.
  leave?.();
  await settled();
  expect([place.querySelector('input')!.value, place.scrollTop]).toEqual(['2', 0]);
  tall.remove();
  place.style.cssText = '';
});

it('drops a pending item on a list route, and lets the closing screen read its fields', async () => {
  open('1');
  await settled();
  place.querySelector('input')!.value = 'typed';
  open('2');
  // This also raises `requestId`, which discards the load of item 2. The note appears at once,
  // although screen 1 is still waiting for `leave`.
  open(null);
  expect(place.textContent).toContain('No secure messages selected.');
  leave?.();
  await settled();
  expect(log).toEqual(['+1', '-1 with typed']);
  expect(place.textContent).toContain('No secure messages selected.');
});

it('opens an item without a route, then reopens the route’s item', async () => {
  open('1');
  await settled();
  vent.pub('app:on:view:message', '9');
  leave?.();
  await settled();
  // The global route has named item 1 all along, as item 9 was opened without one. With no change
  // flags either, only the screen on show tells the controller that item 1 must be opened again.
  open('1', {});
  leave?.();
  await settled();
  expect(log.filter((line) => line.startsWith('+'))).toEqual(['+1', '+9', '+1']);
});

it('offers a retry when a screen fails to load', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The retry button calls the same `load` again, so the first call fails and the second yields
  // the screen.
  const load = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(Screen);
  registerModule('m', { items: { [ModuleAction.View]: load } });
  open('1');
  await settled();
  place.querySelector('button')!.click();
  await settled();
  expect(log).toEqual(['+1']);
  vi.restoreAllMocks();
});

it('redirects an unknown action to the default route, and an item without a screen to the list', () => {
  App.navigateToDefaultRoute = vi.fn();
  vent.pub('app:on:route', { module: 'm', action: 'xyz' }, { hasActionChanged: true });
  expect(App.navigateToDefaultRoute).toHaveBeenCalledOnce();
  const toList = vi.fn();
  vent.on('app:clean:route', toList, log);
  // No item is open here that the controller could stay on, so it asks for the list route.
  vent.pub('app:on:route', { module: 'p', action: 'v', guid: '1' }, { hasModuleChanged: true });
  expect(toList).toHaveBeenCalledOnce();
  vent.pub('app:on:route', { module: 'm', action: 'vd', guid: '1' }, { hasModuleChanged: true });
  expect(toList).toHaveBeenCalledTimes(2);
});
