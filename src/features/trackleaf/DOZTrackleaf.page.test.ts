/*
 * Draws the pane in a real page and checks what happens when data arrives after the first drawing.
 * Each test shows a record on the sheet, which the presenter renders into the holder. The service
 * methods are replaced by spies that answer at once or keep their callbacks, so that a test
 * decides when and with what an answer comes. Sheet and presenter are new for each test, while the
 * holder is reused.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { App, provide } from '#app/App';
import { vent } from '#base/bus';
import { fakePortal } from '#model/testing/fakePortal';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ServiceTracking } from '#service/ServiceTracking';
import { pageOwner } from '#service/session/pageOwner';
import { DOZTrackleaf } from './DOZTrackleaf';
import { showFile } from './file/loadFile';
import { showMessage } from './message/loadMessage';
import { Sheet } from './Sheet';
import { ann, bob, event, fileRecord, messageRecord, permissions, sender } from './testing/records';

type Respond = (answer: object) => void;

const holder = document.createElement('div');
let sheet: Sheet;
let presenter: DOZTrackleaf;
/**
 * The search spy reads this variable when it is called, so a test changes the next answer by
 * assigning a new list.
 */
let tracking: object[];

beforeEach(() => {
  fakePortal({ permissions: { ...permissions, isMessageQrCodesEnabled: true } });
  provide({ Device: {}, View: { userGroupName: () => 'Professional' } } as never);
  provide({ userPermissionsManager: { isGuestUser: false }, singleMode: { enabled: false } } as never);
  pageOwner.emailAddress = sender;
  tracking = [];
  vi.spyOn(ServiceTracking, 'searchMessageTracking').mockImplementation(((_request: object, respond: Respond) =>
    respond({ results: tracking, totalPages: 1 })) as never);
  document.body.append(holder);
  sheet = new Sheet();
  // The presenter mounts itself, so the holder has to be in the page by now for styles and pointer
  // events to work.
  presenter = new DOZTrackleaf(holder, sheet);
});

afterEach(() => {
  presenter.destroy();
  holder.remove();
  vi.restoreAllMocks();
});

it('sends a reminder to those who have not read the message when the button is pressed', async () => {
  const sendNotification = vi.spyOn(ServiceMessage, 'sendNotification').mockReturnValue(undefined);
  showMessage(sheet, messageRecord());
  // Tracking is loaded after the message is shown, and the participants depend on it.
  await expect.poll(() => 'tracking' in sheet.shown).toBe(true);
  // The class of a participant's row is the address without "@" and dots.
  const cell = holder.querySelector(`.user-${bob.replace(/[@.]/g, '')} td`)!;
  await userEvent.hover(cell);
  // Searches the whole document, not just the holder, and looks again on each call.
  const remindAll = () => [...document.querySelectorAll<HTMLElement>('.reminder-prompt button')].at(-1);
  await expect.poll(remindAll).toBeDefined();

  // Ann reads the message while the prompt is already there. The press must go by the new tracking
  // and so remind Bob alone.
  tracking = [event('MessageReviewed', ann)];
  showMessage(sheet, messageRecord());
  await expect.poll(() => holder.querySelectorAll('.tl-statusbox-reviewed.active')).toHaveLength(1);
  remindAll()!.click();
  expect(sendNotification.mock.calls.map(([, addresses]) => addresses)).toEqual([[bob]]);
});

it('names the uploader of a file once the contacts have arrived, without asking for all of them', async () => {
  const answer = ((_request: object, respond: Respond) => respond(fileRecord())) as never;
  vi.spyOn(ServiceAttachment, 'getAttachmentDetails').mockImplementation(answer);
  const onAsked = vi.fn();
  // The holder serves as the owner of this listener, which lets the cleanup remove it without
  // touching those of the presenter.
  vent.on('getall:usercontacts', onAsked, holder);
  onTestFinished(() => vent.destroy(holder));
  pageOwner.emailAddress = ann;
  showFile(sheet, { guid: 'f1' });
  await expect.poll(() => holder.textContent).toContain('Offer.pdf');
  expect(holder.textContent).not.toContain('Sam Sand');

  // The lookup is replaced before the event goes out, because the presenter redraws while the
  // event is being published. That is also why the next expectation does not poll.
  App.userContactsController!.getContactByKey = () => ({ firstName: 'Sam', lastName: 'Sand' }) as never;
  vent.pub('usercontacts:update');
  expect(holder.textContent).toContain('Sam Sand');
  expect(onAsked).not.toHaveBeenCalled();
});

it('opens the support window of the message only while that is on screen', async () => {
  // Keeps the callbacks unanswered, so that the test can answer them late.
  const respond: Array<(image: string) => void> = [];
  vi.spyOn(ServiceMessage, 'downloadMessageQrCode').mockImplementation(
    ((_request: object, callback: never) => void respond.push(callback)) as never,
  );
  const opened = vi.fn();
  vent.on('confirm:event', opened, presenter);
  const openSupport = async (guid: string) => {
    showMessage(sheet, messageRecord({ guid }));
    holder.querySelector<HTMLElement>('.tl-guid .btn-link')!.click();
    await expect.poll(() => respond).toHaveLength(1);
    // Taking the callback out empties the list, so that the next call again waits for exactly one.
    return respond.pop()!;
  };
  const answerLate = await openSupport('a1');
  const answer = await openSupport('b2');
  // The first message has left the screen by now, so its answer must open nothing.
  answerLate('data:,a');
  answer('data:,b');
  await expect.poll(() => opened).toHaveBeenCalled();
  // The poll ends with the first call, so a second one has to be ruled out separately.
  expect(opened).toHaveBeenCalledTimes(1);
});
