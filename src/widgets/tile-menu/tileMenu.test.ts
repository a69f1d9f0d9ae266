/*
 * Checks the row menus from the route down to the published event: which options a row has, which
 * are disabled, and what choosing one does. menuAt sets up a fake portal and builds the menu,
 * choose clicks one of its options, and listen records what is published on the bus. The portal
 * has to be set up before the menu is built, because the menu reads the route and the permissions
 * at that moment. The bus is shared by all the tests, so the listeners are registered under one
 * owner object and removed after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { addSlices, store } from '#app/store';
import { type AppEvents, type EventName, vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { Locale } from '#locale/Locale';
import { fakeFile, fakePortal, GUSTAV, PETRA } from '#model/testing/fakePortal';
import type { MenuRow } from './rows/MenuRow';
import { getMenuOptions } from './tileMenu';
import { tileSlineInManager } from './tileSlineInManager';

type Scene = NonNullable<Parameters<typeof fakePortal>[0]>;
type Fields = Partial<MenuRow>;

/**
 * The usual permissions of a case. The two FYEO permissions are off, so an FYEO file cannot be
 * downloaded or printed unless a case turns them on.
 */
const permissions = {
  isDeleteMessageEnabled: true,
  isMessageRecallEnable: true,
  isReplyMessageEnabled: true,
  isReplyAllMessageEnabled: true,
  isForwardMessageEnabled: true,
  isLabelsEnabled: true,
  isESignatureComposeEnabled: true,
  isAllowDownloadOnFYEOEnabled: false,
  isAllowPrintAttachmentOnFYEOEnabled: false,
};
/**
 * The same keys with each value false, so a permission added above is switched off here as well.
 */
const allOff = { permissions: Object.fromEntries(Object.keys(permissions).map((name) => [name, false])) };
const phone = { platform: { isMobileSize: true } };
/**
 * Needed as soon as a row has messageOptions: with { allowForward: true } alone, both replies are
 * disabled, while a row without messageOptions has all three answers enabled.
 */
const free = { allowReply: true, allowForward: true };
const fyeoFile = { attachmentOptions: { fyeoType: 'UniquePassword' as const } };

/**
 * Vitest moves vi.mock above the imports, so the function that its factory returns must be created
 * by vi.hoisted. An ordinary const would not be initialised yet when the factory runs.
 */
const { requestRemoval } = vi.hoisted(() => ({ requestRemoval: vi.fn() }));
vi.mock('#service/messages/requestRemoval', () => ({ requestRemoval }));
vi.mock('#view/announce');

const ears = {};
afterEach(() => vent.destroy(ears));

/** The menu of a row at a route such as "m/am". */
function menuAt(place: string, fields: Fields = {}, scene: Scene = {}) {
  // Segments that are left out stay undefined: 'p/a' sets no action and no guid, while 'f/a/v/id'
  // sets all four.
  const [module, folder, action, guid] = place.split('/');
  // The scene is spread last and not merged in depth, so a scene with `permissions` replaces the
  // whole default set. A case that changes one permission has to spread the defaults itself.
  fakePortal({ route: { module, folder, action, guid }, permissions, ...scene });
  return getMenuOptions({ guid: 'id', ...fields });
}

/**
 * Finds the option by its base_class, which can differ from its name in rowMenus: 'archive' is the
 * download option. The handler is called without a look at isEnabled, which lets the refusal cases
 * choose disabled options. If the menu lacks the option, the destructuring throws and the test
 * fails.
 */
function choose(option: string, ...menu: Parameters<typeof menuAt>): void {
  const { clickHandler } = menuAt(...menu).find(({ base_class }) => base_class === option)!;
  clickHandler({} as MouseEvent);
}

/**
 * Returns the array that the listener keeps filling, so call it before the action and read it
 * afterwards. Each entry is the full argument list of one publication, hence calls[0][1] for the
 * second argument of the first.
 */
function listen<Name extends EventName>(name: Name) {
  const calls: Array<AppEvents[Name]> = [];
  vent.on(name, (...args: unknown[]) => calls.push(args as AppEvents[Name]), ears);
  return calls;
}

