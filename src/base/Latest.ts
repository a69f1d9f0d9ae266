/** Work of which only the latest run counts, such as loading what the screen shows. */
export class Latest {
  private run = new AbortController();

  /** Aborts the run before, and returns the signal of the new one. */
  begin(): AbortSignal {
    this.stop();
    this.run = new AbortController();
    return this.run.signal;
  }

  stop(): void {
    this.run.abort();
  }
}
