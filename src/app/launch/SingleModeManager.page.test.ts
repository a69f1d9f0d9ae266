/*
 * Drives the single mode manager with fake launch parameters and compares the events, page classes
 * and opened addresses that follow. Each test calls `launch` first, which builds a manager and
 * subscribes a recorder to the sheet events, and then `goTo`, which publishes a route and returns
 * what was recorded for it. The recorder, the replaced `App.launchParameter` and the body classes
 * are shared state that `afterEach` puts back.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { type EventName, vent } from '#base/bus';
import { App } from '../App';
import { Globals } from '../Globals';
import type { RouteRecord } from '../routing/route';
import { SingleModeManager } from './SingleModeManager';

const { launchParameter } = App;
const context = {};
const calls: unknown[] = [];
const events: EventName[] = [
  'app:init:tl:controller',
  'init:trackleaf:view',
  'view:trackleaf:single:message:compose',
  'view:trackleaf:single:message:view',
  'view:trackleaf:single:attachment',
  'view:trackleaf:single:campaign:compose',
  'view:trackleaf:single:campaign:view',
];

/** Starts the manager with these launch parameters and records the events it publishes. */
function launch(parameters: Record<string, string>): void {
  // Must be replaced before the manager is built, because the constructor reads the parameters
  // once.
  App.launchParameter = (name) => parameters[name];
  Globals.mainPage = document.createElement('div');
  const manager = new SingleModeManager((route, query) => `${route} ${query.sm}`);
  release = () => vent.destroy(manager);
  for (const name of events) vent.on(name, (...args: unknown[]) => calls.push([name, ...args]), context);
}
let release: () => void;

function goTo(route: RouteRecord, pw?: string): unknown[] {
  // Emptied in place and returned as a copy, so a result holds the events of one route and later
  // routes cannot alter it.
  calls.length = 0;
  Globals.route = route;
  vent.pub('app:on:route', route, pw ? { params: { pw } } : {});
  return [...calls];
}

// The constructor only adds the classes from `mode`, so without this cleanup `dark` would stay on
// the body for the next test.
afterEach(() => {
  release();
  App.launchParameter = launchParameter;
  vent.destroy(context);
  vi.unstubAllGlobals();
  document.body.removeAttribute('class');
  delete Globals.mainPage;
  Globals.route = null;
});

it('initializes the sheet on every route outside single mode', () => {
  // The trailing space yields an empty string after the split, which `classList.add` would reject
  // with an exception if it were not filtered out.
  launch({ mode: 'dark\twide ' });
  expect(goTo({ module: 'p' })).toEqual([['app:init:tl:controller']]);
  expect(document.body.className).toMatch(/\bdark wide\b/);
  expect(Globals.mainPage?.className).toBe('');
});

// The value goes through `Number`: an empty text becomes 0 and hides the sheet, while "null",
// which `QueryString` stores for a parameter without "=", becomes NaN and does not.
it.each([
  ['0', true],
  ['', true],
  ['null', false],
  ['1', false],
])('hides the sheet for tl=%s: %s', (tl, isHidden) => {
  launch({ sm: '1', tl });
  expect(App.hideTL).toBe(isHidden);
  expect(goTo({ module: 'm' })).toHaveLength(isHidden ? 0 : 1);
  expect(Globals.mainPage?.classList.contains('no-tl')).toBe(isHidden);
});

it('shows only the sheet, if the module has one', () => {
  launch({ sm: '1', xo: '1' });
  const guid = '12';
  const started = [['app:init:tl:controller'], ['init:trackleaf:view']];
  expect(goTo({ module: 'admin', guid })).toEqual([]);
  expect(Globals.mainPage?.className).toBe('single-mode no-tl');
  const cases: Array<[RouteRecord, EventName, object]> = [
    [{ module: 'm', action: 'v', guid }, 'view:trackleaf:single:message:view', { guid, password: 'pw' }],
    [{ module: 'm', action: 'c', guid }, 'view:trackleaf:single:message:compose', { action: 'c', guid }],
    [{ module: 'd', action: 'v', guid }, 'view:trackleaf:single:attachment', { guid, password: 'pw' }],
    [{ module: 'c', action: 'v', guid }, 'view:trackleaf:single:campaign:view', { guid }],
    [{ module: 'c', action: 'c', guid }, 'view:trackleaf:single:campaign:compose', { guid }],
  ];
  // All routes share one page element, so the `no-tl` class left by the `admin` route must be
  // toggled off again.
  for (const [route, event, item] of cases) expect(goTo(route, 'pw')).toEqual([...started, [event, item]]);
  expect(goTo({ module: 'f', guid }).at(-1)).toEqual(['view:trackleaf:single:attachment', { guid, password: false }]);
  expect(Globals.mainPage?.className).toBe('single-mode tl-only');
});

it('opens a related item in a window, or through the browser extension', () => {
  const open = vi.fn();
  vi.stubGlobal('open', open);
  launch({ sm: '1', xo: '1' });
  goTo({ module: 'm', folder: 'am', action: 'v', guid: '12' });
  // The request has no folder or action, so `am` and `v` come from the current route. The stub
  // address then appends the `sm` value, giving "m/am/v/34/ 1".
  vent.pub('single:set:route', { module: 'm', guid: '34', subAction: null });
  expect(open).toHaveBeenCalledWith('m/am/v/34/ 1', '_blank', 'noopener');

  const [postMessage, sendMessage] = [vi.fn(), vi.fn()];
  vi.stubGlobal('parent', { postMessage });
  vi.stubGlobal('chrome', { runtime: { id: 'extension', sendMessage } });
  vent.pub('single:set:route', { guid: '34', subAction: 'tl' });
  const url = '?sm=1#m/am/v/34/tl/';
  expect(postMessage).toHaveBeenCalledWith({ type: 'openUrl', url }, '*');
  expect(sendMessage).toHaveBeenCalledWith({ command: 'd.openMessage', url });
  // Still the one call from the first half: with an extension present, no window is opened.
  expect(open).toHaveBeenCalledOnce();
});
