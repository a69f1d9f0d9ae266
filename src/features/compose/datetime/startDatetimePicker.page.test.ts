/*
 * Runs the date and time window in a real browser page, from the request on the bus to the answer
 * that the caller gets. Each case opens the window through the same event as a screen would, acts
 * with mouse or keyboard, and then checks two spies: one for the answer of the buttons, one for
 * closing without an answer.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { useEnglish } from '#locale/testing/useEnglish';
import type { DatetimePickerOptions } from '../events';
import { startDatetimePicker } from './startDatetimePicker';

useEnglish();

let stop: () => void;
const input = page.getByLabelText('Date and time');
const button = (name: string) => page.getByRole('button', { name });

async function open(options: DatetimePickerOptions = {}) {
  const [callback, onClose] = [vi.fn(), vi.fn()];
  vent.pub('view:compose:show:datetime:picker', options, callback, onClose);
  // The window's code is imported on demand, so the field appears some time after the event.
  await expect.element(input).toBeVisible();
  return { callback, onClose };
}

beforeEach(() => {
  stop = startDatetimePicker();
});
afterEach(() => {
  // This also destroys a window that a case has left open, so the next case finds only its own
  // field.
  stop();
  App.Globals.route = null;
});

it('proposes the default date in local time, and confirms it in whole minutes', async () => {
  // Months count from 0, so 2 is March. The 45 seconds are lost in the field, and the confirmed
  // date ends at 09:30:00.
  const { callback, onClose } = await open({ defaultDate: new Date(2031, 2, 4, 9, 30, 45).toISOString() });
  await expect.element(input).toHaveValue('2031-03-04T09:30');
  await button('Set Expiry').click();
  expect(callback.mock.calls).toEqual([[true, new Date(2031, 2, 4, 9, 30).toISOString()]]);
  expect(onClose).not.toHaveBeenCalled();
  expect(document.querySelector('dialog')).toBeNull();
});

it('cannot confirm an incomplete date, and passes on a past one', async () => {
  const { callback } = await open({ defaultDate: 'no date', confirmText: 'Set Deadline' });
  // An invalid default proposes the current time. Deleting one part of it makes the browser report
  // an empty value, so Enter confirms nothing and the window stays open for the next input.
  await userEvent.keyboard('{Backspace}{Enter}');
  await expect.element(button('Set Deadline')).toBeDisabled();
  await input.fill('2001-01-01T08:00');
  await userEvent.keyboard('{Enter}');
  expect(callback.mock.calls).toEqual([[true, new Date(2001, 0, 1, 8).toISOString()]]);
});

it('takes a year of two digits for one of this century', async () => {
  const { callback } = await open();
  // This is what the field holds after the year is typed as 31; its leading `00` becomes `20`,
  // which gives 2031.
  await input.fill('0031-03-04T09:30');
  await userEvent.keyboard('{Enter}');
  expect(callback.mock.calls).toEqual([[true, new Date(2031, 2, 4, 9, 30).toISOString()]]);
});

// The last two columns are the expected calls of the callback and the number of calls of
// `onClose`. Only the cancel button gives an answer, an empty date.
it.each([
  ['the cancel button', () => button('Remove Expiry').click(), [[false, '']], 0],
  ['the close icon', () => button('Close').click(), [], 1],
  ['Escape', () => userEvent.keyboard('{Escape}'), [], 1],
])('closes by %s', async (_, close, results, closings) => {
  const { callback, onClose } = await open();
  await close();
  expect(callback.mock.calls).toEqual(results);
  expect(onClose).toHaveBeenCalledTimes(closings);
});

it('closes without a call when the user goes elsewhere, also while its code loads', async () => {
  const { callback, onClose } = await open();
  vent.pub('app:on:route', {}, {});
  expect(document.querySelector('dialog')).toBeNull();

  vent.pub('view:compose:show:datetime:picker', {}, callback, onClose);
  // The request above has noted the old route and is still waiting for its import. A new route
  // object is enough to drop it, since routes are compared by identity.
  App.Globals.route = {};
  // A window that must not appear gives nothing to wait for, so the import gets a fixed time to
  // finish.
  await new Promise((done) => setTimeout(done, 100));
  expect(document.querySelector('dialog')).toBeNull();
  expect([callback, onClose].flatMap(({ mock }) => mock.calls)).toEqual([]);
});
