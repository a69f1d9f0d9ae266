import { type ProviderName, preferencesSaved } from '#app/preferences/preferences';
import { connectedAccounts, type OauthTokenRecord, storedToken } from '../storedTokens';

/** Milliseconds between two looks at a token that another tab has reserved. */
const pollInterval = 100;
/** How many milliseconds a spent token stays reserved. Its successor can take seconds to reach a busy tab's storage. */
const spentReservation = 10_000;

export interface Reservation {
  record: OauthTokenRecord;
  release(isSpent: boolean): void;
}

/**
 * Reserves the stored refresh token, which all tabs share and which is good only once. While another tab holds it, waits
 * for its release or its successor. If no record is stored, takes this tab's own, `held`: a tab that opened the sign-in
 * page has removed it. Resolves to undefined if the account was disconnected or `signal` has aborted.
 */
export async function reserveRefreshToken(
  provider: ProviderName,
  held: OauthTokenRecord,
  signal: AbortSignal,
): Promise<Reservation | undefined> {
  for (;;) {
    // Also waits until another tab's write is decrypted.
    await preferencesSaved();
    if (signal.aborted || !connectedAccounts().includes(provider)) return undefined;
    const record = storedToken(provider) ?? held;
    // The end of the token tells it from others without revealing it.
    const unlock = await tryLock(`refresh:${provider}:${record.refresh_token?.slice(-12)}`);
    if (unlock) return { record, release: (isSpent) => (isSpent ? setTimeout(unlock, spentReservation) : unlock()) };
    await new Promise((resolve) => setTimeout(resolve, pollInterval));
  }
}

/** Resolves to the function that releases the lock, or to undefined if the lock is taken. */
function tryLock(name: string): Promise<(() => void) | undefined> {
  return new Promise((resolve) => {
    // A page served over plain HTTP has no locks, and some frames may not use them.
    const goWithout = () => resolve(() => {});
    const locks = globalThis.navigator?.locks;
    if (!locks) return goWithout();
    const hold = (lock: Lock | null) => (lock ? new Promise<void>((unlock) => resolve(unlock)) : resolve(undefined));
    locks.request(name, { ifAvailable: true }, hold).catch(goWithout);
  });
}
