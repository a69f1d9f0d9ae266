const secondsOf = (time: number) => Math.floor(time / 1000);
const secondsUntil = (date: Date) => Math.max(0, secondsOf(date.getTime()) - secondsOf(Date.now()));
const write = (seconds: number) => [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60].join(':');

/** The hours, minutes and seconds until `date`: "0:5:9". */
export const timeLeft = (date: Date): string => write(secondsUntil(date));

/**
 * Calls `tick` every second with the time left until `date`, then with false. Returns a function that stops it. Each
 * tick reads the clock, because browsers throttle timers in background tabs.
 */
export function startCountDownTimer(date: Date, tick: (left: string | false) => void): () => void {
  const timer = setInterval(() => {
    const left = secondsUntil(date);
    tick(write(left));
    if (left > 0) return;
    clearInterval(timer);
    tick(false);
  }, 1000);
  return () => clearInterval(timer);
}
