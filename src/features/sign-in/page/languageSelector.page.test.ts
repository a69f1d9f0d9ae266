/*
 * Draws the language menu with localization switched on or off and checks what a click on its
 * button or on a language does. The portal permission, the preferences and the event bus are
 * shared by the whole app, so the tests set them through the helpers and the cleanup resets the
 * preferences, spies and listeners.
 */
import { render } from 'lit-html';
import { afterEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { vent } from '#base/bus';
import { startMenus } from '#view/menus/menus';
import { languageSelector } from './languageSelector';

startMenus();

const context = {};
const menu = () => document.querySelector('.dropdown-button');
/**
 * While English is current, both the toggle and a row carry that label. The toggle comes first in
 * the document, so it is the one found.
 */
const button = (label: string) =>
  [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === label)!;

const offer = (isPublicLocalizationEnabled: boolean) =>
  provide({ portalPermissionsManager: { isPublicLocalizationEnabled } as PortalPermissionsManager });

function draw(isOffered: boolean): void {
  offer(isOffered);
  render(languageSelector(), newContainer());
}

/** A fresh container, because the body has been used to render other templates. */
const newContainer = () => document.body.appendChild(document.createElement('main'));

afterEach(() => {
  vent.destroy(context);
  vi.restoreAllMocks();
  App.setPref({ lang: undefined });
  App.setUniPref({ lang: undefined });
  document.body.replaceChildren();
});

it('loads the chosen language and reloads the page', () => {
  App.setPref({ lang: 'en' });
  draw(true);
  // With `pub` replaced, no language is really loaded, and the completion callback stays in the
  // recorded call for the test to run itself.
  const pub = vi.spyOn(vent, 'pub').mockReturnValue();
  const reload = vi.spyOn(App, 'reload').mockReturnValue();
  button('English').click();
  expect(menu()!.className).toContain('active');
  document.querySelector<HTMLElement>('[aria-current]')!.click();
  // Choosing the current language publishes nothing, but the menu still closes.
  expect([pub.mock.calls, menu()!.className]).toEqual([[], 'dropdown-button']);
  button('Deutsch').click();
  const [event, code, done] = pub.mock.lastCall as unknown[];
  expect([event, code, App.getUniPref().lang]).toEqual(['load:language', 'de', 'de']);
  // The reload waits for this callback, so it must be called by hand before the check.
  (done as () => void)();
  expect(reload).toHaveBeenCalledOnce();
});

it('is available only while the portal enables localization', () => {
  const alert = vi.fn();
  vent.on('alert:event', alert, context);
  draw(false);
  expect(menu()).toBeNull();
  draw(true);
  // The permission is withdrawn after rendering, so the button still exists and its click handler
  // has to notice the change, close the menu and raise the alert.
  offer(false);
  button('English').click();
  expect([alert.mock.calls.length, menu()!.className]).toEqual([1, 'dropdown-button']);
});
