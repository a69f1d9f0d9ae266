import { render } from 'lit-html';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { type AppEvents, vent } from '#base/bus';
import {
  findAttachment,
  getAttachmentsInfo,
  removeAttachment,
  setAttachmentRemoving,
  setAttachments,
} from '#model/files/attachmentsInfo';
import { Upload } from '#model/files/Upload';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { failure } from '#service/transport/answer';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { downloadAttachmentFromList } from './AttachmentHelpers';
import { attachmentManager as manager } from './attachmentManager';
import { fileNotices } from './fileNotices';
import { openFile } from './openFile';
import {
  confidential,
  type FileChanges,
  fyeo,
  longAgo,
  record,
  routes,
  tile,
  toSign,
  useWorld,
  viewed,
  type World,
} from './testing/fileWorld';

const context = {};
const popup = document.createElement('div');
let alerts: AlertOptions[];
/** The addresses opened, each after the name of its window, or after "link". */
let opened: string[];
let passwordPrompts: number;

type Operation = Exclude<keyof typeof ServiceAttachment, 'bind' | 'unbind'>;
type Send = (request: unknown, callback: (answer: object) => void) => void;

/** Answers an operation with these responses in turn, and with the last from then on. Returns its requests. */
function respond(operation: Operation, ...responses: object[]): unknown[] {
  const requests: unknown[] = [];
  const operations = ServiceAttachment as unknown as Record<Operation, Send>;
  vi.spyOn(operations, operation).mockImplementation((request, callback) => {
    requests.push(request);
    callback(responses[requests.length - 1] ?? responses.at(-1)!);
  });
  return requests;
}

function listen(event: Parameters<typeof vent.on>[0]) {
  const handler = vi.fn();
  vent.on(event, handler, context);
  return handler;
}

/** Opens an empty popup in place of the last one. */
function openPopup(): HTMLDialogElement {
  popup.querySelector<HTMLDialogElement>('dialog[open]')?.close();
  const dialog = popup.appendChild(document.createElement('dialog'));
  dialog.role = 'alertdialog';
  dialog.showModal();
  return dialog;
}

/** Shows questions as popups, and leaves the answer to the test. */
function answerPopups(onShown: (question: AppEvents['confirm:event'][0], dialog: HTMLDialogElement) => void): void {
  vent.destroy(context);
  vent.on(
    'confirm:event',
    (question) => {
      const dialog = openPopup();
      render(question.message, dialog);
      onShown(question, dialog);
    },
    context,
  );
}

const show = (...files: FileChanges[]) =>
  setAttachments({
    messageGuid: 'message',
    model: { attachments: files.map(record), messageStatus: 'Active' },
    readonly: true,
  });

const token = { downloadToken: 'token' };

beforeEach(() => {
  useWorld();
  [alerts, opened, passwordPrompts] = [[], [], 0];
  App.setPref({ penCode: 'acme', webUrl: 'https://acme.example/web/' });
  document.body.append(popup);
  App.checkSessionExpiredAPI = ((_: unknown, retry?: () => void) => retry?.()) as never;
  vent.on('alert:event', (alert) => alerts.push(alert), context);
  vent.on(
    'confirm:event',
    ({ message, callback }) => {
      render(message, popup);
      const field = popup.querySelector('input');
      if (field) field.value = `typed ${++passwordPrompts}`;
      callback?.(true);
    },
    context,
  );
  vi.spyOn(window, 'open').mockImplementation((address, name) => {
    opened.push(`${name} ${address}`);
    return null;
  });
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    opened.push(`link ${this.href}`);
  });
  vi.spyOn(ServiceAttachment, 'getAttachmentUrlByToken').mockReturnValue('https://acme.example/file');
});

afterEach(() => {
  vent.destroy(context);
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.useRealTimers();
  for (const dialog of popup.querySelectorAll('dialog')) {
    dialog.close();
    dialog.remove();
  }
  popup.remove();
  MessagingAPI.buildVersion = '7.20';
});

