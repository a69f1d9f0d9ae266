/*
 * Tests the draft controller in a real browser through the events it listens to, with a fake
 * portal and a mocked message service. Each test publishes what a compose screen would and then
 * checks the sheet's draft, the attachments in the store, and two records: names of files added
 * and texts told to the user. The forward helper holds the link requests back until a test answers
 * them, which makes their order and retries visible. Listeners must go after each test, since the
 * bus is shared.
 */
import { html, render } from 'lit-html';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { provide } from '#app/App';
import type { UserPermissionsManager } from '#app/permissions/permissionManagers';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { attachmentsInfoSlice, findAttachment, selectAttachment, setAttachments } from '#model/files/attachmentsInfo';
import { fileChangesOf } from '#model/files/FileChanges';
import type { ComposeCreateResult, ComposeOptions } from '#model/messages/ComposeOptions';
import { fakeFile, fakePortal } from '#model/testing/fakePortal';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import { Sheet } from '../Sheet';
import { DraftController } from './DraftController';
import { filePanels } from './filePanels';
import '../../../view/styles/index.css';

const megabyte = 1024 * 1024;
/**
 * The owner under which the tests' own listeners are registered, so that one call removes them
 * all.
 */
const listener = {};
let sheet: Sheet;
let controller: DraftController;
let added: string[];
/**
 * Collects alerts and confirmations alike, in the order they were published.
 */
let told: Array<string | undefined>;

/**
 * The extension is given as ' EXE ' on purpose of the refusal test below: it must still match
 * Setup.exe despite its spaces and capitals.
 */
function usePortal({ isSecureEmailEnabled = true, route = { module: 'm', folder: 'am' } } = {}): void {
  fakePortal({
    route,
    permissions: {
      isSecureEmailEnabled,
      isMessageTrackingEnabled: true,
      maxMessageFileSizeBytes: 100 * megabyte,
      maxMessageFileSizeBytesDisplay: '100MB',
    },
    settings: { restrictedExtensions: { enabled: true, extensions: [' EXE '] }, attachmentTypes: ['pdf'] },
  });
}

beforeEach(() => {
  usePortal();
  provide({ userPermissionsManager: { isGuestUser: false } as UserPermissionsManager });
  provide({ Device: {} as never });
  addSlices({ attachmentsInfo: attachmentsInfoSlice });
  sheet = new Sheet();
  controller = new DraftController(sheet);
  added = [];
  told = [];
  // Declared further down, which works because this hook runs after the whole module has been
  // evaluated.
  stored = undefined;
  // Puts published attachments into the store, where findAttachment and selectAttachment look for
  // them.
  vent.on('render:attachments', setAttachments, listener);
  vent.on('add:attachment', ({ fileName }) => added.push(fileName), listener);
  vent.on('alert:event', ({ text }) => told.push(text), listener);
  vent.on('confirm:event', ({ text }) => told.push(text), listener);
});

afterEach(() => {
  controller.destroy();
  vent.destroy(listener);
  vi.restoreAllMocks();
});

/**
 * A plain object cast to File, so a test can claim 101 MB without allocating it.
 */
const file = (name: string, size = 1) => ({ name, size, type: 'text/plain' }) as File;

/**
 * The blank record has false for data and security options, as a new message without a parent
 * does; a test overrides just what it is about.
 */
function compose(record: Partial<ComposeCreateResult> = {}): void {
  const blank = { action: 'new', guid: 'd1', data: false, securityOptions: false } as const;
  vent.pub('set:trackleaf:message:compose:options', { ...blank, ...record });
}

/**
 * The answer arrives through a callback. It can be returned right away because the controller
 * calls back within the publish.
 */
function options(): ComposeOptions | undefined {
  let answer: ComposeOptions | undefined;
  vent.pub('get:trackleaf:options', (given) => {
    answer = given;
  });
  return answer;
}

