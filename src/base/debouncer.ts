/** Debounces `run` by `delay` milliseconds (default 200). It runs with the arguments of the last call. */
export function debouncer<This, Args extends unknown[]>(run: (this: This, ...args: Args) => void, delay = 0) {
  let waiting: ReturnType<typeof setTimeout> | undefined;
  return function (this: This, ...args: Args): void {
    clearTimeout(waiting);
    waiting = setTimeout(() => run.apply(this, args), delay || 200);
  };
}
