/**
 * Tells every second how much time is left until `date`, as hours, minutes and seconds ("0:5:9"), and false at the end.
 * Returns what stops it. It reads the clock, since a hidden page gets its seconds late.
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
