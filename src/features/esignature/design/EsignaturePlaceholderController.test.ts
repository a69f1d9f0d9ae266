import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import { portrait } from '#model/signing/geometry';
import { fakePortal } from '#model/testing/fakePortal';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { addBoxes, type DesignBox, removeBox, replaceBox } from './Design';
import { EsignaturePlaceholderController } from './EsignaturePlaceholderController';

beforeEach(() => {
  fakePortal();
  MessagingAPI.ssoUrl = 'https://portal.example';
  provide({ checkSessionExpiredAPI() {} });
});

afterEach(() => void vi.unstubAllGlobals());

async function open() {
  const { signal } = new AbortController();
  const options = { guid: 'a', signatories: ['ann', 'ben'], pages: [portrait], signal, onChange() {} };
  const controller = new EsignaturePlaceholderController(options);
  await controller.load();
  return controller;
}

it('saves what has changed while a save is under way, once that has ended', async () => {
  const saves: Array<() => void> = [];
  stubFetch(({ method }) =>
    method === 'GET' ? json({}) : new Promise((resolve) => saves.push(() => resolve(json({})))),
  );
  const controller = await open();
  const answerAll = async () => {
    await vi.waitUntil(() => saves.length === 2);
    for (const answer of saves.splice(0)) answer();
  };

  controller.change({ corner: 'tr' });
  const first = controller.save();
  await vi.waitUntil(() => saves.length === 2);
  controller.change({ corner: 'bl' });
  const second = controller.save();
  await answerAll();
  expect([await first, App.isEsignDesignChanges]).toEqual([true, true]);
  await answerAll();
  expect([await second, App.isEsignDesignChanges]).toEqual([true, false]);
  expect([await controller.save(), saves]).toEqual([true, []]);
});

it('keeps what two windows have changed in one design, and puts their new boxes side by side', async () => {
  let stored = {};
  stubFetch(async (request) => {
    const isOfSignatures = request.url.includes('/draft/signatures');
    if (request.method === 'PUT' && isOfSignatures) stored = await request.json();
    return json(request.method === 'GET' && isOfSignatures ? stored : {});
  });
  const box = (email: string, yPosition: number): DesignBox => {
    return { id: crypto.randomUUID(), email, type: 'Signature', page: 1, xPosition: 0, yPosition };
  };
  const [moved, removed] = [box('ann', 700), box('ben', 600)];
  const first = await open();
  first.change(addBoxes(first.design, [moved, removed]));
  await first.save();

  const second = await open();
  const places = ({ design }: typeof first) =>
    design.boxes.map(({ email, yPosition }) => `${email} ${yPosition}`).sort();
  first.change(removeBox(replaceBox(first.design, { ...moved, yPosition: 500 }), removed));
  first.change(addBoxes(first.design, [box('ann', 300)]));
  second.change(addBoxes(second.design, [box('ben', 300)]));
  await first.save();
  await second.save();
  expect(places(second)).toEqual(['ann 256', 'ann 500', 'ben 300']);
  expect(places(await open())).toEqual(places(second));
});
