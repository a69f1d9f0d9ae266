/*
 * Publishes the events by which a host steers the sheet and checks the outcome in the page, the
 * draft's files and the service calls. The controllers turn events into changes of the sheet, and
 * the presenter redraws the holder from it. Linking and tracking are replaced by spies that answer
 * at once, and a test may give them another answer. Everything listens on the shared bus, so each
 * test destroys its parts and its own listeners.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { App, provide } from '#app/App';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { attachmentsInfoSlice, getAttachmentsInfo, setAttachments } from '#model/files/attachmentsInfo';
import { fileChangesOf } from '#model/files/FileChanges';
import { fakeFile, fakePortal } from '#model/testing/fakePortal';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ServiceTracking } from '#service/ServiceTracking';
import { failure } from '#service/transport/answer';
import { onCheckboxChecked } from '#widgets/files/draft/draftFiles';
import { DOZTrackleaf } from './DOZTrackleaf';
import { DraftController } from './draft/DraftController';
import { HostCommands } from './HostCommands';
import { Sheet } from './Sheet';
import { TrackleafController } from './TrackleafController';
import { messageRecord, permissions } from './testing/records';

/**
 * Owns the listener set up before each test, so that `vent.destroy` can remove it by this key.
 */
const ears = {};
const holder = document.createElement('div');
let sheet: Sheet;
let parts: Array<{ destroy(): void }>;
let link: ReturnType<typeof vi.fn>;
let search: ReturnType<typeof vi.fn>;

beforeEach(() => {
  fakePortal({ route: { module: 'm', folder: 'am', action: 'f' }, permissions });
  provide({ Device: {}, View: { userGroupName: () => 'Professional' } } as never);
  provide({ userPermissionsManager: { isGuestUser: false }, singleMode: { enabled: false } } as never);
  addSlices({ attachmentsInfo: attachmentsInfoSlice });
  document.body.append(holder);
  App.Globals.trackleafContainer = holder;
  // Passes published attachments on to the store, from which the tests read the files and their
  // ticks.
  vent.on('render:attachments', setAttachments, ears);
  // An empty object counts as success. The parameters are typed loosely, so a test can swap in a
  // refusal.
  link = vi.fn((_message, _file, callback) => callback({}));
  vi.spyOn(ServiceMessage, 'linkAttachment').mockImplementation(link as never);
  vi.spyOn(ServiceMessage, 'unlinkAttachment').mockImplementation(
    vi.fn((_message, _file, callback) => callback({})) as never,
  );
  search = vi.fn((_request, callback) => callback({ results: [] }));
  vi.spyOn(ServiceTracking, 'searchMessageTracking').mockImplementation(search as never);
  sheet = new Sheet();
  // The parts have to exist before a test publishes anything, since they learn of commands only
  // through the bus.
  parts = [new TrackleafController(sheet), new DraftController(sheet), new HostCommands(sheet)];
  parts.push(new DOZTrackleaf(holder, sheet));
});

afterEach(() => {
  for (const part of parts) part.destroy();
  vent.destroy(ears);
  vi.restoreAllMocks();
  holder.remove();
});

const showMessage = () => vent.pub('set:trackleaf:message:view:options', messageRecord());

/**
 * Opens the draft 'd1' of a forward and gives it two files without ticks: 'f1', an ordinary one,
 * and 'f2', a document to sign.
 */
function forward(): void {
  const record = { action: 'forward', guid: 'd1', data: messageRecord(), securityOptions: false } as const;
  vent.pub('set:trackleaf:message:compose:options', record);
  const files = [fakeFile({ guid: 'f1' }), fakeFile({ guid: 'f2', type: 'ESignature' })];
  vent.pub(
    'view:trackleaf:module:list:attachments',
    files.map((file) => ({ ...file, isSelected: false })),
    'compose',
  );
}

/**
 * A file without a tick contributes an empty list, which `flatMap` drops, so only the guids of
 * ticked files remain.
 */
const ticked = () => getAttachmentsInfo().current.flatMap(({ guid, isSelected }) => (isSelected ? guid : []));

// The guid is sent as 'F1' but belongs to the file 'f1', so letter case must not matter. The
// command for the documents names no file and has to pick the one of type 'ESignature'.
it.each([
  ['one file', () => vent.pub('lock:attachment', 'F1'), 'f1'],
  ['the documents', () => vent.pub('lock:attachments'), 'f2'],
])('links %s for good, unless the service refuses', async (_, lock, guid) => {
  // Looks the file up anew each time, as the store may have replaced the record since.
  const find = () => getAttachmentsInfo().current.find((file) => file.guid === guid)!;
  forward();
  lock();
  // The link is a pending change of the draft, and the tick is final only when that has settled.
  await fileChangesOf('d1').settled();
  // Clicking the checkbox of a locked file must neither remove the tick nor cause a second service
  // call.
  onCheckboxChecked(find());
  expect([ticked(), link.mock.calls.map(([message, file]) => [message, file])]).toEqual([[guid], [['d1', guid]]]);

  // After a refusal the file must be left without tick and without lock, so that the user can
  // still choose it.
  link.mockImplementation((_message, _file, callback) => callback(failure('1', 'No')));
  forward();
  lock();
  await fileChangesOf('d1').settled();
  expect([ticked(), find().isTickLocked]).toEqual([[], false]);
});

