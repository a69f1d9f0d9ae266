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

/** Waits for the links and unlinks under way. Resolves with false if one was refused, which the user has been told. */
export const whenLinked = async (): Promise<boolean> => (await Promise.all(pending)).every(Boolean);
