/**
 * Runs `action` once no other window runs one under this name. A page served over plain HTTP has no locks, and some frames
 * may not use them: those go without.
 */
export async function whileLocked<T>(name: string, action: () => Promise<T>): Promise<T> {
  let result: Promise<T> | undefined;
  const run = () => (result = action());
  // a failure of the action itself must not run it again
  await globalThis.navigator?.locks?.request(name, run).catch(() => {});
  return result ?? run();
}
