/*
 * Tests how drawings and uploads hold up a user who wants to leave the signature page. The first
 * two tests mount a real view on a fake portal and draw by dispatching pointer events, once in the
 * phone's window and once on the canvas in the page. The last one calls `uploadPicture` alone and
 * answers its request by hand.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { provide } from '#app/App';
import { hasUnsavedWork, hasWorkToSave } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { fakePortal } from '#model/testing/fakePortal';
import { activeLeaveGuard } from '#view/leaving/leaveGuard';
import { UserSignatureView } from './UserSignatureView';
import { uploadPicture } from './uploadPicture';

it('asks before a phone leaves its full-screen window with a drawing', async () => {
  fakePortal();
  provide({ mode: 'mobile' });
  const view = new UserSignatureView(document.body.appendChild(document.createElement('main')), {
    subType: undefined,
    upload: vi.fn(),
    onDone: vi.fn(),
  });
  onTestFinished(() => {
    view.destroy();
    view.root.remove();
    provide({ mode: 'regular' });
  });
  const drawingWindow = () => document.querySelector('.UserSignatureWindow');
  // Two samples are needed, because a canvas with fewer than two points counts as empty.
  const draw = () => {
    view.root.querySelector<HTMLElement>('.designModeButton')!.click();
    for (const [type, clientX] of [
      ['pointerdown', 50],
      ['pointermove', 60],
    ] as const)
      drawingWindow()!
        .querySelector('canvas')!
        .dispatchEvent(new PointerEvent(type, { clientX, clientY: 50 }));
  };
  draw();
  drawingWindow()!.querySelector<HTMLElement>('.icon-close')!.click();
  expect(activeLeaveGuard()).toBeUndefined();

  draw();
  // after the next sign-in, nobody could go on with it
  expect([hasUnsavedWork(), hasWorkToSave()]).toEqual([true, false]);
  const leave = vi.fn();
  // Answering no must leave the window open and `leave` uncalled; answering yes below closes the
  // window before leaving.
  vent.once('confirm:event', ({ callback }) => callback?.(false));
  await activeLeaveGuard()!.confirmLeave(leave);
  expect([leave.mock.calls.length, Boolean(drawingWindow())]).toEqual([0, true]);
  vent.once('confirm:event', ({ callback }) => callback?.(true));
  await activeLeaveGuard()!.confirmLeave(leave);
  expect([leave.mock.calls.length, drawingWindow(), activeLeaveGuard()]).toEqual([1, null, undefined]);
});

it('keeps a drawing that was begun while the one before was being saved, and leaves once it is stored', async () => {
  fakePortal();
  // Holds the resolver of the upload under way, so that the test decides when the service answers.
  let finish = (_: 'stored') => {};
  const onDone = vi.fn();
  const view = new UserSignatureView(document.body.appendChild(document.createElement('main')), {
    subType: undefined,
    upload: () => new Promise((resolve) => (finish = resolve)),
    onDone,
  });
  onTestFinished(() => {
    view.destroy();
    view.root.remove();
  });
  const press = (selector: string) => view.root.querySelector<HTMLElement>(`.signature ${selector}`)!.click();
  const draw = () => {
    for (const type of ['pointerdown', 'pointermove', 'pointerup'])
      view.root.querySelector('.signature canvas')!.dispatchEvent(new PointerEvent(type, { clientX: 50, clientY: 50 }));
  };
  // The editor encodes the canvas asynchronously before it uploads. A changed `finish` shows that
  // the upload has really begun.
  const save = async () => {
    finish = () => {};
    press('.btn-primary');
    const before = finish;
    await vi.waitUntil(() => finish !== before);
  };
  view.root.querySelector<HTMLElement>('.designModeButton')!.click();
  press('.draw');
  draw();
  await save();
  // Pressing the button again clears the canvas and raises its version, so the answer to the first
  // upload no longer belongs to what is on the canvas.
  press('.draw');
  draw();
  finish('stored');
  // Gives the editor, which is waiting for the upload, the turns it needs to handle the answer.
  await Promise.resolve();
  await Promise.resolve();
  expect([view.hasChanges, onDone.mock.calls.length]).toEqual([true, 0]);

  await save();
  const [asked, leave] = [vi.fn(), vi.fn()];
  vent.once('confirm:event', asked, asked);
  // Both calls wait for the same upload and the second supersedes the first, hence a single
  // `leave`. The editor began waiting earlier, so it has dropped the stored drawing before the
  // view looks for changes, and no question is asked.
  const left = [leave, leave].map((go) => view.confirmLeave(go));
  finish('stored');
  await Promise.all(left);
  expect([onDone, leave, asked].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0]);
  vent.destroy(asked);
});

it('lets nobody leave without a question while a drawing is being stored', async () => {
  const upload = vi.fn();
  vent.once('api:upload:user:signature', upload, upload);
  const stored = uploadPicture('signature', null);
  expect(hasWorkToSave()).toBe(true);
  // The second argument of the published event is the callback for the answer; an empty object
  // counts as stored.
  upload.mock.lastCall![1]({});
  expect([await stored, hasWorkToSave()]).toEqual(['stored', false]);
});
