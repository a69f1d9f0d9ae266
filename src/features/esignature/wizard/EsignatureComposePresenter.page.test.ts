/*
 * Drives the wizard through its buttons and fields against a service that is faked in module
 * variables. Saves write `saved`, signer requests read and replace `signers`, and getMessage
 * builds the stored draft from `saved`, `files` and `date`. Each test starts at the signatories'
 * step with one uploaded document. A test that sets `held` to an array can act in the middle of a
 * save, until answerSaves lets the answers through. To play another window, a test changes the
 * variables directly.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { App, provide } from '#app/App';
import type { Device } from '#app/platform/Device';
import { keptTexts } from '#app/preferences/preferences';
import { addSlices, logoutSuccess, store } from '#app/store';
import { recordEvents } from '#app/testing/recordEvents';
import { vent } from '#base/bus';
import { addAttachments, attachmentsInfoSlice, setAttachments } from '#model/files/attachmentsInfo';
import { fakeFile, fakePortal, PETRA } from '#model/testing/fakePortal';
import { fakeUpload, forgetUploads } from '#model/testing/fakeUpload';
import type { DraftSignature, SignaturePlaceholder } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { DraftMessage } from '#service/messages/oneMessage';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { lastSaves } from '#service/session/keptWork';
import { labelOf } from '#service/session/pageOwner';
import { type Answer, failure } from '#service/transport/answer';
import { DocumentSigners } from './DocumentSigners';
import { EsignatureComposePresenter } from './EsignatureComposePresenter';

/**
 * vi.mock is carried out before the imports, so the mock that its factory refers to is created
 * just as early.
 */
const removed = vi.hoisted(() => vi.fn());
vi.mock('#service/messages/requestRemoval', () => ({
  // Without a return value from the mock, the answer is `{}`, which has no responseStatus and so
  // counts as a success.
  requestRemoval: async (guids: string[]) => removed(...guids) || {},
  leaveTrash: async () => ({}),
  isBeingRemoved: () => false,
  findTrashed: async () => new Map(),
}));

const [anna, bert, carl] = ['anna@far.example', 'bert@far.example', 'carl@far.example'];
const box: SignaturePlaceholder = { type: 'Signature', page: 1, xPosition: 0, yPosition: 0 };
const listener = {};
let wizard: EsignatureComposePresenter;
/** What the service holds. */
let saved: DraftMessage;
let signers: DraftSignature[];
let files: ReturnType<typeof fakeFile>[];
/** When. */
let date: string;
/** Set while the answers to saves are held back. */
let held: Array<(answer: Answer<object>) => void> | undefined;

/**
 * A timer fires after the promise reactions that are queued by then. As the fakes answer without
 * delay, a chain of requests has run to its end, or to a held answer, when this resolves.
 */
const pendingWork = () => new Promise((done) => setTimeout(done));

