/*
 * Drives the controller through the bus alone: a test sets the preferences, constructs the
 * controller with `start`, publishes a raw message with `receive` and checks the notice that comes
 * out on 'notify:event'. The preferences and the permissions manager live on the shared `App`, so
 * they are set up before each test or by `start`, and the preferences are cleared afterwards.
 * Subscriptions made with `context` are dropped together.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { discoverClientInfo } from '#app/platform/clientInfo';
import { vent } from '#base/bus';
import type { NoticeRecord, TrackingNotice } from './events';
import { TrackingNotices } from './TrackingNotices';

const context = {};
let controller: TrackingNotices;
let published: NoticeRecord[];

function start(inAppNotificationEvents: string[] | string | undefined): void {
  // The preferences must be set first, because the constructor already reads them.
  App.setPref({ loggedIn: true, penName: 'Quorvel', inAppNotificationEvents });
  controller = new TrackingNotices({
    contactName: (address) => (address === 'rosa@example.com' ? 'Rosa Feld' : undefined),
  });
}

/**
 * Relies on the bus calling its subscribers before `pub` returns. Taking the notice off the list
 * means that a later message without a notice yields undefined, not the earlier one.
 */
function receive(message: TrackingNotice | string): NoticeRecord | undefined {
  vent.pub('handle:notification:message:event', { message });
  return published.pop();
}

beforeEach(() => {
  published = [];
  discoverClientInfo();
  App.portalPermissionsManager = { isHideEmailEnabled: false } as PortalPermissionsManager;
  vent.on('notify:event', (notice) => void published.push(notice), context);
});

afterEach(() => {
  controller.destroy();
  vent.destroy(context);
  vi.restoreAllMocks();
  App.setPref({ loggedIn: undefined, penName: undefined, inAppNotificationEvents: undefined });
});

const sender = 'rosa@example.com';
/**
 * At 86 characters this is one over the limit, so a subject made of it is cut to 84 and three
 * dots, while `long.slice(1)` with 85 stays whole.
 */
const long = 'x'.repeat(86);

// The upper-case type shows that case is ignored. The attachment name loses its leading direction
// override but is neither cut nor decoded, whereas the subject of the declined signature is
// decoded like that of a message.
it.each([
  [{ type: 'messageReviewed', subject: 'Q &amp; A', guid: 'g' }, '> REVIEWED\nQ & A\nRosa Feld', 'sentbox'],
  [{ type: 'messageReviewed', subject: long, guid: 'g' }, `> REVIEWED\n${'x'.repeat(84)}...\nRosa Feld`, 'sentbox'],
  [{ type: 'MESSAGESENT', subject: long.slice(1), guid: 'g' }, `> NEW\n${long.slice(1)}\nRosa Feld`, 'message'],
  [
    { type: 'attachmentDownloaded', attachmentName: `\u202e${long}&amp;`, guid: 'g' },
    `> DOWNLOADED\n${long}&amp;\nRosa Feld`,
    'attachment',
  ],
  [{ type: 'attachmentEsignDeclined', subject: '&lt;b&gt;', guid: 'g' }, '> DECLINED\n<b>\nRosa Feld', 'attachment'],
])('formats the notification for %j', (notice, message, type) => {
  start(['MessageReviewed', 'MessageSent', 'AttachmentDownloaded', 'AttachmentEsignDeclined']);
  expect(receive({ sender, ...notice })).toMatchObject({ title: 'Quorvel', message, type, guid: 'g' });
});

it('notifies only of enabled events, but always shows the summary', () => {
  const checked: string[] = [];
  vent.on('view:compose:sent:check', (guid) => void checked.push(guid), context);
  start('MessageReplied');
  // Every object inherits a `toString`, so this type would slip through if events were looked up
  // as keys of a plain object.
  expect([receive({ type: 'myMessageSent', guid: 'g' }), receive({ type: 'toString' }), checked]).toEqual([
    undefined,
    undefined,
    [],
  ]);
  const more = receive({ type: 'notificationMessage', guid: 7 });
  expect([more?.message, more?.type]).toEqual(['> NOTIFICATION\nYou have 7 more notifications as well.', undefined]);
  expect(receive('pushed')?.message).toBe('pushed');

  App.setPref({ inAppNotificationEvents: ['MyMessageSent'] });
  // Enabled events are read again only on this event, whereas the sign-in below is checked with
  // each message and needs no reset.
  vent.pub('reset');
  expect(receive({ type: 'myMessageSent', guid: 'g' })?.type).toBe('sentbox');
  expect(checked).toEqual(['g']);
  App.setPref({ loggedIn: false });
  expect(receive('pushed')).toBe(undefined);
});

it('publishes whether notifications are enabled once the preference is loaded', () => {
  const calls: unknown[] = [];
  vent.on('start:message:poling:event', () => calls.push(App.isNotificationTrackingEnabled), context);
  start(undefined);
  vent.pub('reset', () => calls.push('done'));
  // While the preference is undefined the callback runs but nothing is published. An empty array
  // counts as loaded and publishes false.
  expect(calls).toEqual(['done']);
  for (const names of [[], 'MessageSent']) {
    App.setPref({ inAppNotificationEvents: names });
    vent.pub('reset');
  }
  expect(calls).toEqual(['done', false, true]);
});

it('hides the address if the portal requires it, and puts the sender first in Chrome on macOS', () => {
  start(['MessageReplied']);
  const notice = { type: 'messageReplied', subject: 'Offer', sender: 'daniel@example.com' };
  // The contact lookup does not know this address, so the address itself stands in for the name
  // until the portal hides it, which leaves an empty line.
  expect(receive(notice)?.message).toBe('> REPLIED\nOffer\ndaniel@example.com');
  vi.spyOn(App.clientInfo, 'isMac').mockReturnValue(true);
  expect(receive(notice)?.message).toBe('daniel@example.com\n> REPLIED\nOffer\n');
  App.portalPermissionsManager = { isHideEmailEnabled: true } as PortalPermissionsManager;
  expect(receive(notice)?.message).toBe('\n> REPLIED\nOffer\n');
});
