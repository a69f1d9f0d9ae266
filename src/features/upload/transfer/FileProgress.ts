import type { UploadFileRecord } from '#model/files/Upload';
import { publishProgress } from '../records';

const publishInterval = 1000;

/** Publishes a file's progress at the start, then at most once a second until `signal` aborts. It never goes back. */
export class FileProgress {
  /** The bytes of the stored chunks plus those of the posts in flight. */
  private sentBytes = 0;
  private highestBytes = 0;
  /** Runs for one interval after each publish. */
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly record: UploadFileRecord,
    private readonly signal: AbortSignal,
  ) {
    signal.addEventListener('abort', () => clearTimeout(this.timer));
    this.publish();
  }

  /** Returns a function that sets how many bytes one post contributes. */
  countPost(): (bytes: number) => void {
    let counted = 0;
    return (bytes) => {
      this.sentBytes += bytes - counted;
      counted = bytes;
      this.raiseTo(this.sentBytes);
    };
  }

  raiseTo(bytes: number): void {
    this.highestBytes = Math.max(this.highestBytes, bytes);
    if (this.timer === undefined && this.highestBytes !== this.record.currentBytes) this.publish();
  }

  private publish(): void {
    if (this.signal.aborted) return;
    this.timer = setTimeout(() => {
      this.timer = undefined;
      this.raiseTo(this.highestBytes);
    }, publishInterval);
    this.record.currentBytes = this.highestBytes;
    publishProgress(this.record);
  }
}
