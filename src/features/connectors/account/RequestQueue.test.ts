/*
 * Tests the queue with requests that stay open until the test answers them by name. `run` records
 * each sending in `sent` and leaves its resolver in `answers`; `answer` settles it and lets the
 * queue react before the next assertion.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import { RequestQueue } from './RequestQueue';
import { refusal } from './send';

const busy = (retryAfter = 0) => ({ ...refusal(429, 'Too many requests'), retryAfter });
const second = 1000;

let queue: RequestQueue;
/** The names of the requests in the order in which they were sent. */
let sent: string[];
/**
 * A request sent again replaces its resolver under the same name, so `answer` settles the latest
 * sending.
 */
let answers: Map<string, (answer: ConnectorAnswer<object>) => void>;

/** Sends a request that `answer` answers. */
const run = (name: string) =>
  queue.run<object>(() => {
    sent.push(name);
    return new Promise((resolve) => answers.set(name, resolve));
  });

async function answer(name: string, content: ConnectorAnswer<{ status?: number }> = {}): Promise<void> {
  answers.get(name)!(content);
  await vi.advanceTimersByTimeAsync(0);
}

beforeEach(() => {
  vi.useFakeTimers();
  queue = new RequestQueue(2);
  sent = [];
  answers = new Map();
});

afterEach(() => void vi.useRealTimers());

// The two free places go to "a" and "b". After that the last to arrive goes first, and "folder 1"
// is still waiting at the end.
it('sends no more at once than the limit, and the newest first', async () => {
  for (const name of ['a', 'b', 'folder 1', 'folder 2', 'click']) void run(name);
  expect(sent).toEqual(['a', 'b']);
  await answer('b');
  await answer('a');
  expect(sent).toEqual(['a', 'b', 'click', 'folder 2']);
});

// The refusal of "a" frees a place, yet "folder", which was already waiting, is held back for the
// 5 s too. Only "click", which arrives later, goes out at once.
it('sends what was refused for the moment again after the given time, and tries only new requests until then', async () => {
  const outcome = run('a');
  void run('b');
  void run('folder');
  await answer('a', busy(5 * second));
  void run('click');
  expect(sent).toEqual(['a', 'b', 'click']);
  await answer('click');
  await answer('b');
  await vi.advanceTimersByTimeAsync(5 * second - 1);
  expect(sent).toEqual(['a', 'b', 'click']);
  await vi.advanceTimersByTimeAsync(1);
  // Sorted because the order of the two is left open.
  expect(sent.slice(3).toSorted()).toEqual(['a', 'folder']);
  await answer('a', { status: 200 });
  expect(await outcome).toEqual({ status: 200 });
});

it('returns a refusal that lasts for a minute, after ever longer pauses', async () => {
  const outcome = vi.fn();
  void queue.run(async () => busy()).then(outcome);
  // A wait of 61 s exceeds the minute, so this refusal is returned at once, while the one above is
  // still being repeated.
  void queue.run(async () => busy(61 * second)).then(outcome);
  await vi.advanceTimersByTimeAsync(0);
  expect(outcome).toHaveBeenCalledOnce();
  const send = vi.fn(async () => busy());
  void queue.run(send).then(outcome);
  await vi.advanceTimersByTimeAsync(60 * second);
  expect(outcome).toHaveBeenCalledTimes(3);
  expect(send.mock.calls.length).toBeLessThan(10);
});

// The 61 s in the queue do not count towards the minute of repetitions: "last" is refused at its
// first sending and still gets another.
it('also repeats a request that had to wait long for its turn, as one of many does', async () => {
  const many = ['a', 'b', 'last'].map(run);
  await vi.advanceTimersByTimeAsync(61 * second);
  await answer('a');
  await answer('last', busy());
  await vi.advanceTimersByTimeAsync(second);
  expect(sent).toEqual(['a', 'b', 'last', 'last']);
  await answer('last', { status: 200 });
  expect(await many[2]).toEqual({ status: 200 });
});