beforeEach(async () => {
  fakePortal({
    route: { module: 'd', folder: 'a', action: 'c' },
    permissions: { isESignatureSigningOrderEnabled: true },
  });
  provide({ Device: {} as Device, isBetweenSessions: false });
  addSlices({ attachmentsInfo: attachmentsInfoSlice });
  store.dispatch(logoutSuccess());
  [saved, signers, held, date] = [{}, [], undefined, '2026-01-01'];
  removed.mockReset();
  vi.spyOn(ServiceMessage, 'preCreateMessage').mockImplementation(
    (_, done) => void done?.({ messageGuid: 'dd-01' }, {}),
  );
  vent.on('render:attachments', setAttachments, listener);
  // The draft is stored before the answer, even while the answer is held back. A test can
  // therefore look at a save that is still under way, and a save answered with a failure has
  // changed `saved` nonetheless.
  vi.spyOn(ServiceMessage, 'saveMessage').mockImplementation(((draft: DraftMessage, done: (_: object) => void) => {
    saved = draft;
    if (held) held.push(done);
    else done({});
  }) as never);
  // A save takes plain addresses and `options`, while a stored message has recipient records and
  // `messageOptions`, hence the conversion. `date` does not move with the wizard's own saves.
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(((_: object, done: (_: object) => void) =>
    done({
      ...saved,
      ...Object.fromEntries(
        Object.entries(saved.recipients ?? {}).map(([field, emails]) => [field, emails.map((email) => ({ email }))]),
      ),
      messageOptions: saved.options,
      guid: 'dd-01',
      status: 'Draft',
      date,
      attachments: files,
    })) as never);
  vi.spyOn(ServiceMessage, 'sendMessage').mockImplementation(((...request: unknown[]) =>
    (request.at(-1) as (_: object) => void)({})) as never);
  vi.spyOn(ServiceAttachment, 'getDraftESignatures').mockImplementation(((_: object, done: (_: object) => void) =>
    done({ signatures: signers })) as never);
  // The event is how DocumentSigners learns of signers that it did not store itself, so a test
  // that calls this fake directly plays the design view.
  vi.spyOn(ServiceAttachment, 'setDraftESignatures').mockImplementation(((
    draft: { attachmentGuid: string; signatures: DraftSignature[] },
    done: (_: object) => void,
  ) => {
    signers = draft.signatures;
    done({});
    vent.pub('api:set:draft:esignatures:complete', {}, draft);
  }) as never);

  wizard = new EsignatureComposePresenter(document.body.appendChild(document.createElement('div')));
  await pendingWork();
  files = [fakeFile({ guid: 'aa-01', fileName: 'Lease.pdf', type: 'ESignature' })];
  // The guid is that of the entry in `files`, so the wizard's list and the stored draft agree
  // until a test changes `files`.
  addAttachments([
    fakeUpload({
      dataFileGuid: 'key',
      attachmentGuid: 'aa-01',
      fileName: 'Lease.pdf',
      completed: true,
      signable: true,
    }),
  ]);
  await press('Next');
});

afterEach(() => {
  wizard.destroy();
  wizard.root.remove();
  vent.destroy(listener);
  forgetUploads();
  vi.restoreAllMocks();
});

/**
 * Finds a button by its text or its label, as the × buttons are named by their label. It does not
 * wait for answers in `held`, so a second button can be pressed during a save.
 */
async function press(name: string): Promise<void> {
  const isNamed = (button: Element) => [button.textContent?.trim(), button.getAttribute('aria-label')].includes(name);
  const button = [...wizard.root.querySelectorAll('button')].find(isNamed);
  expect(button, name).toBeDefined();
  button!.click();
  await pendingWork();
}

/**
 * The draft takes the address from the `input` event. Setting the value alone would not reach it.
 */
function type(index: number, address: string): void {
  const input = wizard.root.querySelectorAll<HTMLInputElement>('.address-field input')[index]!;
  input.value = address;
  input.dispatchEvent(new Event('input'));
}

/** Answers the saves, and all that follow. */
async function answerSaves(answer: Answer<object> = {}): Promise<void> {
  const waiting = held ?? [];
  // Cleared before the answers are given, because an answer can set off another save. That one is
  // answered at once with a success; `answer` goes only to those that were waiting.
  held = undefined;
  for (const done of waiting) done(answer);
  await pendingWork();
}

const step = () => wizard.root.querySelector('.step')!.classList[1];
const send = 'Yes, send Document(s) for Approval';

async function toConfirmation(...signatories: string[]): Promise<void> {
  for (const [index, address] of signatories.entries()) type(index, address);
  await press('Next');
  await press('Next');
  expect(step()).toBe('confirm');
}

it('goes back after the save of a step, if the user has pressed Back meanwhile', async () => {
  type(0, anna);
  held = [];
  await press('Next');
  await press('Back');
  await answerSaves();
  // Had the held Next still moved the wizard forward, Back would have ended at the signatories'
  // step instead.
  expect(step()).toBe('initial');
});

