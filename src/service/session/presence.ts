/** Held by each page on which a user is signed in or signing in. The browser releases it when the page is closed. */
const lockName = 'signed in';

let leave = () => {};
let hasLeft: Promise<unknown> | undefined;

export function holdPresence(): void {
  leave();
  const isPresent = new Promise<void>((done) => (leave = done));
  hasLeft = navigator.locks?.request(lockName, { mode: 'shared' }, () => isPresent).catch(() => {});
}

export async function endPresence(): Promise<void> {
  leave();
  await hasLeft;
}

/**
 * Whether a user is signed in on any tab. True if that can't be known: a page served over plain HTTP has no locks, and
 * some frames may not use them.
 */
export async function isAnyonePresent(): Promise<boolean> {
  const locks = await navigator.locks?.query().catch(() => undefined);
  return locks?.held?.some(({ name }) => name === lockName) ?? true;
}
