/*
 * Tables of cases pin down what a tile does for a given file and surroundings: the step taken by a
 * click, by the menu's preview and by its download, the access check, and the options that the
 * menu lists. A row gives the file and the world as changes, and `useWorld` has to run before
 * `tile` and the rule, which take their surroundings from global state. The result is then reduced
 * to something short to compare: a word for a step, the notice itself for a refusal, or a line of
 * option names for a menu.
 */
import { describe, expect, it } from 'vitest';
import { App } from '#app/App';
import { getSlideInMenuOptions } from '../tile-menu/TileSlideInOptions';
import { accessStep, type DownloadStep, tileDownloadStep } from './download/downloadRules';
import { fileNotices } from './fileNotices';
import { menuPreviewStep, type OpenStep, tileClickStep } from './preview/previewRules';
import {
  type FileChanges,
  fyeo,
  longAgo,
  me,
  routes,
  tile,
  toSign,
  useWorld,
  viewed,
  type World,
} from './testing/fileWorld';
import { tileHandlers } from './tiles/tileHandlers';

/**
 * The name only fills the `%s` of the test's title. `expected` is a string for a step or a menu
 * and an object for an alert.
 */
type Case = [name: string, file: FileChanges, world: World, expected: string | object];

/** The form of a preview, the alert of a refusal, or else the kind of step. */
function outcome(step: OpenStep | DownloadStep) {
  // A refusal without a notice becomes 'nothing', so a row can tell a click without effect from
  // one that shows an alert.
  if (step.kind === 'refuse') return step.notice ?? 'nothing';
  return step.kind === 'preview' ? step.form : step.kind;
}

/**
 * Turns a rule into the body of a table test. The test runner spreads a row into arguments, so the
 * rest parameter collects them again and the gap before `file` skips the name. The expected
 * notices are built while the tables are read, before any world is set up, and `toEqual` compares
 * them by content, not by identity.
 */
const check =
  (rule: (file: ReturnType<typeof tile>) => OpenStep | DownloadStep) =>
  (...[, file, world, expected]: Case) => {
    // A rule receives nothing but the file. `tileClickStep`, for one, reads the permissions, the
    // platform and the route from `App`, so a world set up later would leave it with the state of
    // the previous case.
    useWorld(world);
    expect(outcome(rule(tile(file)))).toEqual(expected);
  };

/**
 * Holds only the platform, so that it can serve as a whole world or be spread next to a route.
 */
const phone = { platform: { isMobile: true, isIOS: true } };
const noFyeoDownload = { portal: { isAllowDownloadOnFYEOEnabled: false } };

describe('a click on a tile', () => {
  // With `isComposeMode` false the state of the file is checked first. An expired file is refused
  // for others, yet its uploader passes that check and gets 'plain'. An upload of today may still
  // finish, so the step has no notice and reads 'nothing', while one from `longAgo` counts as
  // failed. The last three rows show that the portal or the mode sends a file elsewhere although
  // it could be previewed.
  it.each<Case>([
    ['a file', {}, {}, 'plain'],
    ['a document to sign', toSign, {}, 'signing'],
    ['a signed document', { ...viewed, dateSigned: longAgo }, {}, 'signed'],
    ['a document for others', viewed, {}, 'viewer'],
    ['a file without a preview', { canPreview: false }, {}, 'download'],
    ['an FYEO file without a preview', { ...fyeo, canPreview: false }, {}, fileNotices.fyeo()],
    ['a file of a campaign', {}, { route: routes.campaign }, 'download'],
    ['an expired file', { status: 'Expired' }, {}, fileNotices.fileGone()],
    ['an expired file of the user', { status: 'Expired', uploadedBy: me }, {}, 'plain'],
    ['a document without access', { ...viewed, hasAccess: false }, {}, fileNotices.documentClosed()],
    ['an upload of today', { status: 'Uploading' }, {}, 'nothing'],
    ['an old upload', { status: 'Uploading', uploadDate: longAgo }, {}, fileNotices.uploadFailed()],
    [
      'an old upload of the user',
      { status: 'Uploading', uploadDate: longAgo, uploadedBy: me },
      {},
      fileNotices.ownerUploadFailed(),
    ],
    ['secure mail off', {}, { portal: { isSecureEmailEnabled: false } }, fileNotices.secureEmailOff()],
    ['the add-in', {}, { portal: { isFileViewInAppDisabled: true } }, 'ownWindow'],
    ['the sheet alone', {}, { isSheetOnly: true }, 'ownWindow'],
    ['the sheet in the extension', {}, { isSheetOnly: true, mode: 'chrome' }, 'extension'],
  ])(
    'in a message: %s',
    check((file) => tileClickStep(file, false)),
  );

  // In a compose the design view comes first if the file allows it. The same `viewed` document
  // gives 'design' on a desktop and 'prePreview' on a phone. In a campaign it gives 'prePreview'
  // even on a desktop, because the file is not marked for the design view there.
  it.each<Case>([
    ['a file', {}, { route: routes.compose }, 'prePreview'],
    ['a document', viewed, { route: routes.compose }, 'design'],
    ['a document on a phone', viewed, { route: routes.compose, ...phone }, 'prePreview'],
    ['a document of a campaign', viewed, { route: routes.campaign }, 'prePreview'],
    ["the parent's document to sign", toSign, { route: routes.compose }, 'signing'],
  ])(
    'in a compose: %s',
    check((file) => tileClickStep(file, true)),
  );
});