describe('a download', () => {
  it.each<[World, string]>([
    [{}, 'link'],
    [{ mode: 'mobile' }, '_system'],
    [{ mode: 'o365' }, '_blank'],
    [{ mode: 'chrome' }, 'link'],
    [{ mode: 'chrome', isSheetOnly: true }, '_blank'],
  ])('is opened as the host %j requires', (world, way) => {
    useWorld(world);
    respond('createAttachmentDownloadToken', token);
    manager.onDownloadAttachment(tile());
    expect(opened).toEqual([`${way} https://acme.example/file`]);
  });

  it.each<[string, string, FileChanges, object, string | undefined]>([
    ['the phone app', '5.30.9', {}, { cordova: {} }, '_system'],
    ['a very old server', '5.10.1', viewed, {}, '_blank'],
    ['Safari', '5.30.9', {}, { navigator: { userAgent: 'Safari' } }, 'link'],
    ['a file', '5.30.9', {}, {}, '_blank'],
    ['a document', '5.30.9', viewed, {}, undefined],
  ])('takes the legacy page for %s', (_, build, file, globals, way) => {
    MessagingAPI.buildVersion = build;
    for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value);
    const fetchBytes = vi.spyOn(ServiceAttachment, 'downloadAttachment').mockReturnValue(undefined as never);
    manager.onDownloadAttachment(tile(file));
    const page = `${way} https://acme.example/services/downloads/attachments.aspx?t=`;
    expect(opened).toEqual(way ? [expect.stringContaining(page)] : []);
    expect(fetchBytes).toHaveBeenCalledTimes(way ? 0 : 1);
  });

  it('asks for a password that turns out to be needed, and keeps it for that file alone', () => {
    show(confidential, { ...confidential, guid: 'b' });
    const requests = respond('createAttachmentDownloadToken', failure('38', ''), failure('811', ''), token);
    for (const guid of ['a-1', 'a-1', 'b']) manager.downloadFromTile(findAttachment(guid)!);
    expect(requests).toMatchObject(['', 'typed 1', 'typed 1', 'typed 1', ''].map((password) => ({ password })));
    expect(alerts).toEqual([]);
  });

  it('forgets a wrong password', () => {
    show(fyeo);
    respond('createAttachmentDownloadToken', failure('803', ''));
    downloadAttachmentFromList(record(fyeo));
    expect(alerts).toEqual([fileNotices.wrongPin()]);
    expect(findAttachment('a-1')?.options.fyeoPassword).toBe('');
  });

  it('does not call the password wrong when the file was recalled while it was typed', () => {
    show(fyeo);
    const requests = respond('createAttachmentDownloadToken', failure('907', ''));
    let enter: (() => void) | undefined;
    answerPopups(({ callback }, dialog) => {
      dialog.querySelector('input')!.value = '2468';
      enter = () => callback?.(true);
    });
    const alert = listen('alert:event');
    downloadAttachmentFromList(record(fyeo));
    show();
    enter?.();
    expect(alert.mock.calls).toEqual([[fileNotices.fileGone()]]);
    expect(requests).toEqual([]);
  });

  it('from another origin stays on the page when the file is gone', async () => {
    vi.mocked(HTMLAnchorElement.prototype.click).mockRestore();
    vi.mocked(ServiceAttachment.getAttachmentUrlByToken).mockReturnValue('http://localhost:1/gone');
    respond('createAttachmentDownloadToken', token);
    manager.onDownloadAttachment(tile());
    await expect.poll(() => alerts).toEqual([fileNotices.fileGone()]);
  });

  it('leaves the files of a mailbox to its view', () => {
    const google = listen('view:google:click:attachment');
    manager.downloadFromTile(tile({ type: 'basic', source: 'gmail' }));
    expect(google).toHaveBeenCalledWith('a-1', expect.anything());
  });
});

it('leads from the download of a listed document to the page on which it is signed', () => {
  useWorld({ route: { module: 'd', folder: 'a' } });
  answerPopups(({ callback }) => callback?.(false));
  const setRoute = listen('app:set:route');
  downloadAttachmentFromList(record(toSign));
  expect(setRoute.mock.calls[0]![0]).toEqual({ action: 'v', guid: 'a1' });
});

