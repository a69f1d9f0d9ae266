import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { discoverClientInfo } from '#app/platform/clientInfo';
import { vent } from '#base/bus';
import '#locale/testing/useEnglish';
import type { NoticeRecord, TrackingNotice } from './events';
import { TrackingNotices } from './TrackingNotices';

const context = {};
let controller: TrackingNotices;
let told: NoticeRecord[];

function start(inAppNotificationEvents: string[] | string | undefined): void {
  App.setPref({ loggedIn: true, penName: 'Quorvel', inAppNotificationEvents });
  controller = new TrackingNotices({
    contactName: (address) => (address === 'rosa@example.com' ? 'Rosa Feld' : undefined),
  });
}

function tell(message: TrackingNotice | string): NoticeRecord | undefined {
  vent.pub('handle:notification:message:event', { message });
  return told.pop();
}

beforeEach(() => {
  told = [];
  discoverClientInfo();
  App.portalPermissionsManager = { isHideEmailEnabled: false } as PortalPermissionsManager;
  vent.on('notify:event', (notice) => void told.push(notice), context);
});

afterEach(() => {
  controller.destroy();
  vent.destroy(context);
  vi.restoreAllMocks();
  App.setPref({ loggedIn: undefined, penName: undefined, inAppNotificationEvents: undefined });
});

const sender = 'rosa@example.com';
const long = 'x'.repeat(86);

it.each([
  [{ type: 'messageReviewed', subject: 'Q &amp; A', guid: 'g' }, '> REVIEWED\nQ & A\nRosa Feld', 'sentbox'],
  [{ type: 'messageReviewed', subject: long, guid: 'g' }, `> REVIEWED\n${'x'.repeat(84)}...\nRosa Feld`, 'sentbox'],
  [{ type: 'MESSAGESENT', subject: long.slice(1), guid: 'g' }, `> NEW\n${long.slice(1)}\nRosa Feld`, 'message'],
  [
    { type: 'attachmentDownloaded', attachmentName: `${long}&amp;`, guid: 'g' },
    `> DOWNLOADED\n${long}&amp;\nRosa Feld`,
    'attachment',
  ],
  [{ type: 'attachmentEsignDeclined', subject: '&lt;b&gt;', guid: 'g' }, '> DECLINED\n<b>\nRosa Feld', 'attachment'],
])('tells %j', (notice, message, type) => {
  start(['MessageReviewed', 'MessageSent', 'AttachmentDownloaded', 'AttachmentEsignDeclined']);
  expect(tell({ sender, ...notice })).toMatchObject({ title: 'Quorvel', message, type, guid: 'g' });
});

it('tells only what the user wants, but always how much more there is', () => {
  const checked: string[] = [];
  vent.on('view:compose:sent:check', (guid) => void checked.push(guid), context);
  start('MessageReplied');
  expect([tell({ type: 'myMessageSent', guid: 'g' }), tell({ type: 'toString' }), checked]).toEqual([
    undefined,
    undefined,
    [],
  ]);
  const more = tell({ type: 'notificationMessage', guid: 7 });
  expect([more?.message, more?.type]).toEqual(['> NOTIFICATION\nYou have 7 more notifications as well.', undefined]);
  expect(tell('pushed')?.message).toBe('pushed');

  App.setPref({ inAppNotificationEvents: ['MyMessageSent'] });
  vent.pub('reset');
  expect(tell({ type: 'myMessageSent', guid: 'g' })?.type).toBe('sentbox');
  expect(checked).toEqual(['g']);
  App.setPref({ loggedIn: false });
  expect(tell('pushed')).toBe(undefined);
});

it('says whether the user wants any notice, once that is known', () => {
  const heard: unknown[] = [];
  vent.on('start:message:poling:event', () => heard.push(App.isNotificationTrackingEnabled), context);
  start(undefined);
  vent.pub('reset', () => heard.push('done'));
  expect(heard).toEqual(['done']);
  for (const names of [[], 'MessageSent']) {
    App.setPref({ inAppNotificationEvents: names });
    vent.pub('reset');
  }
  expect(heard).toEqual(['done', false, true]);
});

it('hides an address where the portal does, and puts the sender first where only one line shows', () => {
  start(['MessageReplied']);
  const notice = { type: 'messageReplied', subject: 'Offer', sender: 'daniel@example.com' };
  expect(tell(notice)?.message).toBe('> REPLIED\nOffer\ndaniel@example.com');
  vi.spyOn(App.clientInfo, 'isMac').mockReturnValue(true);
  expect(tell(notice)?.message).toBe('daniel@example.com\n> REPLIED\nOffer\n');
  App.portalPermissionsManager = { isHideEmailEnabled: true } as PortalPermissionsManager;
  expect(tell(notice)?.message).toBe('\n> REPLIED\nOffer\n');
});