// A draft is not sent yet, so its document to sign opens as 'plain'. The parent's document, marked
// by `isReply`, can already be signed and keeps 'signing'. The notice for the large file is
// matched loosely: any title will do, so its wording and its limit can change without breaking the
// row.
it.each<Case>([
  ['a document to sign', toSign, {}, 'signing'],
  ['the same in Drafts', toSign, { route: routes.drafts }, 'plain'],
  ["the parent's in Drafts", { ...toSign, isReply: true }, { route: routes.drafts }, 'signing'],
  [
    'Drafts without previews',
    {},
    { route: routes.drafts, portal: { isPreSendPreviewEnabled: false } },
    fileNotices.prePreviewOff(),
  ],
  ['previews off', {}, { portal: { isAttachmentPreviewEnabled: false } }, fileNotices.previewOff()],
  ['a recalled file', { status: 'Recalled' }, {}, fileNotices.fileGone()],
  ['a large file on a phone', { fileSize: 20e6 }, phone, expect.objectContaining({ title: expect.any(String) })],
  ['a small file on a phone', {}, phone, 'plain'],
])("the menu's preview: %s", check(menuPreviewStep));

// Expiry is given here by `expiryDate`, not by the status as in the click table, and the uploader
// may still download. A document to sign first leads to the question whether to sign it. Once its
// deadline has passed, it is treated like a document for others and only its signatures are
// checked.
it.each<Case>([
  ['a file', {}, {}, 'download'],
  ['an FYEO file where that is forbidden', fyeo, noFyeoDownload, fileNotices.fyeoDownload()],
  ['an expired file', { expiryDate: longAgo }, {}, fileNotices.noAccess(false)],
  ['an expired file of the user', { expiryDate: longAgo, uploadedBy: me }, {}, 'download'],
  ['a recent upload', { status: 'Created' }, {}, fileNotices.senderUploading()],
  ['an old upload', { status: 'Uploading', uploadDate: longAgo }, {}, fileNotices.uploadFailed()],
  ['a document to sign', toSign, {}, 'askToSignFirst'],
  ['the same after its deadline', { ...toSign, eSignatureDeadline: longAgo }, {}, 'checkSignatures'],
  ['a document for others', viewed, {}, 'checkSignatures'],
])("the menu's download: %s", check(tileDownloadStep));

// For an unfinished upload `hasAccess` has three meanings: the tile's preset access lets the
// download start, false means that the file is gone, and undefined means that the upload is still
// running. The third row therefore has to set undefined explicitly.
it.each<Case>([
  ['an FYEO file where that is forbidden', fyeo, noFyeoDownload, fileNotices.fyeoDownload()],
  ['an upload with access', { status: 'Uploading' }, {}, 'download'],
  ['an upload without access', { status: 'Uploading', hasAccess: false }, {}, fileNotices.fileGone()],
  ['a running upload', { status: 'Uploading', hasAccess: undefined }, {}, fileNotices.uploading()],
  ['a recalled document', { ...viewed, hasAccess: false }, {}, fileNotices.documentClosed()],
])('the access rule of every download: %s', check(accessStep));

