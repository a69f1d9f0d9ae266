const uploadLimit = 3;
/** The retries of a chunk in the slot that it holds, and in all. The later ones start from the back of the queue. */
const instantRetry = 10;
const totalRetry = 20;
const retryDelay = 3000;
/** Spreads the starts of a file's chunks. The service may rely on this pacing. */
const startDelay = (index: number) => 150 * (index % 10);

export interface PostResult {
  isStored: boolean;
  /** Ends the wait after a failed post early. */
  readyToRetry?: Promise<void>;
}

export interface ChunkJob {
  /** The chunk's position in its file's plan. */
  index: number;
  /** Shared by all chunks of a file. */
  signal: AbortSignal;
  /** Must not reject, and must resolve promptly when `signal` aborts. */
  post(): Promise<PostResult>;
}

interface Entry extends ChunkJob {
  retries: number;
  resolve(isStored: boolean): void;
}

/** Posts the chunks of all files in the order of their arrival, three at a time, and retries those that fail. */
export class ChunkQueue {
  private readonly entries: Entry[] = [];
  private workers = 0;

  /** Resolves with false if the chunk has failed for good or was aborted. */
  send(job: ChunkJob): Promise<boolean> {
    return new Promise((resolve) => {
      this.entries.push({ ...job, retries: 0, resolve });
      if (this.workers < uploadLimit) void this.work();
    });
  }

  private async work(): Promise<void> {
    this.workers++;
    for (let entry = this.entries.shift(); entry; entry = this.entries.shift()) {
      const outcome = await takeTurn(entry);
      if (outcome === 'requeue') this.entries.push(entry);
      else entry.resolve(outcome === 'stored');
    }
    this.workers--;
  }
}

/** Everything that a chunk does while it holds a slot. */
async function takeTurn(entry: Entry): Promise<'stored' | 'requeue' | 'lost'> {
  const { index, signal, post } = entry;
  await pause(startDelay(index), signal);
  while (!signal.aborted) {
    const { isStored, readyToRetry } = await post();
    if (isStored) return 'stored';
    await pause(retryDelay, signal, readyToRetry);
    entry.retries++;
    if (entry.retries > totalRetry) break;
    if (entry.retries > instantRetry) return 'requeue';
  }
  return 'lost';
}

/** Resolves after `delay` milliseconds, or sooner when `signal` aborts or `earlyEnd` resolves. */
export function pause(delay: number, signal: AbortSignal, earlyEnd?: Promise<void>): Promise<void> {
  return new Promise((resolve) => {
    if (signal.aborted) return resolve();
    const end = () => {
      clearTimeout(timer);
      signal.removeEventListener('abort', end);
      resolve();
    };
    const timer = setTimeout(end, delay);
    signal.addEventListener('abort', end);
    void earlyEnd?.then(end);
  });
}
