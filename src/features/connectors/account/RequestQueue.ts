import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';

/** How many milliseconds a request may be put off by its provider, before the refusal is its answer. */
const patience = 60_000;
/** Milliseconds before the first repetition, if the provider does not say how long to wait. Each further one doubles them. */
const firstPause = 1000;

/**
 * The requests of one account. No more are under way than the provider takes at once. The newest goes first, because the
 * user waits for it, whereas whole trees of folders are read in the background. What the provider refuses for the moment,
 * it has not carried out: that is sent again when the provider says so, and until then, nothing else that waits is sent.
 */
export class RequestQueue {
  private underWay = 0;
  private readonly waiting: Array<() => void> = [];
  private pausedUntil = 0;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly limit = Number.POSITIVE_INFINITY) {}

  async run<T>(send: () => Promise<ConnectorAnswer<T>>): Promise<ConnectorAnswer<T>> {
    // A new request is tried even during a pause: other tabs may be done by now.
    if (this.underWay < this.limit) this.underWay++;
    else await this.turn();
    const giveUpAt = performance.now() + patience;
    for (let pause = firstPause; ; pause *= 2) {
      const answer = await send();
      this.underWay--;
      const retryAfter = answer.error && answer.retryAfter;
      const resumeAt = performance.now() + (retryAfter || pause);
      const isFinal = retryAfter === undefined || resumeAt > giveUpAt;
      if (!isFinal) this.pausedUntil = Math.max(this.pausedUntil, resumeAt);
      const turn = isFinal ? undefined : this.turn();
      this.startWaiting();
      if (!turn) return answer;
      await turn;
    }
  }

  /** Lets everything go on that waits. Call it when the connection has ended, so that nothing is sent any more. */
  release(): void {
    clearTimeout(this.timer);
    this.pausedUntil = 0;
    this.underWay += this.waiting.length;
    for (const start of this.waiting.splice(0)) start();
  }

  private turn(): Promise<void> {
    return new Promise((start) => this.waiting.push(start));
  }

  private startWaiting(): void {
    clearTimeout(this.timer);
    if (this.waiting.length === 0) return;
    const pause = this.pausedUntil - performance.now();
    if (pause > 0) this.timer = setTimeout(() => this.startWaiting(), pause);
    else
      while (this.underWay < this.limit && this.waiting.length > 0) {
        this.underWay++;
        this.waiting.pop()!();
      }
  }
}
