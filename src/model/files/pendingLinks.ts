const pending = new Set<Promise<boolean>>();

/** Registers a link or unlink of a draft's file. `outcome` resolves with false if the user's choice was refused. */
export async function trackLink(outcome: Promise<boolean>): Promise<void> {
  pending.add(outcome);
  try {
    await outcome;
  } finally {
    pending.delete(outcome);
  }
}

/**
 * Waits for the links and unlinks under way, and for those that start meanwhile. Resolves with false if one was
 * refused, which the user has been told.
 */
export async function whenLinked(): Promise<boolean> {
  while (pending.size > 0) if ((await Promise.all(pending)).includes(false)) return false;
  return true;
}
