import { startCountDownTimer, timeLeft } from '#base/dates/startCountDownTimer';

const day = 86_400_000;

/** The time until a meeting that starts within a day. */
export class CountDown {
  /** Such as "2:5:9". False once the meeting has started, and undefined if there is no count-down. */
  left: string | false | undefined;
  private stopTimer: (() => void) | undefined;

  constructor(private readonly onTick: () => void) {}

  startFor(start: number): void {
    this.stop();
    const wait = start - Date.now();
    if (!(wait >= 0 && wait <= day)) return;
    this.left = timeLeft(new Date(start));
    this.stopTimer = startCountDownTimer(new Date(start), (left) => {
      this.left = left;
      this.onTick();
    });
  }

  stop(): void {
    this.stopTimer?.();
    this.left = undefined;
  }
}
