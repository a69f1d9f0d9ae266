import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import type { PlatformInfo } from '#app/platform/PlatformInfo';
import type { UserSettings } from '#app/portal/portalSettings';
import type { ModuleLetter } from '#app/routing/route';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { localeSlice } from '#locale/Locale';
import { ServiceUser } from '#service/user/ServiceUser';
import { ListViewPlaceholder, type ListViewPlaceholderOptions } from './ListViewPlaceholder';

let container: HTMLElement;
let placeholder: ListViewPlaceholder;

beforeEach(() => {
  addSlices({ locale: localeSlice });
  provide({
    platformInfo: { isMobileSize: true } as PlatformInfo,
    portalPermissionsManager: {} as PortalPermissionsManager,
  });
  container = document.createElement('div');
  container.className = 'module-list-container';
  container.innerHTML = '<div></div>';
});

afterEach(() => {
  placeholder.destroy();
  ServiceUser.Data.settings = undefined;
  App.Globals.route = null;
});

function create(module: ModuleLetter, user: string, options: ListViewPlaceholderOptions, folder?: string): void {
  App.Globals.route = { module, folder };
  ServiceUser.Data.settings = { userGroup: { type: user } } as UserSettings;
  placeholder = new ListViewPlaceholder(container.querySelector('div')!, options);
}

const empty = { noRecordsFound: true };
const off = { noRecordsFound: true, moduleDisabled: true };
const content = () => [
  container.querySelector('.in-place')!.className.replace('in-place ', ''),
  container.querySelector('h3')!.textContent,
  container.querySelectorAll('.promo-text').length,
  container.querySelector('button')?.textContent,
];

it.each<[ModuleLetter, string, ListViewPlaceholderOptions, ...unknown[]]>([
  ['m', 'Professional', empty, 'icon-secure-email', 'No messages to display', 2, 'Send a message'],
  ['m', 'Guest', empty, 'icon-secure-email', 'No messages to display', 2, undefined],
  ['m', 'Guest', off, 'icon-caution', 'No messages to display', 0, undefined],
  ['o', 'Guest', empty, 'icon-app-office365', 'No messages to display', 0, undefined],
  ['c', 'Professional', empty, 'icon-campaign', 'No Campaigns yet.', 2, 'Create a Campaign'],
  ['c', 'Guest', off, 'icon-campaign', 'Want to start a secure campaign?', 1, undefined],
  ['d', 'Guest', off, 'icon-ribbon-note', 'Approvals and signatures just got easier.', 3, undefined],
  ['s', 'Professional', empty, 'icon-caution', 'No data available', 0, undefined],
])('says why the list of module %s is empty for a %s user, given %o', (module, user, options, ...expected) => {
  create(module, user, options);
  expect(content()).toEqual(expected);
  expect(container.matches('.no-records-found')).toBe(!options.moduleDisabled);
  placeholder.destroy();
  expect(container.matches('.no-records-found')).toBe(false);
});

it('has a specific text for the contacts of a connected account', () => {
  create('p', 'Professional', empty, 'google');
  expect(content()).toEqual(['icon-gsuite', 'No contacts to display', 0, undefined]);
});

it('renders external input as plain text', () => {
  create('m', 'Professional', { ...empty, searchFilter: '<b>$&</b>' });
  expect(content()).toEqual(['icon-search', 'No search results for "<b>$&</b>"', 0, 'Send a message']);
  placeholder.destroy();
  create('od', 'Professional', { ...empty, custom: [{ text: 'No <i>access</i>' }] });
  expect(container.querySelector('.promo-text')!.textContent).toBe('No <i>access</i>');
});

it.each<[ModuleLetter, string | undefined, boolean]>([
  ['m', '_', true],
  ['f', 's', true],
  ['f', 'a', false],
  ['c', undefined, false],
])('in module %s and folder %s, tells whether a search was limited to the folder', (module, folder, isLimited) => {
  create(module, 'Professional', { ...empty, searchFilter: 'Ann' }, folder);
  expect(container.textContent!.includes('Only this folder was searched.')).toBe(isLimited);
});

it('says that addresses cannot be searched for where they are hidden, and suggests none', () => {
  Object.assign(App.portalPermissionsManager, { isHideEmailEnabled: true });
  const texts = ['ann@example.com', 'Ann'].map((searchFilter) => {
    create('m', 'Professional', { ...empty, searchFilter });
    const { textContent } = container.querySelector('.in-place')!;
    placeholder.destroy();
    return textContent;
  });
  expect(texts[0]).toContain('You cannot search for email addresses');
  expect(texts[1]).toContain('No search results for "Ann"');
  expect(texts[1]).not.toContain('address');
});

it('offers a call to action', () => {
  const ears = {};
  const told: unknown[] = [];
  vent.on('click:compose:button', () => told.push('message'), ears);
  const setRoute = vi.spyOn(App, 'setRoute').mockImplementation((route) => void told.push(route));
  for (const module of ['f', 'c'] as const) {
    create(module, 'Professional', empty);
    container.querySelector('button')!.click();
    placeholder.destroy();
  }
  vent.destroy(ears);
  setRoute.mockRestore();
  expect(told).toEqual(['message', { action: 'c' }]);
});
