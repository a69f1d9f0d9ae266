import { afterEach, beforeEach, expect, it } from 'vitest';
import { vent } from '#base/bus';
import { App } from '../App';
import { Service } from '../portal/Service';
import type { RouteRecord } from '../routing/route';
import { addSlices, type Reducer } from '../store';
import { type Surroundings, startPermissions } from './permissionManagers';

const context = {};
const on = { enabled: true };
const guest = { userGroup: { type: 'Guest' } };
const professional = { userGroup: { type: 'Professional' } };
const texts = (...all: string[]) => all.map((text) => ({ text }));
const promotion = {
  Timeline: { DISABLED_TITLE: 'No timeline', disabled: texts('One.', 'Two.') },
  Campaigns: {
    DISABLED_TITLE: 'No campaigns',
    disabled: texts('Ask.', 'Click.'),
    unavailable: texts('Use a desktop.'),
  },
};

let surroundings: Surroundings;
let heard: unknown[];

beforeEach(() => {
  surroundings = { mode: 'regular', build: '7.0.15.1' };
  heard = [];
  startPermissions({ surroundings: () => surroundings });
  vent.on('portal:permissions:update', () => heard.push('portal'), context);
});

afterEach(() => {
  App.portalPermissionsManager.destroy();
  vent.destroy(context);
  Service.forgetUser();
});

const told = async () => {
  await Promise.resolve();
  return heard.splice(0);
};

it('comes to the same flags whatever arrives first, and tells of them once', async () => {
  const arrivals = [
    () => Service.setData('settings', { campaigns: on }),
    () => vent.pub('get:user:settings:complete', professional, {}),
  ];
  for (const order of [arrivals, arrivals.toReversed()]) {
    Service.forgetUser();
    await told();
    for (const arrive of order) arrive();
    const { portalPermissionsManager: portal, userPermissionsManager: user } = App;
    expect([portal.isCampaignEnabled, portal.isAdvancedTrackingEnabled, user.isCcBccEnabled]).toEqual([
      true,
      true,
      true,
    ]);
    expect(await told()).toEqual(['portal']);
  }
});

it('keeps nothing of a guest for the professional who signs in next', () => {
  Service.setData('settings', { campaigns: on });
  Service.setData('usersettings', guest);
  expect(App.portalPermissionsManager.isCampaignEnabled).toBe(false);
  expect(App.userPermissionsManager.isGuestUser).toBe(true);
  Service.setData('usersettings', professional);
  expect(App.portalPermissionsManager.isCampaignEnabled).toBe(true);
  expect(App.userPermissionsManager.isGuestUser).toBe(false);
});

it('follows the window and the server, and tells only what changed', async () => {
  Service.setData('settings', { campaigns: on });
  await told();
  vent.pub('window:resized');
  expect(await told()).toEqual([]);
  surroundings = { mode: 'regular', isMobileSize: true, build: '6.80.1.1' };
  vent.pub('window:resized');
  expect(await told()).toEqual(['portal']);
  expect(App.portalPermissionsManager).toMatchObject({
    isCampaignEnabled: false,
    isDownloadAllAttachmentsEnabled: false,
  });
});

it.each<[string, string, Partial<Surroundings>, object | undefined]>([
  ['the timeline', 'n', {}, { title: 'No timeline', message: 'One.<br/><br/>Two.' }],
  ['campaigns', 'c', {}, { title: 'No campaigns', message: 'Ask.<br/><br/>Click.' }],
  ['campaigns on a phone', 'c', { isMobileSize: true }, { title: 'No campaigns', message: 'Use a desktop.' }],
  ['messages', 'm', {}, undefined],
])('says why a module does not open: %s', (_, module, place, alert) => {
  addSlices({ locale: (() => ({ Lists: { PROMO_TEXT: promotion } })) as unknown as Reducer<'locale'> });
  surroundings = { ...surroundings, ...place };
  App.Globals.route = { module } as RouteRecord;
  vent.on('alert:event', (options) => heard.push(options), context);
  expect(App.portalPermissionsManager.checkModuleAvailability()).toBe(alert === undefined);
  expect(heard).toEqual(alert ? [alert] : []);
});