// a leading "-" marks a disabled option
it.each<[string, Fields, string, Scene?]>([
  ['m/am', {}, 'reply reply-all forward delete'],
  ['m/am', {}, 'reply-forward move delete', phone],
  ['m/am', {}, '-reply-forward -move -delete', { ...phone, ...allOff }],
  ['m/am', { messageOptions: { allowForward: true } }, '-reply -reply-all forward delete'],
  ['m/am', { messageOptions: { ...free, fyeoType: 'UniquePassword' } }, 'reply reply-all -forward delete'],
  ['m/am', { status: 'Recalled' }, 'delete'],
  ['m/a', { status: 'Recalled' }, '-reply -reply-all -forward delete'],
  ['m/s', { status: 'Shredded' }, '-recall -reply -reply-all -forward'],
  ['m/s', {}, 'recall reply-forward move', phone],
  ['m/t', {}, 'restore delete', phone],
  ['m/d', {}, 'delete'],
  ['m/label', { sender: { email: PETRA } }, 'recall reply reply-all forward'],
  ['m/label', { sender: { email: GUSTAV }, status: 'Active' }, 'reply reply-all forward delete'],
  ['m/label', { sender: { email: GUSTAV }, status: 'Expired' }, 'delete'],
  ['m/label', { sender: { email: GUSTAV }, status: 'Shredded' }, ''],
  ['o/inbox', { type: 'basic' }, 'reply reply-all forward -delete', allOff],
  ['o/inbox', { type: 'secure' }, 'move delete', phone],
  ['o/inbox', { type: 'event', meetingMessageType: 'meetingRequest' }, 'accept maybe decline delete'],
  ['o/sent items', { type: 'basic' }, 'reply reply-all forward'],
  ['o/sent items', { type: 'secure-portal' }, 'recall reply reply-all forward'],
  ['g/SENT', { type: 'secure-portal' }, 'recall reply reply-all forward'],
  ['g/INBOX', { type: 'secure', document: 'aa', secureGuid: 'aa', serviceGuid: 'other' }, 'delete-notification'],
  ['g/INBOX', { type: 'event', messageType: 'cancel' }, 'delete-notification'],
  ['oc/ou', { meetingMessageType: 'meetingCancelled' }, 'delete-notification'],
  ['gc/gu', { messageType: 'cancel' }, 'accept maybe decline'],
  ['f/a', { canPreview: false }, 'archive -preview -print'],
  ['f/a', fyeoFile, '-archive preview -print'],
  ['f/a', fyeoFile, 'archive preview -print', { permissions: { ...permissions, isAllowDownloadOnFYEOEnabled: true } }],
  ['f/od', {}, 'archive'],
  ['d/a', { canPreview: false }, 'sign archive archive-orig print'],
  ['d/a', { signed: 'viewer' }, 'preview archive archive-orig print'],
  ['d/a', { eSignatureDeadline: '2001-01-01T00:00:00Z', ...fyeoFile }, 'preview -archive -archive-orig -print'],
  ['p/a', {}, 'compose compose-attachment -compose-esign', allOff],
  ['c/_', {}, ''],
])('at %s, a row with %j has the menu "%s"', (place, fields, expected, scene) => {
  // Joins the menu into one string in display order, so a case checks the options, their order and
  // their state at once. An empty menu becomes ''.
  const names = menuAt(place, fields, scene).map(({ base_class, isEnabled }) => (isEnabled ? '' : '-') + base_class);
  expect(names.join(' ')).toBe(expected);
});

const { Message, ViewCompose, ViewMessage, Attachment, Trackleaf, ESIGNATURE } = Locale;
const { REPLY_FREEZE, FORWARD_FREEZE } = Trackleaf.Tooltips.READ_OPTIONS;
/**
 * Both answers are allowed here, because refusalOf tests the freeze before the FYEO rule and would
 * otherwise return the freeze alert.
 */
const fyeoMessage = { messageOptions: { ...free, fyeoType: 'UniquePassword' as const } };
/**
 * 2 ** 31 is 2,147,483,648. On a mobile platform a file of this size is refused for print, while
 * its preview still opens.
 */
const hugeFile = { originalData: fakeFile({ fileSize: 2 ** 31 }) };

