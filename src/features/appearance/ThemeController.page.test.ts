/*
 * Checks in a real document which theme record wins, by sending settings through `Service` and the
 * event bus and reading the style element back. A fresh controller subscribes before each test.
 * Since the style sheet's code is imported on demand, `receive` waits for that import before a
 * test looks at the page.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { ThemeRecord } from '#app/portal/portalSettings';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { ThemeController } from './ThemeController';

let controller: ThemeController;

const element = () => document.getElementById('custom-theme-css');
/**
 * One property under two keys, so that pink shows up if the plain key wins. Frozen, because a
 * write into the record would then throw.
 */
const coloured = (colour: string): ThemeRecord =>
  Object.freeze({ DefaultForeColor: 'pink', 'v6-DefaultForeColor': colour });

async function receive(name: 'settings' | 'public_settings', theme: unknown): Promise<void> {
  Service.setData(name, { theme: theme as ThemeRecord });
  await vi.dynamicImportSettled();
}

beforeEach(() => {
  const portalPermissionsManager = { isConsumerMode: false };
  Object.assign(App, { platformInfo: { queryString: '' }, portalPermissionsManager, disableTheme: false });
  App.setPref({ penCode: 'acme' });
  Service.forgetUser();
  controller = new ThemeController();
});

// `destroy` leaves the style element in place, so it is removed here, or the next test would start
// with a theme.
afterEach(() => {
  controller.destroy();
  element()?.remove();
});

it('prefers the "v6-" value, and leaves the element alone for an equal record', async () => {
  await receive('settings', coloured('teal'));
  const first = element();
  expect(first?.textContent).toContain('teal');
  expect(first?.textContent).not.toContain('pink');

  vent.pub('get:application:settings:complete', { theme: coloured('teal') });
  await vi.dynamicImportSettled();
  expect(element()).toBe(first);
});

it('keeps the theme when a later record does not apply', async () => {
  await receive('settings', coloured('teal'));
  for (const theme of [undefined, {}, 'v6-x', { ...coloured('plum'), 'v6-ConsumerMode': true }])
    await receive('settings', theme);
  App.disableTheme = true;
  await receive('settings', coloured('plum'));
  expect(element()?.textContent).toContain('teal');
});

it('applies a consumer theme on a consumer portal', async () => {
  Object.assign(App.portalPermissionsManager, { isConsumerMode: true });
  await receive('public_settings', { ...coloured('plum'), ConsumerMode: 'true' });
  expect(element()?.textContent).toContain('plum');
});

it('ignores a late public theme until the user has signed out', async () => {
  // Not awaited, so the public answer comes while the first theme may still be loading. `current`
  // is set before the import, which is enough to turn the public one away.
  Service.setData('settings', { theme: coloured('teal') });
  await receive('public_settings', coloured('plum'));
  expect(element()?.textContent).toContain('teal');

  Service.forgetUser();
  await receive('public_settings', coloured('plum'));
  expect(element()?.textContent).toContain('plum');
});

it('removes the theme and what it hides when the portal changes', async () => {
  await receive('settings', { 'v6-DashBoardHideApps': true });
  expect(controller.hiddenModules).toEqual(['a']);

  // The new code alone changes nothing. The next settings event compares it with the stored one
  // and clears up, even when it brings no theme.
  App.setPref({ penCode: 'globex' });
  await receive('public_settings', undefined);
  expect([element(), controller.hiddenModules, document.body.className]).toEqual([null, [], '']);
});

it("uses the built-in theme for professionals, and not the portal's, when it is not live", async () => {
  // The controller from `beforeEach` is subscribed and would apply teal.
  controller.destroy();
  controller = new ThemeController({ isLive: false });
  await receive('settings', coloured('teal'));
  await expect.poll(() => element()?.textContent).toContain('[folder="archive"]');
  expect(element()?.textContent).not.toMatch(/teal|SettingsListItemView/);
  expect(controller.hiddenModules).toEqual([]);
});
