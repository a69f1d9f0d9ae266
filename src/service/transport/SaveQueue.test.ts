import { beforeEach, expect, it, vi } from 'vitest';
import { provide } from '#app/App';
import { type Answer, failure } from './answer';
import { SaveQueue } from './SaveQueue';

let sent: Array<{ subject: string; answer(answer?: Answer<object>): void }>;
let subject: string;
let queue: SaveQueue<{ subject: string }>;

const sentSubjects = () => sent.map((request) => request.subject);
const pendingWork = () => new Promise((done) => setTimeout(done));

beforeEach(() => {
  sent = [];
  subject = 'stored';
  queue = new SaveQueue(
    () => ({ subject }),
    (request, callback) => sent.push({ ...request, answer: (answer = {}) => callback(answer, {}) }),
  );
});

it('sends one save at a time, and merges the waiting ones into one with the newest state', async () => {
  subject = 'first';
  void queue.save(true);
  await pendingWork();
  subject = 'second';
  const waiting = [queue.save(true), queue.save(), queue.save(true)];
  await pendingWork();
  expect(sentSubjects()).toEqual(['first']);

  subject = 'third';
  sent[0]!.answer();
  await pendingWork();
  expect(sentSubjects()).toEqual(['first', 'third']);
  sent[1]!.answer();
  expect(await Promise.all(waiting)).toEqual([undefined, undefined, undefined]);
  expect(queue.isChanged).toBe(false);
});

it('counts text typed during a save as changed', async () => {
  const saved = queue.save();
  await pendingWork();
  subject = 'typed meanwhile';
  sent[0]!.answer();
  await saved;
  expect(queue.isChanged).toBe(true);
});

it('counts as changed after a lost answer, even when the edit is undone', async () => {
  subject = 'edited';
  const saved = queue.save();
  await pendingWork();
  sent[0]!.answer(failure(0, 'error'));
  expect(await saved).toEqual(failure(0, 'error'));
  subject = 'stored';
  expect(queue.isChanged).toBe(true);
});

it('leaves out an auto-save of what the service has confirmed, which could overwrite a change from another window', async () => {
  expect(await queue.save(true)).toBeUndefined();
  subject = 'first';
  const saves = [queue.save()];
  await pendingWork();
  saves.push(queue.save(true));
  sent[0]!.answer();
  expect(await Promise.all(saves)).toEqual([undefined, undefined]);
  expect(sentSubjects()).toEqual(['first']);
});

it('goes on after a step that has thrown, which counts as a failure', async () => {
  const broken = new SaveQueue(
    () => ({ subject }),
    (_request, callback) => {
      if (subject === 'first') throw new Error('There is no text.');
      callback({}, {});
    },
  );
  subject = 'first';
  expect(await broken.save()).toMatchObject({ responseStatus: { errorCode: 0 } });
  subject = 'second';
  expect([await broken.save(), broken.isChanged]).toEqual([undefined, false]);
});

it('repeats a save after the session is renewed, and gives up when it cannot be', async () => {
  const checkSessionExpiredAPI = vi.fn();
  provide({ checkSessionExpiredAPI });
  const expired = failure('811', 'Session expired');
  const saved = queue.save();
  await pendingWork();
  sent[0]!.answer(expired);
  await pendingWork();
  subject = 'typed meanwhile';
  checkSessionExpiredAPI.mock.lastCall![1]();
  await pendingWork();
  expect(sentSubjects()).toEqual(['stored', 'typed meanwhile']);

  sent[1]!.answer(expired);
  await pendingWork();
  checkSessionExpiredAPI.mock.lastCall![2]();
  expect(await saved).toEqual(expired);
});
