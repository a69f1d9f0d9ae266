/*
 * Checks which date pickDeadline proposes and what happens once the user has answered. The helper
 * `open` stands in for the picker: it catches the published request, so a test can read the
 * default date and call the answer callback itself. The clock is fixed and the slice is reset for
 * each case, because the proposal depends on both the current time and the stored deadline.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { addSlices, store } from '#app/store';
import { type AppEvents, vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { fakePortal } from '#model/testing/fakePortal';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { failure } from '#service/transport/answer';
import { esignatureSlice, resetEsignature } from './esignatureSlice';
import { pickDeadline } from './pickDeadline';

const ears = {};
/**
 * Months count from zero, so `day(25)` is 25 March 2026 at 5 PM local time, and `now` is 20 March
 * at 6 PM.
 */
const day = (date: number, hour = 17) => new Date(2026, 2, date, hour).toISOString();
const now = day(20, 18);

/** Opens the picker of a document with this deadline. Returns what it proposes, and the way to answer it. */
function open(deadline: string | null) {
  // The listener has to be registered before pickDeadline runs. The picker is requested within
  // that call, so `request` is already filled when it is read below.
  let request: AppEvents['view:compose:show:datetime:picker'] | undefined;
  vent.once('view:compose:show:datetime:picker', (...args) => (request = args), ears);
  resetEsignature('a1', deadline);
  pickDeadline('a1', new AbortController().signal);
  const [options, answer] = request!;
  return { proposed: dateUtils.toISO(options.defaultDate), answer };
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(now) });
  fakePortal({ permissions: { defaultESignatureDeadline: 14 } });
  addSlices({ esignature: esignatureSlice });
  App.isEsignDesignChanges = false;
});

afterEach(() => {
  vent.destroy(ears);
  vi.restoreAllMocks();
  vi.useRealTimers();
});

// Without a deadline the permission's 14 days count from 20 March, which gives 3 April at 5 PM. A
// passed deadline is replaced by the current time, and one still ahead is proposed unchanged.
it.each([
  ['no deadline', null, new Date(2026, 3, 3, 17).toISOString()],
  ['a passed one', day(2), now],
  ['one ahead', day(25), day(25)],
])('proposes a date for a document with %s', (_, deadline, proposed) => {
  expect(open(deadline).proposed).toBe(proposed);
});

// A removal still passes a date to the callback, which must ignore it and store null. After a
// refusal the slice keeps the 25th it was opened with.
it.each([
  ['a new deadline', [true, day(28)], {}, { deadline: day(28), formattedDeadline: 'Mar 28 2026, 5:00PM' }],
  ['its removal', [false, day(28)], {}, { deadline: null, formattedDeadline: null }],
  ['the old deadline after a refusal', [true, day(28)], failure('800', 'No'), { deadline: day(25) }],
] as const)('shows %s', async (_, [isSet, date], response, shown) => {
  vi.spyOn(ServiceAttachment, 'updateEsignatureDeadline').mockImplementation(
    (_request, callback) => void callback?.(response, {}),
  );
  open(day(25)).answer(isSet, date);
  // The callback awaits the service before it dispatches. Advancing by zero milliseconds lets
  // those pending promises settle without moving the clock.
  await vi.advanceTimersByTimeAsync(0);
  expect(store.getState().esignature).toMatchObject(shown);
  // The flag is set before the service is asked, so it is true even in the refused case.
  expect(App.isEsignDesignChanges).toBe(true);
});