describe('download all', () => {
  it('is refused by the first protected file', () => {
    manager.onDownloadAllAttachments([tile(), tile(confidential), tile(fyeo)]);
    expect(alerts).toEqual([fileNotices.confidentialInZip()]);
  });

  it('gives up after 11 status requests and hides the loader', async () => {
    vi.useFakeTimers();
    const hideLoader = listen('hide:main:page:loader');
    respond('createAttachmentsDownloadZip', { zipFileGuid: 'zip' });
    const polls = respond('getAttachmentsDownloadZipStatus', { percentComplete: 99 });
    manager.onDownloadAllAttachments([tile()]);
    await vi.advanceTimersByTimeAsync(19_999);
    expect(hideLoader).not.toHaveBeenCalled();
    await vi.runAllTimersAsync();
    expect(polls).toHaveLength(11);
    expect(hideLoader).toHaveBeenCalledOnce();
    expect(alerts).toEqual([fileNotices.zipNotReady()]);
  });

  it('renews a session that has expired while the offer was open', async () => {
    MessagingAPI.setSessionToken('old');
    App.checkSessionExpiredAPI = ((_: unknown, retry: () => void) => {
      MessagingAPI.setSessionToken('new');
      retry();
    }) as never;
    respond('createAttachmentsDownloadZip', { zipFileGuid: 'zip' });
    respond('getAttachmentsDownloadZipStatus', { percentComplete: 100 }, failure('811', 'No'), {
      percentComplete: 100,
    });
    manager.onDownloadAllAttachments([tile()]);
    await vi.waitFor(() => expect(opened).toEqual([expect.stringMatching(/\/zip\/zip\?.*session-token=new$/)]));
  });
});

describe('a preview', () => {
  it('is requested by guid with the password, and marks the tile', () => {
    show(toSign);
    const view = listen('view:attachment');
    manager.onPreviewAttachmentCall('A1', '2468');
    expect(view).toHaveBeenCalledWith(expect.objectContaining({ guid: 'a-1', esign: true, fyeoPassword: '2468' }));
    expect(getAttachmentsInfo().previewingGuid).toBe('a-1');
  });

  it('opens in a window of its own in the add-in, with the session', () => {
    useWorld({ portal: { isFileViewInAppDisabled: true } });
    manager.onTileContentClick(tile(viewed));
    openFile(record() as AttachmentRecord);
    expect(opened).toEqual(
      ['d', 'f'].map((module) => `_blank ${location.origin}/acme?sm=1&t=new&shared=once#${module}/a/v/a1`),
    );
  });

  it('is handed to the extension', () => {
    useWorld({ mode: 'chrome', isSheetOnly: true });
    const sendMessage = vi.fn();
    vi.stubGlobal('browser', { runtime: { id: 'extension', sendMessage } });
    manager.onPreviewAttachmentEx(tile());
    const attachment = { msgGuid: 'message', Pencode: 'acme', guid: 'a1', type: 'normal' };
    expect(sendMessage).toHaveBeenCalledWith({ command: 'viewFiles', attachment });
  });

  it.each([
    [false, 'view:attachment'],
    [true, 'view:attachment:unpreviewable'],
  ] as const)('opens with the sheet (phone: %s)', (isMobile, event) => {
    useWorld({ platform: { isMobile } });
    const [view, sheet] = [listen(event), listen('set:trackleaf:file:view:options')];
    manager.openWithSheet(tile(fyeo));
    expect(view).toHaveBeenCalledOnce();
    expect(sheet).toHaveBeenCalledWith(expect.objectContaining({ guid: 'a-1', fyeoPassword: 'typed 1' }));
    expect(passwordPrompts).toBe(1);
  });

  it.each([
    ['for 5 seconds', 5000],
    ['no longer once the clock is put back', -7_200_000],
  ])('of an upload waits %s, carries the server guid, and survives an expired session', (_, change) => {
    vi.useFakeTimers();
    const upload = { attachmentGuid: 'stored', completed: true, completedTime: new Date() };
    vi.spyOn(Upload, 'recordOf').mockReturnValue(upload as never);
    respond('getAttachmentDetails', failure('811', ''), record(viewed));
    const view = listen('view:attachment');
    show({});
    manager.prePreviewAttachment(tile({ dataFileGuid: 'a-1' }));
    expect(alerts).toEqual([fileNotices.uploading()]);
    vi.setSystemTime(Date.now() + change);
    manager.prePreviewAttachment(tile({ dataFileGuid: 'a-1' }));
    expect(view).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ guid: 'stored', downloadBase: true }));
  });

  it.each<[string, () => void, object]>([
    ['left the draft', () => (App.Globals.route = { ...routes.inbox, guid: 'other' }), record()],
    ['deleted the file', () => removeAttachment('a-1'), failure('907', 'No such file.')],
    ['pressed Delete', () => setAttachmentRemoving('a-1', true), failure('907', 'No such file.')],
  ])('of an upload neither opens nor alerts once the user has %s', (_, act, answer) => {
    const view = listen('view:attachment');
    vi.spyOn(ServiceAttachment, 'getAttachmentDetails').mockImplementation((_, callback) => {
      act();
      callback?.(answer as AttachmentRecord, {});
      return undefined;
    });
    show({});
    manager.prePreviewAttachment(tile());
    expect([view.mock.calls, alerts]).toEqual([[], []]);
  });

  it('under a row gives way to a download for a large PDF on a phone', () => {
    useWorld({ platform: { isMobile: true, isIOS: true } });
    const requests = respond('createAttachmentDownloadToken', token);
    openFile(record({ fileSize: 10e6 }) as AttachmentRecord);
    expect(requests).toHaveLength(1);
  });
});

