import { beforeEach, expect, it, vi } from 'vitest';
import { addSlices } from '#app/store';
import {
  attachmentsInfoSlice,
  findAttachment,
  setAttachmentProgress,
  setAttachments,
} from '#model/files/attachmentsInfo';
import { Upload } from '#model/files/Upload';
import { fakeFile, fakePortal, GUSTAV, PETRA } from '#model/testing/fakePortal';
import { failure } from '#service/transport/answer';
import { addFile, later, pass, useEngine } from './testing/useEngine';
import { type TileState, UploadFollower } from './UploadFollower';

const { service, published } = useEngine();
let tiles: Record<string, TileState>;
let follower: UploadFollower;

const queries = () => service.progress.mock.calls.map(([guids]) => guids.join(''));
const stored = (attachmentGuid: string, uploadedBytes: number, fields = {}) => ({
  attachmentProgresses: [{ attachmentGuid, uploadedBytes, totalBytes: 100, ...fields }],
});

beforeEach(() => {
  tiles = {};
  follower = new UploadFollower((guid) => tiles[guid] ?? 'visible');
});

it('polls five guids at a time, ten seconds apart, and no request postpones a poll', async () => {
  for (const guid of ['a', 'a-', ...'bcdefg']) follower.follow(guid);
  await pass(900);
  follower.follow('h');
  await pass(100);
  expect(queries()).toEqual(['abcde']);
  await pass(9900);
  expect(queries()).toEqual(['abcde']);
  await pass(100);
  expect([queries(), vi.getTimerCount()]).toEqual([['abcde', 'fgh'], 0]);
});

it('keeps a guid whose tile is hidden, and drops one whose tile is gone', async () => {
  tiles = { a: 'hidden', b: 'absent' };
  follower.follow('a');
  follower.follow('b');
  await pass(31_000);
  tiles = {};
  follower.checkSoon();
  await pass(1000);
  expect([queries(), vi.getTimerCount()]).toEqual([['a'], 0]);
});

it('asks again after an error', async () => {
  service.progress.mockReturnValueOnce(failure(500, ''));
  follower.follow('a');
  await pass(11_000);
  expect(queries()).toEqual(['a', 'a']);
});

it.each([
  ['the uploader', PETRA, true],
  ['nobody else', GUSTAV, false],
])(
  'tells %s after a minute without progress that the upload has failed, until it goes on',
  async (_, uploadedBy, isTold) => {
    fakePortal();
    addSlices({ attachmentsInfo: attachmentsInfoSlice });
    const attachments = [fakeFile({ guid: 'a', status: 'Uploading', uploadedBy })];
    setAttachments({ messageGuid: 'm-2', model: { attachments }, readonly: true });
    const poll = async (uploadedBytes: number) => {
      service.progress.mockReturnValue(stored('a', uploadedBytes));
      follower.follow('a');
      await pass(10_000);
      const { guid, value } = published('attachment:progress').at(-1)!;
      setAttachmentProgress(guid, value);
      return findAttachment('a')?.meta.uploadFailed;
    };
    await poll(30);
    for (let polls = 0; polls < 6; polls++) expect(await poll(40)).toBe(false);
    expect(await poll(40)).toBe(isTold);
    expect(await poll(45)).toBe(false);
  },
);

it.each([
  ['Completed', 1],
  ['Uploading', 0],
])(
  'reports an empty file with the status %s as %d, and asks once for files that are listed together',
  async (status, value) => {
    service.progress.mockReturnValue(stored('a', 0, { totalBytes: 0, status }));
    for (const guid of 'aab') follower.queryOnce(guid);
    await pass();
    expect([queries(), published('attachment:progress'), Upload.incompleteFile.size]).toEqual([
      ['ab'],
      [{ guid: 'a', value, currentBytes: 0 }],
      0,
    ]);
  },
);

it('does not poll a file that this page is transferring, nor lower its progress', async () => {
  service.post.mockImplementation(({ onProgress }) => {
    onProgress?.(0.5);
    return later(60_000, { status: 200 });
  });
  service.progress.mockReturnValue(stored('sa', 0));
  addFile('a');
  await pass();
  follower.follow('sa');
  await pass(20_000);
  expect(queries()).toEqual([]);
  follower.queryOnce('sa');
  await pass();
  expect(published('attachment:progress').at(-1)).toEqual({ guid: 'a', value: 0.5, currentBytes: 5 });
  await pass(40_000);
});
