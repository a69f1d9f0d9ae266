/*
 * Drives the desktop notices through the event bus with a fake `Notification`, and checks when one
 * is shown, when permission is asked for and what a click opens. The bus, the preferences and the
 * fake's static fields are shared by all tests, so they are put back after each one. Opened items
 * are observed as routes published on the bus.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { discoverClientInfo } from '#app/platform/clientInfo';
import { PlatformInfo } from '#app/platform/PlatformInfo';
import { vent } from '#base/bus';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { failure } from '#service/transport/answer';
import { DesktopNotices } from './DesktopNotices';
import type { NoticeRecord } from './events';

/** Replaces the browser's `Notification`. */
class FakeNotice {
  static permission = 'granted';
  static shown: FakeNotice[] = [];
  /**
   * Reads the permission when called, so a test can change it between two notices.
   */
  static requestPermission = async () => FakeNotice.permission;
  onclick?: () => void;
  onclose?: () => void;

  constructor(
    readonly title: string,
    readonly options: { body: string; icon: string },
  ) {
    FakeNotice.shown.push(this);
  }

  close() {
    // Closing must report back as a browser does, because the controller lowers its count in
    // `onclose`.
    this.onclose?.();
  }
}

const context = {};
let controller: DesktopNotices;
let platform: PlatformInfo;

async function notify(notice: Partial<NoticeRecord> = {}): Promise<FakeNotice | undefined> {
  // The notice created by this call will have this index. If none is created, the result is
  // undefined, even when earlier ones exist.
  const before = FakeNotice.shown.length;
  vent.pub('notify:event', { title: 'Quorvel', message: 'News', ...notice });
  // The controller awaits the permission before it creates the notice, so pending promise
  // callbacks have to run first.
  await Promise.resolve();
  await Promise.resolve();
  return FakeNotice.shown[before];
}

beforeEach(() => {
  platform = new PlatformInfo();
  App.platformInfo = Object.assign(platform, { isMobile: false });
  discoverClientInfo();
  vi.stubGlobal('Notification', FakeNotice);
  App.setPref({ loggedIn: true });
  controller = new DesktopNotices();
});

afterEach(() => {
  controller.destroy();
  platform.destroy();
  vent.destroy(context);
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  App.setPref({ loggedIn: undefined });
  FakeNotice.shown = [];
  FakeNotice.permission = 'granted';
});

it('shows at most nine notifications, and none without text or permission', async () => {
  expect(await notify({ message: '' })).toBe(undefined);
  FakeNotice.permission = 'denied';
  expect(await notify()).toBe(undefined);
  FakeNotice.permission = 'granted';
  const first = await notify({ icon: 'x.png' });
  expect(first).toMatchObject({ title: 'Quorvel', options: { body: 'News', icon: 'x.png' } });
  // The first notice is already open, so these eight make nine. The next is refused until closing
  // the first frees a place.
  for (let count = 2; count <= 9; count += 1) expect(await notify()).toBeDefined();
  expect(await notify()).toBe(undefined);
  first?.close();
  expect(await notify()).toBeDefined();
  App.setPref({ loggedIn: false });
  expect(await notify()).toBe(undefined);
});

it.each([
  ['Firefox/128.0', 1],
  ['Chrome/126.0.0.0 Safari/537.36', 0],
])('asks for permission at the next click where the browser requires it: %s', async (userAgent, requests) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  FakeNotice.permission = 'default';
  await notify();
  await notify();
  // The spy is set after both notices, so their own requests don't count. Both registered the same
  // listener function, which the browser keeps once, and it is removed by the first click. Firefox
  // therefore gives one request for two clicks, and Chrome none.
  const request = vi.spyOn(FakeNotice, 'requestPermission');
  document.body.click();
  document.body.click();
  expect(request).toHaveBeenCalledTimes(requests);
});

// An undefined route means that the click opens nothing: either the file's details fail to load or
// the notice has no type. For attachments, the file type decides between the modules "f" and "d".
it.each([
  ['message', 'Normal', { module: 'm', folder: 'am', action: 'v', guid: 'g' }],
  ['sentbox', 'Normal', { module: 'm', folder: 's', action: 'v', guid: 'g' }],
  ['attachment', 'Normal', { module: 'f', folder: 'a', action: 'v', guid: 'g' }],
  ['attachment', 'ESignature', { module: 'd', folder: 'a', action: 'v', guid: 'g' }],
  ['attachment', 'gone', undefined],
  [undefined, 'Normal', undefined],
] as const)('opens the %s (%s) on click', async (type, fileType, route) => {
  const routes: unknown[] = [];
  vent.on('app:set:route', (opened) => void routes.push(opened), context);
  vi.spyOn(ServiceAttachment, 'getAttachmentDetails').mockImplementation(
    (_guid, callback) =>
      void callback?.(fileType === 'gone' ? failure('404', 'gone') : ({ type: fileType } as AttachmentRecord), {}),
  );
  (await notify({ type, guid: 'g' }))?.onclick?.();
  expect(routes).toEqual(route ? [route] : []);
});

it('does not open a file whose details arrive after the user has opened something else', async () => {
  const routes: unknown[] = [];
  vent.on('app:set:route', ({ guid }) => void routes.push(guid), context);
  // Collects the answers so that the test decides when the details arrive.
  const answers: Array<() => void> = [];
  vi.spyOn(ServiceAttachment, 'getAttachmentDetails').mockImplementation(
    (_, callback) => void answers.push(() => callback?.({ type: 'Normal' } as AttachmentRecord, {})),
  );
  for (const guid of ['first', 'second']) (await notify({ type: 'attachment', guid }))?.onclick?.();
  // Both answers arrive after the second click, which has cancelled the first opening. `splice`
  // also empties the list, so the third answer is at index 0 below.
  for (const answer of answers.splice(0)) answer();
  (await notify({ type: 'attachment', guid: 'third' }))?.onclick?.();
  // Any change of route cancels a pending opening, so the third file must not replace the item
  // opened here.
  vent.pub('app:on:route', { module: 'm', guid: 'other' }, {});
  answers[0]!();
  expect(routes).toEqual(['second']);
});
