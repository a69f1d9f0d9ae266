import { isSeparate } from '#app/preferences/preferences';

/** Held by each page on which a user is signed in or signing in. The browser releases it when the page is closed. */
const lockName = 'signed in';
/** Milliseconds that a sign-out waits for the user's other tabs, which may have to save first. */
const longestWait = 2000;

/** Names a lock that this page alone holds, as long as the other one. */
export const pageName = `page ${Math.random()}`;

let ownLock = lockName;
let leave = () => {};
let hasLeft: Promise<unknown> | undefined;

/** `owner` is the label of the user, once it is known. A separate window shares nothing with the tabs. */
export function holdPresence(owner = ''): void {
  if (isSeparate()) return;
  leave();
  ownLock = `${lockName} ${owner}`;
  const isPresent = new Promise<void>((done) => (leave = done));
  const hold = (name: string) => navigator.locks?.request(name, { mode: 'shared' }, () => isPresent).catch(() => {});
  hasLeft = hold(ownLock);
  void hold(pageName);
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

/** The names of the locks that pages hold, if the browser tells. */
export const heldLocks = async (): Promise<string[] | undefined> =>
  (await globalThis.navigator?.locks?.query().catch(() => undefined))?.held?.map(({ name = '' }) => name);

/**
 * Whether a user is signed in on any tab, or the user with this label. True if that can't be known: a page served over
 * plain HTTP has no locks, and some frames may not use them.
 */
export async function isAnyonePresent(owner = ''): Promise<boolean> {
  return (await heldLocks())?.some((name) => name.startsWith(`${lockName} ${owner}`)) ?? true;
}