// "!" marks a disabled option
it.each<Case>([
  ['a file', {}, {}, 'preview archive details'],
  ['a file without access', { hasAccess: false }, {}, ''],
  ['an FYEO file', fyeo, noFyeoDownload, 'preview !archive details'],
  ['a mailbox file', { type: 'basic', source: 'gmail', canPreview: false, hasAccess: undefined }, {}, 'archive'],
  ['an upload of the sender', { status: 'Uploading' }, {}, '!preview !archive details'],
  ['a document to sign', toSign, {}, 'sign archive archive-orig details'],
  [
    'the same after its deadline',
    { ...toSign, eSignatureDeadline: longAgo },
    {},
    'preview archive archive-orig details',
  ],
  ['a finished upload', { dataFileGuid: 'key' }, { route: routes.compose }, 'preview delete move'],
  ['an upload without a preview', { dataFileGuid: 'key', fileName: 'a.txt' }, { route: routes.compose }, 'delete'],
  [
    "a campaign's file before the start",
    { status: 'Uploading', isDraft: true },
    { route: routes.campaign },
    '!preview delete move',
  ],
  [
    "a campaign's document before the start",
    { ...viewed, isDraft: true },
    { route: routes.campaign },
    '!design !preview deadline delete',
  ],
  ['a document of a sent campaign', viewed, { route: routes.campaign }, 'preview archive archive-orig details'],
  [
    'an unfinished one of a sent campaign',
    { ...viewed, status: 'Created' },
    { route: routes.campaign },
    '!preview !archive details',
  ],
  ["a draft's document", viewed, { route: routes.compose }, 'design preview deadline delete'],
  [
    'the same on a phone, without deadlines',
    viewed,
    { route: routes.compose, ...phone, portal: { isESignatureDeadlineEnabled: false } },
    '!design preview !deadline delete',
  ],
  [
    'a forwarded document',
    { ...viewed, isForward: true },
    { route: routes.compose },
    'preview archive archive-orig details',
  ],
  ["the user's file in Drafts", { uploadedBy: me }, { route: routes.drafts }, 'preview archive delete move'],
  ["somebody else's file in Drafts", {}, { route: routes.drafts }, 'preview archive delete'],
  ['a stored file in a new message', { uploadedBy: me }, { route: routes.compose }, 'preview archive delete'],
  ['the same without access', { hasAccess: false }, { route: routes.compose }, 'preview archive delete'],
  [
    "the parent's file in Drafts",
    { uploadedBy: me, isReply: true },
    { route: routes.drafts },
    'preview archive details',
  ],
  [
    "the parent's document to sign in Drafts",
    { ...toSign, isReply: true },
    { route: routes.drafts },
    'sign archive archive-orig details',
  ],
])('the menu of %s', (_, changes, world, expected) => {
  // Neighbouring rows differ in one condition and show its effect. The passed deadline turns
  // 'sign' into 'preview', and the user's own file can be moved in Drafts but not in a new
  // message.
  useWorld(world);
  const file = tile(changes);
  const options = getSlideInMenuOptions(file, tileHandlers(file));
  // Comparing one joined string checks the order as well as the presence and the state of the
  // options. An empty string stands for a menu without options.
  expect(options.map(({ base_class, isEnabled }) => (isEnabled ? base_class : `!${base_class}`)).join(' ')).toBe(
    expected,
  );
});

// The same two files have a final 'details' option in the table above. Here the flags `enabled`
// and `hideTL` of the single mode take it away and leave the other options and their order as they
// were.
it('offers no sheet where the page has none', () => {
  useWorld();
  Object.assign(App.singleMode, { enabled: true, hideTL: true });
  const names = [tile(), tile(toSign)].map((file) =>
    getSlideInMenuOptions(file, tileHandlers(file)).map(({ base_class }) => base_class),
  );
  expect(names).toEqual([
    ['preview', 'archive'],
    ['sign', 'archive', 'archive-orig'],
  ]);
});