it('ticks and links the files of a forward, and unticks them for a reply', async () => {
  forward();
  vent.pub('compose:action:event', 'forward');
  expect(ticked()).toEqual(['f1', 'f2']);
  // The ticks show at once, while the service calls may follow later.
  await vi.waitFor(() => expect(link).toHaveBeenCalledTimes(2));
  vent.pub('compose:action:event', 'reply');
  expect(ticked()).toEqual([]);
});

it.each(['outlook', 'google'] as const)('lets a draft inside %s be switched to unencrypted mail', (mailbox) => {
  vent.pub('create:trackleaf:compose');
  // Queries again on each call, because the event redraws the pane.
  const isOff = () => holder.querySelector('.DOZ-md-methodselect .disabled') !== null;
  expect(isOff()).toBe(true);
  vent.pub(`view:trackleaf:module:set:compose:${mailbox}`);
  expect([isOff(), sheet.draft?.mailbox]).toEqual([false, mailbox]);
});

it('warns in the open message only', () => {
  showMessage();
  vent.pub('warning:trackleaf', '<b>Old</b> client');
  // The tags show up as text, which proves that the warning is not inserted as markup.
  expect(holder.querySelector('.banner')?.textContent).toBe('<b>Old</b> client');
  vent.pub('warning:trackleaf', '');
  expect(holder.querySelector('.banner')).toBeNull();
  vent.pub('create:trackleaf:compose');
  // A draft is open now instead of a message, so this warning must not be drawn.
  vent.pub('warning:trackleaf', 'Late');
  expect(holder.querySelector('.banner')).toBeNull();
});

it('hides the item and shows it again, until another one arrives', () => {
  showMessage();
  const toggle = (isEmpty?: boolean) => {
    // Leaves the argument out instead of passing undefined, since a bare event flips the state
    // while a value sets it.
    vent.pub('view:trackleaf:module:toggle:empty:message', ...(isEmpty === undefined ? [] : [isEmpty]));
    return holder.textContent.includes('Clocks');
  };
  // Bare events hide, show and hide again. Then false shows the item, a second false leaves it
  // shown, and the last bare event hides it.
  expect([toggle(), toggle(), toggle(), toggle(false), toggle(false), toggle()]).toEqual([
    false,
    true,
    false,
    true,
    true,
    false,
  ]);
  // The sheet is still hidden here, so this also proves that a new item ends the hiding.
  vent.pub('create:trackleaf:compose');
  expect(holder.querySelector('.composeslip')).not.toBeNull();
});

it('loads the tracking of the open message again', async () => {
  // With no message open there is nothing to reload, so no search may start.
  vent.pub('view:trackleaf:module:auto:refresh');
  expect(search).not.toHaveBeenCalled();
  showMessage();
  // Waits until the first load is drawn, so that the refresh does not run into it. The two
  // expected calls are that load and the refresh.
  await expect.poll(() => holder.textContent).toContain('3 Participants');
  vent.pub('view:trackleaf:module:auto:refresh');
  await expect.poll(() => search).toHaveBeenCalledTimes(2);
});

it.each(['view:trackleaf:module:refresh:scroll', 'trackleaf:shown'] as const)('scrolls to the top on %s', (event) => {
  showMessage();
  // The low height makes the content overflow, without which the holder could not scroll.
  Object.assign(holder.style, { height: '50px', overflow: 'auto' });
  holder.scrollTop = 40;
  // Browsers limit the position to what can be scrolled, so this makes sure that there is
  // something to reset.
  expect(holder.scrollTop).toBe(40);
  vent.pub(event);
  expect(holder.scrollTop).toBe(0);
});

it('unchecks the rows of the list when the sheet is shown or hidden', () => {
  // The list collects the values and also serves as the owner of the listener, which therefore
  // needs its own cleanup.
  const checked: boolean[] = [];
  vent.on('check:all:selected', (isChecked) => checked.push(isChecked), checked);
  onTestFinished(() => vent.destroy(checked));
  vent.pub('trackleaf:shown');
  vent.pub('trackleaf:hidden');
  expect(checked).toEqual([false, false]);
});
