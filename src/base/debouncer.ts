/** Puts a function off until its calls have paused for so many milliseconds, 200 by default. It runs as called last. */
export function debouncer<This, Args extends unknown[]>(run: (this: This, ...args: Args) => void, delay = 0) {
  let waiting: ReturnType<typeof setTimeout> | undefined;
  return function (this: This, ...args: Args): void {
    clearTimeout(waiting);
    waiting = setTimeout(() => run.apply(this, args), delay || 200);
  };
}
