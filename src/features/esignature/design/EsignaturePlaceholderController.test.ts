/*
 * Tests loading, merging and saving of designs against a stubbed fetch. Several controllers opened
 * on the same document act as separate windows or sessions, and a small in-memory service keeps
 * what they send. Its `line` setting decides how requests fail, which separates a write that was
 * stored but never confirmed from one that never arrived. Most checks compare boxes by signer and
 * height after a fresh load, so they show what the service really holds.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import { portrait } from '#model/signing/geometry';
import { fakePortal } from '#model/testing/fakePortal';
import type { DraftSignature } from '#service/attachments/AttachmentRecord';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { keepWork, keptWork } from '#service/session/keptWork';
import { labelOf, pageOwner } from '#service/session/pageOwner';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { addBoxes, type DesignBox, removeBox, replaceBox } from './Design';
import { EsignaturePlaceholderController } from './EsignaturePlaceholderController';
import { storeKeptDesigns } from './storeDesign';

beforeEach(() => {
  fakePortal({ permissions: { isESignatureSigningOrderEnabled: true } });
  MessagingAPI.ssoUrl = 'https://portal.example';
  provide({ checkSessionExpiredAPI() {} });
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress!) });
  forgetDetails();
});

afterEach(() => void vi.unstubAllGlobals());

/**
 * Each call opens document "a" anew with its own controller. Loading first sends any kept work, so
 * opening is also what triggers that in these tests. The status may be "failed" afterwards.
 */
async function open() {
  const { signal } = new AbortController();
  const options = { guid: 'a', signatories: ['ann', 'ben'], pages: [portrait], signal, onChange() {} };
  const controller = new EsignaturePlaceholderController(options);
  await controller.load();
  return controller;
}

type Controller = Awaited<ReturnType<typeof open>>;

/**
 * Boxes differ only in id, signer and height, so signer and height are enough to tell them apart
 * in `places`.
 */
const box = (email: string, yPosition: number): DesignBox => {
  return { id: crypto.randomUUID(), email, type: 'Signature', page: 1, xPosition: 0, yPosition };
};
/**
 * Sorted, so that the order in which boxes were merged does not matter.
 */
const places = ({ design }: Controller) => design.boxes.map(({ email, yPosition }) => `${email} ${yPosition}`).sort();

type Line = 'up' | 'without answers' | 'down' | 'refused';

/** A service that holds a design. */
function holdDesign() {
  const service = { signatures: [] as DraftSignature[], corner: {}, line: 'up' as Line };
  stubFetch(async (request) => {
    const isOfSignatures = request.url.includes('/draft/signatures');
    // Comes before the check of the method, so loading fails as well. A refusal, further down,
    // affects only writes and returns before anything is stored.
    if (service.line === 'down') return new Response('<h1>Bad gateway</h1>', { status: 502 });
    if (request.method === 'GET') return json(isOfSignatures ? { signatures: service.signatures } : service.corner);
    if (service.line === 'refused') return json({ responseStatus: { errorCode: '800', message: 'Sent' } }, 400);
    const { signatures, qrCodeXPosition, qrCodeYPosition } = await request.json();
    if (isOfSignatures) service.signatures = signatures;
    else service.corner = { qrCodeXPosition, qrCodeYPosition };
    // The data has been stored by now. Without an answer, the caller sees a network error although
    // the write took effect.
    return service.line === 'up' ? json({}) : Response.error();
  });
  return service;
}

it('saves what has changed while a save is under way, once that has ended', async () => {
  const saves: Array<() => void> = [];
  stubFetch(({ method }) =>
    method === 'GET' ? json({}) : new Promise((resolve) => saves.push(() => resolve(json({})))),
  );
  const controller = await open();
  const answerAll = async () => {
    await vi.waitUntil(() => saves.length === 2);
    // Emptying the list lets the next wait count only the two requests of the following save, one
    // for the signatures and one for the corner.
    for (const answer of saves.splice(0)) answer();
  };

  controller.change({ corner: 'tr' });
  const first = controller.save();
  await vi.waitUntil(() => saves.length === 2);
  controller.change({ corner: 'bl' });
  const second = controller.save();
  await answerAll();
  // The first save succeeds with "tr", but the corner is "bl" by now, so the flag stays up until
  // the second save has stored that.
  expect([await first, App.isEsignDesignChanges]).toEqual([true, true]);
  await answerAll();
  expect([await second, App.isEsignDesignChanges]).toEqual([true, false]);
  // as does the choice of a deadline, which is stored by itself
  App.isEsignDesignChanges = true;
  // The saver has nothing to send, so no request is made, yet the save succeeds and clears the
  // flag.
  expect([await controller.save(), saves, App.isEsignDesignChanges]).toEqual([true, [], false]);
});

