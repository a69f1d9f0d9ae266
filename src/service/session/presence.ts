import { isSeparate } from '#app/preferences/preferences';

/** Held by each page on which a user is signed in or signing in. The browser releases it when the page is closed. */
const lockName = 'signed in';
/** Milliseconds that a sign-out waits for the user's other tabs, which may have to save first. */
const longestWait = 2000;

let ownLock = lockName;
let leave = () => {};
let hasLeft: Promise<unknown> | undefined;

/** `owner` is the label of the user, once it is known. A separate window shares nothing with the tabs. */
export function holdPresence(owner = ''): void {
  if (isSeparate()) return;
  leave();
  ownLock = `${lockName} ${owner}`;
  const isPresent = new Promise<void>((done) => (leave = done));
  hasLeft = navigator.locks?.request(ownLock, { mode: 'shared' }, () => isPresent).catch(() => {});
}

export async function endPresence(): Promise<void> {
  leave();
  await hasLeft;
}

/** Call it after a sign-out here, which the user's other tabs follow. Resolves once they have. */
export async function othersLeft(): Promise<void> {
  const signal = AbortSignal.timeout(longestWait);
  await navigator.locks?.request(ownLock, { signal }, () => {}).catch(() => {});
}

/**
 * Whether a user is signed in on any tab, or the user with this label. True if that can't be known: a page served over
 * plain HTTP has no locks, and some frames may not use them.
 */
export async function isAnyonePresent(owner = ''): Promise<boolean> {
  const locks = await navigator.locks?.query().catch(() => undefined);
  return locks?.held?.some(({ name }) => name?.startsWith(`${lockName} ${owner}`)) ?? true;
}
