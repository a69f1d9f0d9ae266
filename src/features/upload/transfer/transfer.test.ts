import { expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { fakeDevice } from '#app/testing/fakeDevice';
import { vent } from '#base/bus';
import { Upload } from '#model/files/Upload';
import type { ChunkPost, ChunkResponse } from '#service/attachments/postChunk';
import { addFile, later, pass, useEngine } from '../testing/useEngine';

const { service, posted, published, asksBeforeLeaving } = useEngine();

const values = () => published('attachment:progress').map(({ value }) => value);

const untilAborted = ({ signal }: ChunkPost) =>
  new Promise<ChunkResponse>((resolve) => signal?.addEventListener('abort', () => resolve({ status: 0 })));

it('posts three chunks at a time in the order of arrival, each after its start delay', async () => {
  const start = Date.now();
  const starts: string[] = [];
  service.post.mockImplementation(({ address }) => {
    starts.push(`${address} at ${Date.now() - start}`);
    return later(1000, { status: 200 });
  });
  addFile('a', 35);
  addFile('b', 20);
  await pass(1500);
  expect(starts).toEqual([
    'a/1 at 0',
    'a/2 at 150',
    'a/3 at 300',
    expect.stringMatching(/^b\/1 at 115[01]$/),
    'a/4 at 1450',
    'b/2 at 1450',
  ]);
  expect(service.post.mock.calls.map(([{ bytes }]) => bytes.size)).toEqual([10, 10, 10, 10, 5, 10]);
  expect(service.post.mock.lastCall?.[0].fields).toEqual({ attachmentGuid: 'sb', chunkNumber: 2 });
  expect([Upload.clean, asksBeforeLeaving()]).toEqual([false, true]);

  await pass(1000);
  expect(published('attachment:uploaded')).toEqual(['a', 'b']);
  expect(published('all:attachments:uploaded')).toHaveLength(1);
  expect([Upload.clean, asksBeforeLeaving(), vi.getTimerCount()]).toEqual([true, false, 0]);
  expect(Upload.recordOf('sa')).toMatchObject({ completed: true, file: undefined, attachmentData: undefined });
});

it('publishes progress at most once a second, never lower than before, and 1 only after a chunk is stored', async () => {
  const responses: ChunkResponse[] = [
    { status: 201 },
    { status: 200, responseStatus: { errorCode: '200', message: '' } },
    { status: 200 },
  ];
  service.post.mockImplementation(async ({ onProgress }) => {
    for (let tenth = 1; tenth <= 10; tenth++) onProgress?.(await later(190, tenth / 10));
    return responses.shift()!;
  });
  addFile('a');
  await pass(11_600);
  expect(values()).toEqual([0, 0.5, 0.999]);
  await pass(200);
  expect(values()).toEqual([0, 0.5, 0.999, 1]);
});

it('gives a chunk up after 21 posts, with one alert for its file, while other files go on', async () => {
  service.post.mockImplementation(async ({ address }) => ({ status: address.startsWith('<i>') ? 500 : 200 }));
  addFile('<i>', 40);
  addFile('b');
  await pass(32_000);
  expect(published('attachment:uploaded')).toEqual([]);
  await pass(3000);
  expect(published('attachment:uploaded')).toEqual(['b']);

  await pass(200_000);
  expect(posted().filter((address) => address === '<i>/1')).toHaveLength(21);
  expect(posted().filter((address) => address === '<i>/4').length).toBeLessThan(21);
  expect(published('attachment:error')).toEqual(['<i>']);
  expect(published('alert:event')).toMatchObject([
    {
      title: 'Attachment upload error',
      text: 'The file <i> has failed to upload. Please try to remove the file or upload the file again.',
    },
  ]);
  expect(vi.getTimerCount()).toBe(0);
});

it.each<[string, ChunkResponse]>([
  ['status 401', { status: 401 }],
  ['code 811', { status: 400, responseStatus: { errorCode: '811', message: '' } }],
])('renews the session once for posts refused with %s, and repeats them without waiting', async (_, refusal) => {
  service.post.mockImplementation(() => later(400, App.sessionToken === 'token' ? refusal : { status: 200 }));
  addFile('a', 30);
  await pass(1200);
  expect(service.renew).toHaveBeenCalledOnce();
  expect(published('attachment:uploaded')).toEqual(['a']);
});

it('frees the slots of a removed file at once, and posts none of its chunks again', async () => {
  service.post.mockImplementationOnce(async () => ({ status: 500 })).mockImplementationOnce(untilAborted);
  addFile('a', 50);
  addFile('b');
  await pass(200);
  vent.pub('remove:attachment', 'a');
  await pass(1);
  expect(published('attachment:uploaded')).toEqual(['b']);
  await pass(60_000);
  expect(posted()).toEqual(['a/1', 'a/2', 'b/1']);
  expect(published('alert:event')).toEqual([]);
});

it('on iOS asks the service every 12 seconds after the last post began, and completes by its word', async () => {
  fakeDevice({ platform: 'iOS' });
  const stored = (uploadedBytes: number) => ({
    attachmentProgresses: [{ attachmentGuid: 'sa', uploadedBytes, totalBytes: 20 }],
  });
  service.post.mockImplementation(untilAborted);
  service.progress.mockReturnValueOnce(stored(10)).mockReturnValueOnce(stored(5)).mockReturnValueOnce(stored(20));
  addFile('a', 20);
  await pass(12_100);
  expect(service.progress).not.toHaveBeenCalled();
  await pass(24_100);
  expect(values()).toEqual([0, 0.5, 1]);
  expect([Upload.clean, vi.getTimerCount()]).toEqual([true, 0]);
});

it('reads a file of the phone app chunk by chunk, and treats a failed read as a failed post', async () => {
  let reads = 0;
  vi.stubGlobal(
    'FileReader',
    class {
      result?: ArrayBuffer;
      onload = () => {};
      onerror = () => {};
      readAsArrayBuffer({ length }: { length: number }) {
        this.result = new ArrayBuffer(length);
        this[reads++ === 0 ? 'onerror' : 'onload']();
      }
    },
  );
  const file = { slice: (start: number, end: number) => ({ length: end - start }) } as unknown as Blob;
  addFile('a', 7, { file });
  await pass(2900);
  expect(posted()).toEqual([]);
  await pass(200);
  expect(service.post.mock.lastCall?.[0].bytes).toMatchObject({ size: 7, type: 'application/octet-stream' });
  expect(published('attachment:uploaded')).toEqual(['a']);
});

it('gives up a file that the browser can no longer read, and goes on if it was away for a moment', async () => {
  const fileOnDisk = (readableAfter: number) => {
    const start = Date.now();
    const arrayBuffer = async () => {
      if (Date.now() - start < readableAfter) throw new DOMException('', 'NotReadableError');
      return new ArrayBuffer(1);
    };
    const slice = () => Object.assign(new Blob(['x']), { arrayBuffer });
    return Object.assign(new Blob(), { slice });
  };
  service.post.mockImplementation(async ({ bytes }) => ({
    status: await bytes.arrayBuffer().then(
      () => 200,
      () => 0,
    ),
  }));
  addFile('changed', 50, { file: fileOnDisk(Number.POSITIVE_INFINITY) });
  addFile('unplugged', 10, { file: fileOnDisk(4000) });
  addFile('letter');
  await pass(3500);
  expect([published('attachment:error'), published('attachment:uploaded')]).toEqual([['changed'], ['letter']]);
  await pass(10_000);
  expect([published('attachment:error'), published('attachment:uploaded')]).toEqual([
    ['changed'],
    ['letter', 'unplugged'],
  ]);
});

it('stops everything at sign-out, without an alert', async () => {
  service.post.mockImplementation(untilAborted);
  addFile('a', 50);
  await pass(200);
  service.preCreate.mockReturnValueOnce(later(50, { responseStatus: { errorCode: '800', message: 'No' } }));
  addFile('b');
  await pass();
  vent.pub('session:end');
  await pass(100);
  expect([vi.getTimerCount(), Upload.fileData.size, Upload.fileHash.size]).toEqual([0, 0, 0]);
  expect([Upload.clean, asksBeforeLeaving()]).toEqual([true, false]);
  expect(posted()).toEqual(['a/1', 'a/2']);
  expect([...published('alert:event'), ...published('all:attachments:uploaded')]).toEqual([]);
});