it.each([
  ['of a step', ['Next', 'Back', 'Cancel']],
  ['for the design view', ['Cancel']],
])('cancels after the save %s, which the deletion could overtake', async (_, buttons) => {
  type(0, anna);
  held = [];
  // Cancel alone would find no save under way, so the event starts one. In the other case Next
  // does, and Cancel then follows Back as the last wish.
  if (buttons.length === 1) vent.pub('view:compose:save:message');
  await pendingWork();
  for (const button of buttons) await press(button);
  expect(removed).not.toHaveBeenCalled();
  await answerSaves();
  expect([removed.mock.calls, step()]).toEqual([[['dd-01']], 'initial']);
});

it('stores the order and the signatory that were entered during the save of their step', async () => {
  type(0, anna);
  held = [];
  await press('Next');
  wizard.root.querySelector<HTMLInputElement>('.order-check input')!.click();
  // The held save contains only anna. After its answer the draft still differs from what was
  // saved, so store() runs again, and the signers get their index plus one as order: anna 1, bert
  // 2.
  type(1, bert);
  await answerSaves();
  expect(step()).toBe('cc');
  await press('Next');
  expect(wizard.root.querySelector('.signatories')!.textContent).toContain(bert);
  expect(wizard.root.querySelector('.in-order')).not.toBeNull();
  await press(send);
  expect(step()).toBe('complete');
  expect(saved.recipients?.to).toEqual([anna, bert]);
  expect(signers).toMatchObject([
    { emailAddress: anna, order: 1 },
    { emailAddress: bert, order: 2 },
  ]);
});

it('removes every signatory whose × is pressed while another one is being removed', async () => {
  await toConfirmation(anna, bert, carl);
  held = [];
  await press(`Remove ${anna}`);
  await press(`Remove ${bert}`);
  await answerSaves();
  expect(saved.recipients?.to).toEqual([carl]);
  // toMatchObject also compares the length of arrays, so a signer left over would fail here.
  expect(signers).toMatchObject([{ emailAddress: carl }]);
});

it('leaves nobody among the signers who is removed while they are being stored', async () => {
  await toConfirmation(anna, bert, carl);
  let finish = () => {};
  // Holds back one signer request instead of a save. It carries bert and carl, and becomes the
  // stored list only in `finish`; the next request falls through to the fake from beforeEach and
  // has to leave carl alone.
  vi.spyOn(ServiceAttachment, 'setDraftESignatures').mockImplementationOnce((draft, done) => {
    finish = () => {
      signers = draft.signatures ?? [];
      done?.({}, {});
    };
  });
  await press(`Remove ${anna}`);
  await press(`Remove ${bert}`);
  finish();
  await pendingWork();
  expect(signers).toMatchObject([{ emailAddress: carl }]);
});

it('keeps the boxes of a signer whose address is typed in capitals', async () => {
  // Storing replaces the whole list, so the box survives only if the signer read from the service
  // is recognised despite the capitals.
  signers = [{ emailAddress: anna, order: 1, placeholders: [box] }];
  await toConfirmation(anna.toUpperCase());
  expect(signers).toMatchObject([{ placeholders: [box] }]);
});

it('takes a removed signatory off a design, also where the portal permits no order', async () => {
  // DocumentSigners reads the permission once, when it is constructed, so this has to come first.
  Object.assign(App.portalPermissionsManager, { isESignatureSigningOrderEnabled: false });
  let signatories = [anna, bert];
  const stored = new DocumentSigners(
    () => ({ signatories, signOrder: false }),
    () => {},
  );
  onTestFinished(() => stored.destroy());
  const signatures = signatories.map((emailAddress) => ({ emailAddress, placeholders: [box] }));
  // The event makes the document one whose signers are kept up, recorded for anna and bert. With
  // bert alone the change is then 'people', not 'order', and his box is carried over.
  ServiceAttachment.setDraftESignatures({ attachmentGuid: 'aa-01', signatures }, () => {});
  signatories = [bert];
  await stored.store();
  expect(signers).toMatchObject([{ emailAddress: bert, placeholders: [box] }]);
});