it('keeps what was switched and chosen before the message existed', () => {
  vent.pub('create:trackleaf:compose');
  Object.assign(sheet.draft!, { options: { ...options(), allowReply: false }, isSwitched: true });
  vent.pub('add:attachment:filelist', [file('a.txt')]);
  // There is no guid yet, so the file is held instead of added.
  expect(added).toEqual([]);
  // The record completes the open draft, which has the same kind and no guid. The switched option
  // survives, and the held file goes out.
  compose();
  expect(added).toEqual(['a.txt']);
  expect(options()?.allowReply).toBe(false);

  // A second create starts a new draft, whose options are the defaults again.
  vent.pub('create:trackleaf:compose');
  expect(options()?.allowReply).toBe(true);
});

it('gives a reopened reply to all the options of its parent, also under a previewed file', () => {
  // The record's own action is no answer, but its parent's is, and that decides the kind. The
  // parent's expiry must not come through: the options report null.
  const data = { action: 'replyAll', expiryDate: '2099-01-01T00:00:00Z' } as ComposeCreateResult['data'];
  compose({ action: 'newDraftMessage', data, securityOptions: { fyeoType: 'AccountPassword' } });
  expect(sheet.shown.kind).toBe('composeMessage');
  // The file takes over the view, but the options are still read from the draft behind it.
  sheet.showFile({ kind: 'file', guid: 'f1', isDocument: false, ownActs: new Set() });
  expect(options()).toMatchObject({ fyeoType: 'accountPassword', allowTracking: false, expiryDate: null });
});

it('holds a file back until a mailbox draft has its secure message', () => {
  const turnSecure = vi.fn();
  vent.on('view:compose:module:create:basic:message:from:save:draft', turnSecure, listener);
  compose({ action: 'draft', guid: false, outlook: true });
  vent.pub('set:trackleaf:basic:compose:options', false);
  vent.pub('add:attachment:filelist', [file('a.txt')]);
  expect(turnSecure).toHaveBeenCalledOnce();
  // This create must not replace the draft, because it is still turning secure and holds the file.
  vent.pub('create:trackleaf:compose');
  compose({ outlook: true });
  // The draft now has its guid but is still unencrypted, so the file keeps waiting until the mode
  // is set to secure.
  expect([added, options()?.basic]).toEqual([[], true]);
  vent.pub('set:trackleaf:basic:compose:options', true);
  expect([added, options()?.basic]).toEqual([['a.txt'], false]);
});

it('adds the rest of a choice, and tells why the others are refused', () => {
  usePortal({ isSecureEmailEnabled: false });
  compose();
  const huge = file('huge.pdf', 101 * megabyte);
  // Six files give one addition and four notices: the two huge ones share a notice, and a..b.pdf
  // is added as a.b.pdf. The 60 MB file passes the portal's 100 MB but not the 50 MB that applies
  // here.
  const choice = [huge, huge, file('Setup.exe'), file('big.pdf', 60 * megabyte), file('<b>.txt'), file('a..b.pdf')];
  vent.pub('add:esignature:filelist', choice);
  expect(added).toEqual(['a.b.pdf']);
  expect(told).toEqual(['100MB', 'not allowed', '50MB', '- <b>.txt'].map((text) => expect.stringContaining(text)));
});

/** What the service holds of the draft; undefined while it can't be reached. */
let stored: string[] | undefined;

/** Opens a forward. Returns the requests, each of which waits for the test's answer. */
function forward(files = [fakeFile({ guid: 'f1' })]) {
  const requests: Array<{ name: string; answer(answer: object): void }> = [];
  for (const name of ['linkAttachment', 'unlinkAttachment'] as const)
    vi.spyOn(ServiceMessage, name).mockImplementation(((_message: string, _file: string, answer: () => void) => {
      requests.push({ name, answer });
    }) as never);
  // Reading the draft is answered at once, unlike linking: with the stored guids, or with a
  // failure while stored is undefined.
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(((_request: object, answer: (draft: object) => void) =>
    answer(stored ? { attachments: stored.map((guid) => ({ guid })) } : failure(0, 'error'))) as never);
  compose({ action: 'forward' });
  vent.pub('view:trackleaf:module:list:attachments', files, 'compose');
  return requests;
}

/**
 * The store changes before the event, so a refused request has a tick to put back.
 */
