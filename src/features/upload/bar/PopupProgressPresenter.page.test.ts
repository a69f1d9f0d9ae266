/*
 * Runs the upload bar on a page element together with the started upload feature, the attachments
 * store and the event bus. The tests add files, change their records directly in place of real
 * transfers, and read back the visible text and the logged show and hide events. Fake timers make
 * the delayed renders and announcements repeatable.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { addAttachments, attachmentsInfoSlice, resetAttachments } from '#model/files/attachmentsInfo';
import { startUpload } from '../index';
import { completeRecord, failRecord, publishProgress, takeChosenFile } from '../records';
import { PopupProgressPresenter } from './PopupProgressPresenter';

let root: HTMLElement;
let bar: PopupProgressPresenter;
let stop: () => void;
let events: string[];

/**
 * The tile in the store and the upload record share one guid, which is how progressOf finds the
 * record that belongs to a tile.
 */
function add(name: string, fileSize: number) {
  const file = { dataFileGuid: name, fileName: name, fileSize, signable: false };
  addAttachments([file]);
  return takeChosenFile({ ...file, fileExt: '', size: '', totalBytesLength: fileSize, file: new Blob() });
}

const send = () => vent.pub('message:sent', { messageGuid: 'm1' });
const shown = () => (root.firstElementChild?.checkVisibility() ? root.textContent.replace(/\s+/g, ' ').trim() : '');

/**
 * The question is answered through the callback, so the result is undefined if no listener
 * answers.
 */
function isComplete(): unknown {
  const answer = vi.fn();
  vent.pub('get:all:attachments:complete', answer);
  return answer.mock.lastCall?.[0];
}

beforeEach(() => {
  vi.useFakeTimers();
  addSlices({ attachmentsInfo: attachmentsInfoSlice });
  stop = startUpload();
  root = document.body.appendChild(document.createElement('div'));
  bar = new PopupProgressPresenter(root);
  events = [];
  vent.on('show:progress:ui', () => events.push('show'), root);
  vent.on('hide:progress:ui', () => events.push('hide'), root);
});

afterEach(() => {
  bar.destroy();
  stop();
  resetAttachments();
  vent.destroy(root);
  root.remove();
  vi.useRealTimers();
});

// With a done, b at 0 and c at 0, 100 of 400 bytes give 25 %. Once c has failed its 200 bytes drop
// out, and b at 50 makes it 150 of 200, or 75 %.
it('appears after a send, follows the bytes, leaves failed files out and hides with the last file', () => {
  const [done, running, failing] = [add('a', 100), add('b', 100), add('c', 200)];
  completeRecord(done);
  expect(shown()).toBe('');
  send();
  expect([shown(), events]).toEqual(['Uploading 2 files 25 % Hide', ['show']]);

  running.currentBytes = 50;
  publishProgress(running);
  failRecord(failing);
  // The old number still stands, because a render waits 200 ms after the first change.
  expect(shown()).toContain('25 %');
  vi.advanceTimersByTime(200);
  expect(shown()).toBe('Uploading 1 files 75 % Hide');
  expect(root.querySelector('[role=progressbar]')?.getAttribute('aria-valuenow')).toBe('75');

  completeRecord(running);
  // The bar hides although a file failed, but the failed record still keeps the attachments from
  // counting as complete.
  expect([shown(), events.at(-1), isComplete()]).toEqual(['', 'hide', false]);
});

it('stays hidden after a send without running uploads, and after Hide', () => {
  send();
  expect([shown(), isComplete()]).toEqual(['', true]);
  const record = add('a', 100);
  // This file has no record, so nothing marks it as completed, failed or deleted, and it counts as
  // running.
  addAttachments([{ dataFileGuid: 'b', fileName: 'b', fileSize: '?' }]);
  send();
  expect(shown()).toBe('Uploading 2 files 0 % Hide');
  root.querySelector('button')?.click();
  publishProgress(record);
  vi.advanceTimersByTime(200);
  expect([shown(), events]).toEqual(['', ['show', 'hide']]);
});

it('is replaced by a hidden bar that knows the running uploads', () => {
  const record = add('a', 100);
  send();
  bar.destroy();
  bar = new PopupProgressPresenter(root);
  // Destroying the old bar publishes the hide event. The new one starts hidden and finds the
  // running file in the store.
  expect([shown(), events, isComplete()]).toEqual(['', ['show', 'hide'], false]);
  send();
  expect(shown()).toContain('Uploading 1 files');
  completeRecord(record);
  expect(isComplete()).toBe(true);
});

it('announces the uploads together, once the last one has ended', async () => {
  const [first, second, failing] = [add('a', 100), add('b', 100), add('c', 100)];
  const spoken = async () => {
    await vi.advanceTimersByTimeAsync(2000);
    return document.querySelector('[role=log]')?.textContent ?? '';
  };
  completeRecord(first);
  completeRecord(second);
  expect(await spoken()).toBe('');
  failRecord(failing);
  expect(await spoken()).toBe('FILE UPLOAD COMPLETED: a, b');
});