it('keeps the order of a design when a signatory is added below', async () => {
  let signatories = [anna, bert];
  const stored = new DocumentSigners(
    () => ({ signatories, signOrder: true }),
    () => {},
  );
  onTestFinished(() => stored.destroy());
  const turned = [
    { emailAddress: anna, order: 2 },
    { emailAddress: bert, order: 1 },
  ];
  ServiceAttachment.setDraftESignatures({ attachmentGuid: 'aa-01', signatures: turned }, () => {});
  // The first two signatories are unchanged, so the change counts as 'people' and the stored
  // levels stay: anna 2, bert 1. carl is unknown to the service and gets his index plus one, 3.
  signatories = [anna, bert, carl];
  await stored.store();
  expect(signers).toMatchObject([...turned, { emailAddress: carl, order: 3 }]);
});

it('saves what was typed when the session ends, and keeps it if that fails', async () => {
  type(0, anna);
  type(1, bert);
  App.setPref({ lastUser: labelOf(PETRA) });
  // saveLast keeps the work before it saves, and releases it only when the save brings no failure.
  // Holding the answer lets the test choose the failure.
  held = [];
  const saving = lastSaves();
  await pendingWork();
  expect(saved).toMatchObject({ messageGuid: 'dd-01', recipients: { to: [anna, bert] } });
  await answerSaves(failure(0, 'error'));
  await saving;
  const [kept] = keptTexts();
  expect(kept?.name).toBe('dd-01');
  // the next session merges it with what is stored then
  expect(JSON.parse(kept!.text).work).toMatchObject({ loaded: { recipients: { to: [] } } });

  // Nothing is held any more, so this save succeeds and the kept text is released.
  await lastSaves();
  expect(keptTexts()).toEqual([]);
});

it('sends nothing until the user has seen the files that the draft really holds', async () => {
  await toConfirmation(anna);
  // Only the service knows of the annex. The first press finds the difference and renders the
  // stored files into the wizard's list, so the second press finds none and sends.
  files = [...files, fakeFile({ guid: 'aa-02', fileName: 'Annex.pdf' })];
  const take = recordEvents('alert:event');
  await press(send);
  expect(take()).toMatchObject([['alert:event', { title: 'Please check the files' }]]);
  expect(ServiceMessage.sendMessage).not.toHaveBeenCalled();
  expect(wizard.root.querySelector('.file-list')!.textContent).toContain('Annex.pdf');
  await press(send);
  expect(step()).toBe('complete');
});

it('keeps what another window has saved in the draft, and sends only what the user has seen', async () => {
  await toConfirmation(anna, bert);
  const savedElsewhere = {
    ...saved,
    subject: 'The lease',
    body: '<p>Please hurry.</p>',
    options: { allowReply: false },
    recipients: { to: [bert, carl], cc: [], bcc: [anna] },
  };
  // The later date is what gives the draft away as changed elsewhere.
  [saved, date] = [savedElsewhere, '2026-01-02'];
  const take = recordEvents('alert:event');
  await press(send);
  expect(take()).toMatchObject([['alert:event', { title: 'Please check the message' }]]);
  expect(ServiceMessage.sendMessage).not.toHaveBeenCalled();
  // The pattern is anchored at both ends: bert, then carl, and no third address, since anna was
  // moved to `bcc`.
  expect(wizard.root.querySelector('.signatories ul')!.textContent).toMatch(/^\W*bert\S+\W*carl\S+\W*$/);
  await press(send);
  expect(step()).toBe('complete');
  expect(saved).toMatchObject(savedElsewhere);
});

it('leaves with what was typed during the save before leaving', async () => {
  type(0, anna);
  held = [];
  const go = vi.fn();
  // Answers the question before leaving with the wish to save. Leaving then waits for the held
  // save and for the second one, which bert makes necessary.
  vent.on('confirm:event', ({ callback }) => callback?.(true), listener);
  vent.pub('view:compose:draft:popup:check', {}, undefined, go);
  await pendingWork();
  type(1, bert);
  await answerSaves();
  expect(go).toHaveBeenCalledOnce();
  expect(saved.recipients?.to).toEqual([anna, bert]);
  // Creating the draft sets this to false, and the end of the run sets it back.
  expect(App.composePopupCheck).toBe(true);
});