function tick(isSelected: boolean): void {
  selectAttachment('f1', isSelected);
  vent.pub('do:link:attachment', { guid: 'f1', isSelected });
}

it('sends the requests for one file in turn, and ticks it again when the unlink is refused', async () => {
  const requests = forward();
  vent.pub('link:attachments');
  tick(false);
  // The untick waits for the link still under way; its request appears once that one is answered.
  expect(requests).toHaveLength(1);
  requests[0]!.answer({});
  await vi.waitFor(() => expect(requests.map(({ name }) => name)).toEqual(['linkAttachment', 'unlinkAttachment']));
  requests[1]!.answer(failure('500', 'Busy'));
  await vi.waitFor(() => expect(told).toEqual(['Busy']));
  expect(findAttachment('f1')?.isSelected).toBe(true);
});

it('unticks a file whose link fails twice', async () => {
  const requests = forward();
  vent.pub('link:attachments');
  requests[0]!.answer(failure('500', 'Busy'));
  // Until the retry exists, requests[1] is undefined and the callback throws, which makes waitFor
  // try again. One notice follows the second failure, not the first.
  await vi.waitFor(() => requests[1]!.answer(failure('500', 'Busy')));
  await vi.waitFor(() => expect(told).toHaveLength(1));
  expect(findAttachment('f1')?.isSelected).toBe(false);
});

// After a timeout the draft itself is asked what it holds. F1 against f1 also shows that guids
// match regardless of case.
it.each<[string, string[] | undefined, string, boolean, string[]]>([
  ['linked, if the draft has it', ['F1'], 'linkAttachment', true, []],
  // without a text, the alert says that something went wrong
  ['not linked, if the draft cannot be read either', undefined, 'linkAttachment', false, ['']],
  ['unlinked, if the draft lacks it', [], 'unlinkAttachment', false, []],
])('takes a file for %s after a lost answer', async (_, held, name, isSelected, notices) => {
  stored = held;
  const requests = forward();
  tick(name === 'linkAttachment');
  const settled = fileChangesOf('d1').settled();
  // Each round answers whatever requests have come in, and splice makes sure none is answered
  // twice. The loop ends with the settling, so the number of retries isn't fixed here.
  while (!(await Promise.race([settled.then(() => true), new Promise((next) => setTimeout(next))])))
    for (const request of requests.splice(0)) request.answer(failure(504, 'Gateway Timeout'));
  expect(findAttachment('f1')).toMatchObject({ isSelected, isLinking: false });
  // Settling yields true just when nothing had to be told.
  expect([told, await settled]).toEqual([notices, notices.length === 0]);
});

it('links many files a few at a time, and asks only how far the incomplete ones are', async () => {
  const asked: string[] = [];
  vent.on('progress:singleattachment', (guid) => asked.push(guid), listener);
  const states = ['Completed', 'Uploading', 'Completed', 'Completed', 'Completed', 'Completed'] as const;
  const requests = forward(states.map((status, index) => fakeFile({ guid: `f${index}`, status })));
  vent.pub('link:attachments');
  // Four of the six files are requested at once, and answering one lets a fifth start. Just f1,
  // still uploading, is asked for its progress.
  expect([requests.length, asked]).toEqual([4, ['f1']]);
  requests[0]!.answer({});
  await vi.waitFor(() => expect(requests).toHaveLength(5));
});

it('explains the secure files without covering the button that adds them', async () => {
  compose();
  // The padding leaves room above the note, so a tip placed there would not be pushed down merely
  // for lack of space.
  render(html`<div style="padding-top: 200px">${filePanels(sheet, sheet.draft!)}</div>`, document.body);
  await userEvent.hover(document.querySelector('.drop-note .info-icon')!);
  // Waits for a tip that already has a top style, since measuring it before it is placed would
  // prove nothing.
  const tip = await vi.waitUntil(() => document.querySelector<HTMLElement>('[role=tooltip][style*=top]'));
  const { bottom } = document.querySelector('.drop-note')!.getBoundingClientRect();
  expect(tip.getBoundingClientRect().top).toBeGreaterThanOrEqual(bottom);
});
