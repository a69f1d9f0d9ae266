/*
 * Checks who answers a request to close the signature popup: the module itself while no signature
 * page is in the document, and the loaded page afterwards.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { fakePortal } from '#model/testing/fakePortal';
import { startEsignature } from './index';

it('closes the signature popup at once unless its page has loaded', async () => {
  fakePortal();
  onTestFinished(startEsignature());
  const close = vi.fn();
  vent.pub('user:signature:close', close);
  expect(close).toHaveBeenCalledOnce();

  const SignaturePage = await App.loadSignaturePage();
  // The module looks for the page with `document.querySelector`, so the root has to be attached to
  // the body.
  const root = document.body.appendChild(document.createElement('div'));
  const page = new SignaturePage(root, { route: { subAction: 'signature' }, changes: {} });
  root.querySelector<HTMLElement>('.draw')!.click();
  vent.pub('user:signature:close', close);
  // The count covers the whole test: still one call means that the second request has not reached
  // `close`.
  expect(close).toHaveBeenCalledOnce();
  page.destroy();
  root.remove();
});
