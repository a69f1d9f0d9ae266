/*
 * Publishes toast requests on the bus and reads the page back, first signed out and then signed
 * in, so one run covers dropping, stacking, replacement and expiry.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { Toasts } from './Toasts';

it('shows up to three toasts, replaces them with a fourth, and dismisses it after its delay', async () => {
  const presenter = new Toasts();
  onTestFinished(() => {
    presenter.destroy();
    App.setPref({ loggedIn: undefined });
  });
  const toasts = () => [...document.querySelectorAll('.toast')].map((toast) => toast.querySelector('p')?.textContent);
  vent.pub('custom:alert:event', { message: 'nobody is signed in' });
  expect(toasts()).toEqual([]);
  App.setPref({ loggedIn: true });
  for (const message of ['1', '2', '3']) vent.pub('custom:alert:event', { message });
  expect(toasts()).toEqual(['1', '2', '3']);
  // The first three keep the default delay of 5000 ms, so only the replacement can have removed
  // them by the next check.
  vent.pub('custom:alert:event', { message: '4', delay: 50 });
  expect(toasts()).toEqual(['4']);
  await vi.waitFor(() => expect(toasts()).toEqual([]));
});