describe("a draft's document", () => {
  it('is designed from under its row, for the recipients of that row', () => {
    useWorld({ route: { ...routes.drafts, action: null } });
    const design = listen('init:compose:esignature:design:from:message:list');
    openFile(record(viewed) as AttachmentRecord, []);
    expect(alerts).toEqual([fileNotices.designWithoutRecipients()]);
    openFile(record(viewed) as AttachmentRecord, ['wanda@acme.example']);
    expect(design).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ guid: 'a-1' }), ['wanda@acme.example']);
  });

  const webKit = 'AppleWebKit/605.1.15 (KHTML, like Gecko)';
  it.each<[string, boolean, boolean, string, number, number]>([
    ['once the draft is saved', true, true, 'Chrome/156.0 Safari/537.36', 0, 1],
    ['after a question if the browser no longer allows a window', true, false, '', 1, 1],
    ['after a question if the browser allows none after a request', true, true, webKit, 1, 1],
    ['unless the save fails', false, true, '', 0, 0],
  ])(
    'is designed in a window of its own in the add-in, %s',
    async (_, isSaved, isActive, agent, questions, windows) => {
      vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent);
      useWorld({ route: routes.compose, mode: 'o365' });
      Upload.msgGuid = 'draft';
      vi.spyOn(navigator.userActivation, 'isActive', 'get').mockReturnValue(isActive);
      const [save, question] = [listen('view:compose:save:message'), listen('confirm:event')];
      const loaded = listen('hide:main:page:loader');
      vent.on('view:compose:module:get:to:recipients', (answer) => answer(['wanda@acme.example']), context);
      manager.designAttachment(tile(viewed));
      expect(opened).toEqual([]);
      save.mock.lastCall?.[0]?.(isSaved);
      await vi.waitFor(() => expect(loaded).toHaveBeenCalledOnce());
      expect(question).toHaveBeenCalledTimes(questions);
      const address = expect.stringMatching(/acme\?sm=1.*#m\/d\/c\/draft\/ed\/a-1$/);
      expect(opened).toEqual(Array(windows).fill(address));
    },
  );

  it('names an unsupported type as text', () => {
    manager.designAttachmentUnsupported({ originalFileExtension: '<b>' });
    expect(alerts[0]?.text).toContain('for <B> files');
  });

  const [held, chosen] = ['2090-01-01T17:00:00Z', '2091-01-01T17:00:00Z'];
  it.each<[string, [boolean, string] | undefined, object, string | undefined, number]>([
    ['set', [true, chosen], {}, chosen, 1],
    ['removed', [false, ''], {}, undefined, 1],
    ['in the past', [true, longAgo], {}, held, 0],
    ['refused', [true, chosen], failure('800', 'No'), held, 0],
    ['closed', undefined, {}, held, 0],
  ])('reports the deadline that holds when the new one is %s', async (_, choice, response, expected, changes) => {
    respond('updateEsignatureDeadline', response);
    const [onDone, changed] = [vi.fn(), listen('attachment:set:deadline')];
    vent.on(
      'view:compose:show:datetime:picker',
      (_, answer, close) => (choice ? answer(...choice) : close?.()),
      context,
    );
    manager.showDeadlineDatepicker({ guid: 'a-1', eSignatureDeadline: held, onDone });
    alerts[0]?.escapecallback?.();
    await vi.waitFor(() => expect(onDone).toHaveBeenCalledExactlyOnceWith(expected));
    expect(changed).toHaveBeenCalledTimes(changes);
  });
});