it.each<[string, string, Fields, string, Scene?]>([
  ['reply', 'm/am', {}, Message.REPLY_DISABLED.TITLE, allOff],
  ['reply', 'm/a', { status: 'Recalled' }, ViewCompose.RECALLED.TITLE],
  ['reply', 'm/a', { type: 'expire' }, ViewMessage.EXPIRE_MESSAGE.TITLE],
  ['reply-all', 'm/a', { status: 'Shredded' }, ViewCompose.SHREDDED.TITLE],
  ['reply-all', 'm/am', { messageOptions: {} }, REPLY_FREEZE.ON_TITLE],
  ['forward', 'm/a', { type: 'expire' }, ViewCompose.UNABLE_FORWARD.TITLE],
  ['forward', 'm/am', { messageOptions: {} }, FORWARD_FREEZE.ON_TITLE],
  ['forward', 'm/am', fyeoMessage, Attachment.FYEO.FEATURE_UNABLE_TITLE],
  ['recall', 'm/s', { status: 'Shredded' }, ViewCompose.RECALLED.TITLE],
  ['recall', 'm/s', {}, ViewMessage.ERROR.NOT_AUTH_TITLE, { isGuest: true }],
  ['recall', 'm/s', {}, ViewMessage.ERROR.NOT_AUTH_PROFESSIONAL_TITLE, allOff],
  ['delete', 'm/am', {}, ViewMessage.ERROR.NOT_AUTH_TITLE, allOff],
  ['preview', 'f/a', { status: 'deleted' }, Trackleaf.ATTACHMENT_DELETED],
  ['print', 'f/a', { canPreview: false }, ' '],
  ['print', 'f/a', fyeoFile, Attachment.FYEO.FEATURE_UNABLE_TITLE],
  ['print', 'f/a', hugeFile, ESIGNATURE.PRINT_LARGE_FILE.IOS_TITLE, { platform: { isMobile: true } }],
  ['archive-orig', 'd/a', fyeoFile, Attachment.FYEO.FEATURE_UNABLE_TITLE],
  ['compose-esign', 'p/a', {}, ESIGNATURE.COMPOSE_TRACKLEAF_DISABLED.ESIGN_TOOLTIP_TITLE, allOff],
])('refuses %s at %s with an alert (case %#)', (option, place, fields, title, scene) => {
  // Routes are recorded too: a refusal must show exactly one alert and must not navigate.
  const [alerts, routes] = [listen('alert:event'), listen('app:set:route')];
  choose(option, place, fields, scene);
  expect([alerts.map(([alert]) => alert.title), routes]).toEqual([[title], []]);
});

it('never forwards an FYEO message, even without the menu', () => {
  // Called only to set up the portal; the menu it returns is not used.
  menuAt('m/am');
  const alerts = listen('alert:event');
  // Goes straight to the manager, past the forward function of tileMenu.ts, which would show
  // another FYEO alert first. The title expected here comes from refusalOf.
  tileSlineInManager.forwardMessage({ guid: 'id', ...fyeoMessage });
  expect(alerts).toMatchObject([[{ title: ViewCompose.FYEO.FORWAR_TITLE }]]);
});

const drive = { type: 'gdrive', subject: 'Plan' };
const advanced = { permissions: { isAdvancedTrackingEnabled: true } };

