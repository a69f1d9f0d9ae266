import { App } from '#app/App';
import '#app/preferences/preferences';
import { recordOf } from '#base/recordOf';
import { MessagingAPI } from './MessagingAPI';

/**
 * The answers that outlive the page, by their key in the preferences. A service adds its own:
 * `declare module './storedAnswer' { interface StoredAnswers { contactlist: ResultPage<ContactRecord> } }`
 */
export interface StoredAnswers {}

declare module '#app/preferences/preferences' {
  interface Preferences extends Partial<Record<keyof StoredAnswers, string | false>> {}
}

export interface StoredAnswer<T> {
  /** The stored answer while it is fresh and belongs to the portal and user that ask. */
  read(): T | undefined;
  /** Stores a successful answer, which gets the time as its `timestamp`. */
  write(answer: T): void;
}

interface StoredOptions<T> {
  /** Milliseconds for which the answer is fresh; without it, until another replaces it. */
  lifetime?: number;
  /** The signed-in address, for answers about a user. While it is given but not known, nothing is read or stored. */
  user?: string | false | undefined;
  /** For answers of the directory, which belong to no portal. */
  base?: 'central';
  /** Whether the stored answer is the one asked for. */
  fits?(answer: T): boolean;
}

/**
 * The place of one answer in the preferences. Take it when the request goes out, for its owner is fixed then: an answer
 * that comes after another user signed in is not taken for theirs.
 *
 *     const stored = storedAnswer('contactlist', { lifetime: 86_400_000, user: address });
 *     const known = stored.read();
 *     ...
 *     stored.write(answer);
 */
export function storedAnswer<K extends keyof StoredAnswers>(
  key: K,
  options: StoredOptions<StoredAnswers[K]> = {},
): StoredAnswer<StoredAnswers[K]> {
  const { lifetime, base, fits } = options;
  const owner = base === 'central' ? '' : `${MessagingAPI.vpsUrl} ${options.user ?? ''}`;
  const isUserUnknown = 'user' in options && !options.user;
  // a page opened with a temporary session may belong to anybody
  const isTemporary = base !== 'central' && App.launchParameter?.('t') !== undefined;
  const isClosed = isUserUnknown || isTemporary;

  return {
    read() {
      if (isClosed) return undefined;
      const { storedFor, ...answer } = recordOf(App.getPref()[key]);
      const isFresh = lifetime === undefined || Number(answer.timestamp) + lifetime > Date.now();
      return storedFor === owner && isFresh && (fits?.(answer as never) ?? true) ? (answer as never) : undefined;
    },
    write(answer) {
      const record: object = answer;
      if (isClosed || Object.keys(record).length === 0) return;
      if (lifetime !== undefined) Object.assign(record, { timestamp: Date.now() });
      App.setPref({ [key]: JSON.stringify({ ...record, storedFor: owner }) });
    },
  };
}