it('keeps what two windows have changed in one design, and puts their new boxes side by side', async () => {
  holdDesign();
  const [moved, removed] = [box('ann', 700), box('ben', 600)];
  const first = await open();
  first.change(addBoxes(first.design, [moved, removed]));
  await first.save();

  // Opened before the first window's next edits, so its copy still has ann at 700 and ben at 600.
  // Saving it must not bring these back.
  const second = await open();
  first.change(removeBox(replaceBox(first.design, { ...moved, yPosition: 500 }), removed));
  first.change({ ...addBoxes(first.design, [box('ann', 300)]), levels: [['ben'], ['ann']], corner: 'br' });
  second.change(addBoxes(second.design, [box('ben', 300)]));
  await first.save();
  await second.save();
  // Both windows add a box at 300. The second to save keeps ben at 300, and the other new box,
  // ann, moves down to 256. The move to 500 and the removal survive.
  expect(places(second)).toEqual(['ann 256', 'ann 500', 'ben 300']);
  const reopened = await open();
  expect(places(reopened)).toEqual(places(second));
  expect(reopened.design).toMatchObject({ levels: [['ben'], ['ann']], corner: 'br' });
});

it('knows its own boxes again after a save without an answer', async () => {
  const service = holdDesign();
  const [moved, removed] = [box('ann', 700), box('ben', 600)];
  const controller = await open();
  controller.change(addBoxes(controller.design, [moved, removed]));
  service.line = 'without answers';
  // The service now holds both boxes although the save reports failure. The next save must
  // recognise them by more than a confirmed answer, or 700 and 600 would remain beside 500.
  expect(await controller.save()).toBe(false);
  service.line = 'up';
  controller.change(removeBox(replaceBox(controller.design, { ...moved, yPosition: 500 }), removed));
  expect(await controller.save()).toBe(true);
  expect(places(await open())).toEqual(['ann 500']);
});

it('saves what the last session has left into the newer design, and lets go of it once the service has answered', async () => {
  const service = holdDesign();
  const [moved, left] = [box('ann', 700), box('ann', 600)];
  const controller = await open();
  controller.change(addBoxes(controller.design, [moved, left]));
  service.line = 'without answers';
  await controller.save();
  service.line = 'down';
  controller.change(replaceBox(controller.design, { ...moved, yPosition: 500 }));
  await controller.saveLast();

  service.signatures = [...service.signatures, { emailAddress: 'ben', placeholders: [box('ben', 300)] }];
  // Kept work that could not be sent makes loading fail, so nobody edits a design that lacks it.
  expect((await open()).status).toBe('failed');
  service.line = 'up';
  // The kept move from 700 to 500 is applied to the newer design, so ben's box, added in between,
  // stays.
  expect(places(await open())).toEqual(['ann 500', 'ann 600', 'ben 300']);

  service.line = 'down';
  controller.change({ corner: 'tr' });
  await controller.saveLast();
  expect(keptWork('design')).toHaveLength(1);
  service.line = 'refused';
  await storeKeptDesigns();
  // A refusal is an answer, so the kept design is dropped, whereas the 502 before it left the
  // design kept for another try.
  expect(keptWork('design')).toEqual([]);
});

it('also stores what an earlier version has kept', async () => {
  const service = holdDesign();
  const signatures = [{ emailAddress: 'ann', placeholders: [box('ann', 700)] }];
  keepWork('design a', { guid: 'a', signatures, qrPosition: { x: 0, y: 20 } }, 'design');
  expect(places(await open())).toEqual(['ann 700']);
  // The x position of 0 must arrive as a real coordinate and not be taken for a missing one.
  expect([service.corner, keptWork('design')]).toEqual([{ qrCodeXPosition: 0, qrCodeYPosition: 20 }, []]);
});
