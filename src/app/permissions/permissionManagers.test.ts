/*
 * Feeds settings, users and surroundings to the permission managers and checks the derived flags,
 * the update event and the alerts for unavailable modules. Flags change synchronously when data
 * arrives, but the update event is deferred to a microtask, so tests read flags directly and await
 * `publishedEvents` for events. Fresh managers are started before each test, while the `Service`
 * data is shared and has to be forgotten afterwards.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { vent } from '#base/bus';
import { App } from '../App';
import { Service, startSettingsCache } from '../portal/Service';
import type { RouteRecord } from '../routing/route';
import { addSlices, type Reducer } from '../store';
import { type Surroundings, startPermissions } from './permissionManagers';

startSettingsCache();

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

/**
 * Passed to the managers through a function, so a reassignment takes effect the next time they ask
 * for it.
 */
let surroundings: Surroundings;
let calls: unknown[];

beforeEach(() => {
  surroundings = { mode: 'regular', build: '7.0.15.1' };
  calls = [];
  startPermissions({ surroundings: () => surroundings });
  vent.on('portal:permissions:update', () => calls.push('portal'), context);
});

afterEach(() => {
  // Without this, the old managers would keep listening and publish a second update in the next
  // test.
  App.portalPermissionsManager.destroy();
  vent.destroy(context);
  Service.forgetUser();
});

/**
 * The await resumes after the microtask that was queued before it, and `splice(0)` empties the
 * list so that each call returns just the new events.
 */
const publishedEvents = async () => {
  await Promise.resolve();
  return calls.splice(0);
};

it('derives the same flags in any order of arrival and publishes once', async () => {
  const arrivals = [
    () => Service.setData('settings', { campaigns: on }),
    () => vent.pub('get:user:settings:complete', professional, {}),
  ];
  // Each arrival asks for a publish, but the second finds one already queued, hence a single
  // 'portal' for both. Leftovers of `forgetUser` are drained first so that they are not counted.
  for (const order of [arrivals, arrivals.toReversed()]) {
    Service.forgetUser();
    await publishedEvents();
    for (const arrive of order) arrive();
    const { portalPermissionsManager: portal, userPermissionsManager: user } = App;
    expect([portal.isCampaignEnabled, portal.isAdvancedTrackingEnabled, user.isCcBccEnabled]).toEqual([
      true,
      true,
      true,
    ]);
    expect(await publishedEvents()).toEqual(['portal']);
  }
});

it("does not carry a guest's restrictions over to the next user", () => {
  Service.setData('settings', { campaigns: on });
  Service.setData('usersettings', guest);
  expect(App.portalPermissionsManager.isCampaignEnabled).toBe(false);
  expect(App.userPermissionsManager.isGuestUser).toBe(true);
  // The settings are not loaded again, so campaigns can return only if the flags are derived from
  // the stored sources and not from the guest's flags.
  Service.setData('usersettings', professional);
  expect(App.portalPermissionsManager.isCampaignEnabled).toBe(true);
  expect(App.userPermissionsManager.isGuestUser).toBe(false);
});

it('follows the window size and server build, and publishes only on a change', async () => {
  Service.setData('settings', { campaigns: on });
  await publishedEvents();
  vent.pub('window:resized');
  expect(await publishedEvents()).toEqual([]);
  // Size and build change together before one event, so several flags may differ but one update is
  // expected.
  surroundings = { mode: 'regular', isMobileSize: true, build: '6.80.1.1' };
  vent.pub('window:resized');
  expect(await publishedEvents()).toEqual(['portal']);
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
])('explains why a module is unavailable: %s', (_, module, place, alert) => {
  // The texts are read from the store before the module is looked at, so even the messages case
  // needs this slice.
  addSlices({ locale: (() => ({ Lists: { PROMO_TEXT: promotion } })) as unknown as Reducer<'locale'> });
  // No event follows, so the flags stay as derived at the start. The phone case still gets its own
  // text because the check asks for the surroundings again.
  surroundings = { ...surroundings, ...place };
  App.Globals.route = { module } as RouteRecord;
  vent.on('alert:event', (options) => calls.push(options), context);
  expect(App.portalPermissionsManager.checkModuleAvailability()).toBe(alert === undefined);
  expect(calls).toEqual(alert ? [alert] : []);
});
