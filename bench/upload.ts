// Uploading a file of 1 GB. The baseline posts the same plan with three bare `fetch` loops that keep the start delays.
// UPLOAD_BYTES and UPLOAD_ROUNDS make a quicker run.
import { createHash, randomBytes } from 'node:crypto';
import { mkdtemp, open, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import type { Seen } from '../portal/control.ts';
import { addFiles, nextEvent, startMessage, tokenOf } from '../tests/upload/steps.ts';
import { type Bench, elapsedTime, type Measurement, signIn } from './support/bench.ts';

const fileSize = Number(process.env.UPLOAD_BYTES ?? 1_000_000_000);
const rounds = Number(process.env.UPLOAD_ROUNDS ?? 3);
const megabyte = 1_000_000;

interface DiskFile {
  path: string;
  sha256: string;
}

type Uploader = (page: Page, file: DiskFile, messageGuid: string) => Promise<void>;

async function writeRandomFile(path: string): Promise<DiskFile> {
  const hash = createHash('sha256');
  const handle = await open(path, 'w');
  for (let written = 0; written < fileSize; written += 10 * megabyte) {
    // The last block may be shorter: 25 MB are written as 10, 10 and 5. Hashing block by block
    // means that the whole file is never in memory, and the digest needs no second read.
    const block = randomBytes(Math.min(10 * megabyte, fileSize - written));
    hash.update(block);
    await handle.appendFile(block);
  }
  await handle.close();
  return { path, sha256: hash.digest('hex') };
}

const uploadWithApp: Uploader = async (page, { path }) => {
  // Listening starts before the file is added, so a fast upload cannot finish unnoticed. The call
  // to `uploaded` then does the waiting.
  const uploaded = await nextEvent(page, 'attachment:uploaded');
  await addFiles(page, [path]);
  await uploaded();
};

const uploadWithFetch: Uploader = async (page, { path }, messageGuid) => {
  // The page's own script needs a `File` to slice, and a file input provides one from a path
  // without passing the bytes through `evaluate`.
  const input = await page.evaluateHandle(() =>
    Object.assign(document.body.appendChild(document.createElement('input')), { type: 'file' }),
  );
  await input.asElement().setInputFiles(path);
  await input.evaluate(
    async (field, { messageGuid, token }) => {
      const file = field.files![0]!;
      const post = (address: string, body: BodyInit) =>
        fetch(address, { method: 'POST', headers: { 'X-vp-session-token': token }, body }).then((one) => one.json());
      const attachmentPlaceholders = [{ fileName: file.name, totalBytesLength: file.size }];
      const plan = await post(
        '/svc/acme/api/v1/attachments/precreate',
        JSON.stringify({ messageGuid, attachmentPlaceholders }),
      );
      const { attachmentGuid, chunks } = plan.attachmentPlaceholders[0];
      // The three loops share this one iterator. Each takes the next chunk when it is free, so no
      // chunk is posted twice.
      const queue = chunks.entries();
      const loop = async () => {
        for (const [index, { chunkNumber, byteStartIndex, byteEndIndex, uploadUri }] of queue) {
          // The delay grows with the position within each group of ten: chunk 0 starts at once,
          // chunk 9 waits 1,350 ms and chunk 10 starts at once again.
          await new Promise((resolve) => setTimeout(resolve, 150 * (index % 10)));
          const form = new FormData();
          // `slice` leaves out the byte at its second argument, so `byteEndIndex` is used as an
          // exclusive end.
          form.append('upload', file.slice(byteStartIndex, byteEndIndex));
          form.append('attachmentGuid', attachmentGuid);
          form.append('chunkNumber', chunkNumber);
          await post(uploadUri, form);
        }
      };
      await Promise.all([loop(), loop(), loop()]);
    },
    { messageGuid, token: await tokenOf(page) },
  );
};

/** The resident memory of a process in megabytes; 0 if it has ended. Needs Linux. */
async function residentMemory(processId: number): Promise<number> {
  const status = await readFile(`/proc/${processId}/status`, 'utf8').catch(() => '');
  // Linux reports this value in units of 1,024 bytes, while a megabyte here is 1,000,000 bytes:
  // 500,000 kB become 512 MB.
  return (Number(/VmRSS:\s*(\d+)/.exec(status)?.[1] ?? 0) * 1024) / megabyte;
}

/** How far the resident memory of the browser's processes rises during `action`, in megabytes; NaN if unknown. */
async function peakMemoryGrowth(page: Page, action: () => Promise<void>): Promise<number> {
  const session = await page.context().browser()!.newBrowserCDPSession();
  const total = async () => {
    const { processInfo } = await session.send('SystemInfo.getProcessInfo');
    const sizes = await Promise.all(processInfo.map(({ id }) => residentMemory(id)));
    // A sum of 0 means that no process could be read, as on a system without `/proc`. NaN then
    // passes through `Math.max` and the subtraction, so the result shows as unknown and not as no
    // growth.
    return sizes.reduce((sum, size) => sum + size, 0) || Number.NaN;
  };
  const before = await total();
  let peak = before;
  // `done` yields true and `wait` yields undefined, so the loop below takes a sample about every
  // 100 ms until the action ends. If the action fails, the race rejects and the error reaches the
  // caller. A peak between two samples goes unseen.
  const done = action().then(() => true);
  while (!(await Promise.race([done, wait(100)]))) peak = Math.max(peak, await total());
  await session.detach();
  return peak - before;
}

/** In megabytes, after a garbage collection. */
async function scriptHeap(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  // Without the collection, garbage that happens to be left over would count as memory kept.
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize / megabyte;
}

/** Throws unless the service got one pre-create, every chunk once, and the right bytes. */
async function verify({ control }: Bench, { sha256 }: DiskFile): Promise<void> {
  const requests = await control<Seen[]>('GET /requests');
  const preCreates = requests.filter(({ path }) => path.endsWith('/precreate'));
  const posts = requests.filter(({ path }) => path.includes('/upload/chunk/'));
  // The file's id is the next to last segment of a chunk's path: `abc` in `/upload/chunk/abc/7`.
  const stored = await control(`GET /files/${posts[0]?.path.split('/').at(-2)}`);
  if (preCreates.length !== 1 || posts.length !== 40 || stored.sha256 !== sha256)
    throw new Error(`${preCreates.length} pre-creates, ${posts.length} posts, digest ${stored.sha256} for ${sha256}`);
}

async function round(bench: Bench, file: DiskFile, upload: Uploader) {
  // `verify` counts all recorded requests, so those of the previous round have to be gone first.
  await bench.control('POST /reset');
  // The limit is twice the file size, so that the service accepts the file whatever UPLOAD_BYTES
  // says.
  await bench.control('POST /settings', { service: { maxMessageFileSizeBytes: 2 * fileSize } });
  const page = await bench.newPage();
  await signIn(page);
  const messageGuid = await startMessage(page);

  // Sign-in and the new message come before this first reading, so the figures cover the upload
  // alone.
  const heapBefore = await scriptHeap(page);
  let time = 0;
  const memory = await peakMemoryGrowth(page, async () => {
    time = await elapsedTime(() => upload(page, file, messageGuid));
  });
  // The page must still be open here, since this reads its live heap. Checking the stored bytes
  // waits until all figures are taken.
  const heap = (await scriptHeap(page)) - heapBefore;
  await page.context().close();
  await verify(bench, file);
  return { time, memory, heap };
}

type Figures = Awaited<ReturnType<typeof round>>;

/** The best round counts, since a busy machine moves a single one by half. */
const best = (results: Figures[], name: keyof Figures) => Math.min(...results.map((figures) => figures[name]));

export const measure: Measurement = async (bench) => {
  const folder = await mkdtemp(join(tmpdir(), 'upload-bench-'));
  const app: Figures[] = [];
  const bare: Figures[] = [];
  try {
    const file = await writeRandomFile(join(folder, 'Large.bin'));
    for (let count = 0; count < rounds; count++) {
      // Both uploaders take turns on the same file, so a machine that slows down during the run
      // affects both.
      bare.push(await round(bench, file, uploadWithFetch));
      app.push(await round(bench, file, uploadWithApp));
    }
  } finally {
    // The folder is removed even if a round throws, so a failed run leaves no large file behind.
    await rm(folder, { recursive: true });
  }
  const title = `Upload of ${fileSize / megabyte} MB`;
  // Each figure takes its own minimum, so the best time and the best memory may come from
  // different rounds.
  const compared = (name: keyof Figures) => ({ value: best(app, name), baseline: best(bare, name) });
  return [
    // At least 0.9 times the baseline's bytes a second.
    { name: `${title}, time`, unit: 'ms', ...compared('time'), ratioLimit: 1.11 },
    { name: `${title}, peak memory growth`, unit: 'MB', ...compared('memory'), limit: best(bare, 'memory') + 64 },
    { name: `${title}, script heap kept`, unit: 'MB', value: best(app, 'heap'), limit: 2 },
  ];
};
