/*
 * Checks that the words of a draft survive after its screen has closed: when the message was sent
 * elsewhere, when a save fails, when several tabs have kept the same draft, and when the session
 * ends meanwhile. The message service is replaced by spies that answer through their callbacks, so
 * each case decides what the server stores and which attempt fails. The cases share the module's
 * state of pending saves, which the end of the session clears after each of them.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import { hasUnsavedWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { withoutPictures } from '#base/html/pictures';
import { fakePortal, PETRA } from '#model/testing/fakePortal';
import type { DraftMessage } from '#service/messages/oneMessage';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { keepWork, keptWork, takeKeptWork } from '#service/session/keptWork';
import { labelOf } from '#service/session/pageOwner';
import { failure } from '#service/transport/answer';
import { DraftQueue, type KeptDraft } from '#widgets/drafts/DraftQueue';
import { BackgroundSave, saveKeptDrafts } from './BackgroundSave';

const context = {};

afterEach(() => {
  // Stops the saves that a case leaves pending, with their timers and listeners. Otherwise the
  // next case, which uses the same guid `old`, would meet them.
  vent.pub('session:end');
  vent.destroy(context);
  vi.restoreAllMocks();
});

const picture = `<img src="data:image/png;base64,iVBO${'Tower'.repeat(99)}">`;

const kept: KeptDraft = {
  messageGuid: 'old',
  subject: 'Clocks',
  recipients: { to: ['ann@x.example'], cc: [], bcc: [] },
  // as the browser keeps it beside large pictures
  body: `<p>One or two</p>${withoutPictures(picture)}`,
  bodyFormat: 'HTML',
  options: { fyeoType: 'disabled' },
};

// The columns are the title, the body and recipient of the message as sent, the answer to the
// creation of a new draft, the guids of the drafts saved, the number of alerts, and whether work
// stays unsaved. The kept draft says "One or two" to ann, so in the first case the words are
// missing from the message and in the second only the recipient is.
it.each<[string, string, object, string[], number, boolean]>([
  ['in a new draft if they are not in it', 'One to ann', { messageGuid: 'new' }, ['new'], 1, false],
  ['in a new draft if somebody has not got it', 'One or two to bob', { messageGuid: 'new' }, ['new'], 1, false],
  ['nowhere else if they are in it', 'One or two to ann', { messageGuid: 'new' }, [], 0, false],
  ['on the page while there is no connection', 'One to ann', failure(0, 'error'), [], 1, true],
])('keeps the words of a message that was sent elsewhere %s', async (_, there, created, drafts, notices, isUnsaved) => {
  fakePortal({ route: { module: 'm', folder: 'am' } });
  // Between sessions a failed save neither moves the words nor warns, but leaves the draft to the
  // next session.
  provide({ isBetweenSessions: false });
  const [body, name] = there.split(' to ');
  const to = [{ email: `${name}@x.example` }];
  const sent = {
    guid: 'old',
    subject: 'Clocks',
    to,
    status: 'Active',
    date: '2026-01-02',
    body: `<div>${body}</div>${picture}`,
  };
  const saved: string[] = [];
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(((
    { messageGuid }: DraftMessage,
    done: (_: object) => void,
  ) => done(messageGuid === 'old' ? sent : { guid: 'new', status: 'Draft', date: '2026-01-03' })) as never);
  vi.spyOn(ServiceMessage, 'saveMessage').mockImplementation(((draft: DraftMessage, done: (_: object) => void) => {
    // The kept body has lost the picture's data, which must come back from the stored message
    // before the new draft is saved.
    expect(draft.body).toBe(`<p>One or two</p>${picture}`);
    saved.push(`${draft.messageGuid}`);
    done({});
  }) as never);
  vi.spyOn(ServiceMessage, 'preCreateMessage').mockImplementation(
    (_request, done) => void done?.(created as never, {}),
  );
  const alerts: unknown[] = [];
  vent.on('alert:event', ({ text }) => alerts.push(text), context);

  // Both calls below meet the same refusal and must share one move of the words, or there would be
  // two new drafts and two alerts.
  const save = new BackgroundSave(DraftQueue.resume(kept));
  // the return of a connection is told twice
  await Promise.all([save.save(), save.save()]);
  await vi.waitFor(() => expect(hasUnsavedWork()).toBe(isUnsaved));
  expect([saved, alerts.length]).toEqual([drafts, notices]);
});

it('tries again by itself, since a connection that has lost one answer does not return', async () => {
  vi.useFakeTimers();
  fakePortal({ route: { module: 'm', folder: 'am' } });
  provide({ isBetweenSessions: false });
  // The first attempt fails without an answer from the server and the second succeeds. An empty
  // list at the end proves that both took place.
  const answers = [failure(0, 'error'), {}];
  vi.spyOn(ServiceMessage, 'saveMessage').mockImplementation(
    (_draft, done) => void done?.(answers.shift()!, {}) as never,
  );
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(
    (_request, done) => void done?.({ guid: 'old', status: 'Draft', date: '2026-01-02' } as never, {}) as never,
  );
  await new BackgroundSave(DraftQueue.resume(kept)).save();
  expect(hasUnsavedWork()).toBe(true);
  // This is the delay between two attempts. No `online` event is sent, so only the timer can cause
  // the second one.
  await vi.advanceTimersByTimeAsync(20_000);
  await vi.waitFor(() => expect([answers, hasUnsavedWork()]).toEqual([[], false]));
  vi.useRealTimers();
});

/** Three tabs have kept the same draft, two of them with the same words. The first save is answered by `answerFirst`. */
function keepOnTabs(answerFirst: () => object): string[] {
  fakePortal();
  provide({ isBetweenSessions: false });
  App.setPref({ lastUser: labelOf(PETRA) });
  const loaded = { ...kept, body: '<p>One</p><p>Two</p>' };
  // The first and third tab changed the first paragraph in the same way, the second tab changed
  // the other paragraph. Merged, they give "One apple" and "Two pears".
  const words = ['<p>One apple</p><p>Two</p>', '<p>One</p><p>Two pears</p>', '<p>One apple</p><p>Two</p>'];
  for (const [tab, body] of words.entries()) keepWork(`old ${tab}`, { ...kept, body, loaded });
  // Plays the server's storage: the last entry is what `getMessage` returns, and each successful
  // save adds one. The first entry is the body that all tabs had loaded.
  const bodies = [loaded.body];
  const to = [{ email: 'ann@x.example' }];
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(((_: object, done: (_: object) => void) =>
    done({ guid: 'old', subject: 'Clocks', to, status: 'Draft', body: bodies.at(-1) })) as never);
  // The implementation for one call takes precedence, so the first save gets `answerFirst` and
  // stores nothing; later ones are stored.
  vi.spyOn(ServiceMessage, 'saveMessage')
    .mockImplementation(((draft: DraftMessage, done: (_: object) => void) => {
      bodies.push(`${draft.body}`);
      done({});
    }) as never)
    .mockImplementationOnce(((_: object, done: (_: object) => void) => done(answerFirst())) as never);
  return bodies;
}

it('saves what several tabs have kept of one draft, each once, although the first save has failed', async () => {
  const bodies = keepOnTabs(() => failure(0, 'error'));
  await saveKeptDrafts();
  // The failed save is still pending and holds back the versions of the other tabs. The event
  // repeats it, and its success starts the saving of the rest.
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect([keptWork('message'), hasUnsavedWork()]).toEqual([[], false]));
  // Three kept versions lead to two saves, because the third adds nothing to what is stored by
  // then.
  expect(bodies.slice(1)).toEqual(['<p>One apple</p><p>Two</p>', '<p>One apple</p><p>Two pears</p>']);
});

it('leaves to the next session what other tabs have kept, if this one ends during the first save', async () => {
  const bodies = keepOnTabs(() => {
    // The session ends before the first save has its answer, so the loop over the kept drafts
    // finds the flag set when it goes on.
    provide({ isBetweenSessions: true });
    vent.pub('session:end');
    return failure(0, 'abort');
  });
  await saveKeptDrafts();
  // Only the loaded body is in storage, so nothing was saved. The first version had already been
  // taken for its save; the other two are still there to be taken.
  expect([bodies.length, takeKeptWork().length]).toEqual([1, 2]);
});
