/**
 * Calls `tick` every second with the time left until `date` ("0:5:9"), then with false. Returns a function that stops
 * it. Each tick reads the clock, because browsers throttle timers in background tabs.
 */
export function startCountDownTimer(date: Date, tick: (left: string | false) => void): () => void {
  const secondsOf = (time: number) => Math.floor(time / 1000);
  const timer = setInterval(() => {
    const left = Math.max(0, secondsOf(date.getTime()) - secondsOf(Date.now()));
    tick([Math.floor(left / 3600), Math.floor(left / 60) % 60, left % 60].join(':'));
    if (left > 0) return;
    clearInterval(timer);
    tick(false);
  }, 1000);
  return () => clearInterval(timer);
}
