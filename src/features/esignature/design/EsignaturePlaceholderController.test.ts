import { expect, it, onTestFinished, vi } from 'vitest';
import { App, provide } from '#app/App';
import { portrait } from '#model/signing/geometry';
import { fakePortal } from '#model/testing/fakePortal';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { EsignaturePlaceholderController } from './EsignaturePlaceholderController';

it('saves what has changed while a save is under way, once that has ended', async () => {
  fakePortal();
  MessagingAPI.ssoUrl = 'https://portal.example';
  provide({ checkSessionExpiredAPI() {} });
  onTestFinished(() => void vi.unstubAllGlobals());
  const saves: Array<() => void> = [];
  stubFetch(({ method }) =>
    method === 'GET' ? json({}) : new Promise((resolve) => saves.push(() => resolve(json({})))),
  );
  const closing = new AbortController();
  const options = { guid: 'a', signatories: [], pages: [portrait], signal: closing.signal, onChange() {} };
  const controller = new EsignaturePlaceholderController(options);
  await controller.load();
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
