/**
 * Runs `action` once no other window runs one under this name. A page served over plain HTTP has no locks, and some frames
 * may not use them: those go without.
 */
export async function whileLocked<T>(name: string, action: () => Promise<T>): Promise<T> {
  const locks = globalThis.navigator?.locks;
  return locks ? locks.request(name, action).catch(action) : action();
}
