/** Milliseconds of quiet that are waited for. They grow while changes keep coming, and begin anew after a quiet minute. */
const waits = [100, 1000, 3000, 5000];
const quietMinute = 60_000;

/** Gathers what the real-time channel tells of, so that one question serves a whole burst of changes. */
export class ChangeNotices {
  private readonly guids = new Set<string>();
  private step = 0;
  private last = Number.NEGATIVE_INFINITY;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly ask: (guids: string[]) => void) {}

  add(guid: string): void {
    const now = Date.now();
    this.step = now - this.last > quietMinute ? 0 : Math.min(this.step + 1, waits.length - 1);
    this.last = now;
    this.guids.add(guid);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.askForAll(), waits[this.step]);
  }

  destroy(): void {
    clearTimeout(this.timer);
  }

  private askForAll(): void {
    const guids = [...this.guids];
    this.guids.clear();
    this.ask(guids);
  }
}