it.each<[string, string, EventName, Fields, unknown[], Scene?]>([
  ['reply', 'o/inbox', 'app:set:route', { secureGuid: 'aa' }, [{ module: 'm', folder: 'am', action: 'r', guid: 'aa' }]],
  ['forward', 'o/inbox', 'app:set:route', { type: 'basic' }, [{ module: 'o', action: 'f', guid: 'id' }], allOff],
  ['reply-all', 'g/INBOX', 'app:set:route', { secureGuid: 'aa' }, [{ module: 'g', action: 'ra', guid: 'id' }]],
  ['reply', 'g/INBOX', 'app:set:route', { secureGuid: 'aa', decrypted: true }, [{ module: 'm', guid: 'aa' }]],
  [
    'recall',
    'o/sent items',
    'view:message:on:recall:click',
    { secureGuid: 'a'.repeat(32) },
    [expect.stringMatching(/^a{8}-/)],
  ],
  ['maybe', 'o/inbox', 'outlook:maybe:event:message', { type: 'event' }, ['id']],
  ['accept', 'g/INBOX', 'google:accept:event:message', { type: 'event' }, [{ id: 'id', type: 'event' }]],
  ['decline', 'gc/gu', 'google:decline:event:message', {}, [{ id: 'id', event: { id: 'id' } }]],
  ['archive', 'sp/a', 'download:outlook:file', { type: 'sharepoint' }, [{ type: 'sharepoint', guid: 'id' }]],
  ['archive', 'gd/_', 'download:google:file', { ...drive, mimeType: 'image/png' }, [drive]],
  [
    'archive',
    'gd/_',
    'download:export:google:file',
    { ...drive, mimeType: 'application/vnd.google-apps.document' },
    [drive],
  ],
  [
    'reply-all',
    'm/am',
    'confirm:event',
    { bcc: [{ email: PETRA.toUpperCase() }] },
    [{ title: Message.BCC_REPLY_ALL.TITLE }],
  ],
  ['print', 'f/a/v/id', 'pdfviewer:print', {}, []],
  ['print', 'd/a/v/id', 'show:print:file:popup', { type: 'ESignature' }, [true], advanced],
  ['sign', 'd/a', 'app:set:route', {}, [{ action: 'v', guid: 'id' }]],
  ['preview', 'f/a', 'app:set:route', hugeFile, [{ action: 'v', guid: 'id' }], { platform: { isMobile: true } }],
  ['compose-esign', 'p/a', 'attachments:choose:files', {}, ['esignature']],
  [
    'compose',
    'p/a',
    'app:set:route',
    { email: 'Hidden', originalEmail: GUSTAV },
    [
      { module: 'm', folder: 'am', action: 'c' },
      { checkedList: { list: [GUSTAV], count: 1 }, lastRoute: 'p' },
    ],
    { permissions: { isHideEmailEnabled: true } },
  ],
])('%s at %s publishes "%s"', (option, place, event, fields, expected, scene) => {
  // Registered before the click, as an earlier publication would be missed.
  const calls = listen(event);
  choose(option, place, fields, scene);
  // The slice drops further arguments such as callbacks, and toMatchObject tolerates extra fields
  // in objects. Array lengths still have to match, so the event must be published exactly once. An
  // expected [] checks only that.
  expect(calls.map((args) => args.slice(0, expected.length))).toMatchObject([expected]);
});

// The route has 'other' open while the row is 'id', so printing has to open the row's preview
// first.
it('prints a file that is not open once its preview is shown', () => {
  const [routes, prints] = [listen('app:set:route'), listen('message:list:attachment:print')];
  choose('print', 'f/a/v/other');
  expect([routes[0]![0].guid, prints.length]).toEqual(['id', 0]);
  // Runs the callback that was handed over with the route, as if the preview had just been shown.
  // Only then may the print event follow.
  routes[0]![1]!.callback!();
  expect(prints).toHaveLength(1);
});

it('removes a declined calendar event only after the provider has confirmed', () => {
  // The slice has to be in the store before the list is set and before the answers look up their
  // row in it.
  addSlices({ currentList: currentListSlice });
  currentListActions.setCurrentList([{ title: '', collection: [{ guid: 'id' }] }]);
  const [accepts, declines] = [listen('outlook:accept:calendar:event'), listen('outlook:decline:calendar:event')];
  const removals = listen('list:remove:items');
  choose('accept', 'oc/ou');
  // The second argument of the event is the callback for the provider's answer. An object without
  // `error` means success.
  accepts[0]![1]!({});
  // An accepted event stays in the list and is only marked as answered.
  expect(store.getState().currentList.find('id')).toMatchObject({ responseRequested: false });
  choose('decline', 'oc/ou');
  // A failed decline must leave the row where it is.
  declines[0]![1]!({ error: { code: 500 } });
  expect(removals).toEqual([]);
  declines[0]![1]!({});
  // One publication, whose only argument is the array of removed guids.
  expect(removals).toEqual([[['id']]]);
});

it.each([
  ['delete', 'm/am', {}, ['trash']],
  ['delete', 'm/t', {}, ['question', 'forever']],
  ['restore', 'm/t', {}, ['restore']],
  ['delete', 'o/inbox', { type: 'basic' }, ['mail']],
] as const)('%s at %s', (option, place, fields, expected) => {
  // One log for the question, the removals and the mail event, so the expected arrays also fix the
  // order: in the trash folder the question comes before 'forever'.
  const calls: unknown[] = [];
  requestRemoval.mockImplementation((_guids, removal) => {
    calls.push(removal);
    return Promise.resolve({});
  });
  // push returns the new length, here at least 1, so this logs the question and answers it with
  // true in one expression.
  vent.on('confirm:event', ({ callback }) => callback?.(calls.push('question') > 0), ears);
  // A wrong id is logged as false and fails the comparison.
  vent.on('outlook:delete:message:confirm', (id) => calls.push(id === 'id' && 'mail'), ears);
  choose(option, place, fields);
  // Compared without awaiting anything, so the removal must be requested within the click itself.
  expect(calls).toEqual(expected);
});
