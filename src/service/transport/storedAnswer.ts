import { App } from '#app/App';
import { getAnswer, setAnswer } from '#app/preferences/preferences';
import { recordOf } from '#base/recordOf';
import { labelOf } from '../session/pageOwner';
import { ownsStoredSession } from '../session/storedSession';

/**
 * The cached responses, by key. Each service adds its own:
 * `declare module './storedAnswer' { interface StoredAnswers { contactlist: ResultPage<ContactRecord> } }`
 */
export interface StoredAnswers {}

export interface StoredAnswer<T> {
  /** Returns the cached response if it has not expired and belongs to the same portal and user. */
  read(): T | undefined;
  /** Caches a successful response. If the entry has a lifetime, also sets the response's `timestamp`. */
  write(answer: T): void;
}

interface StoredOptions<T> {
  /** Milliseconds until the entry expires. If omitted, it never does. */
  lifetime?: number;
  /** Scopes the entry to this email address. If the option is present but falsy, nothing is read or written. */
  user?: string | false | undefined;
  /** For directory responses, which are not scoped to a portal. */
  base?: 'central';
  /** Whether the cached response matches the request. */
  fits?(answer: T): boolean;
}

/**
 * A cached response. Create it when the request is sent: its owner is fixed at creation, so a response that arrives
 * after another user has signed in is not cached as theirs.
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
  const owner = base === 'central' ? '' : labelOf(options.user || '');
  const isUserUnknown = 'user' in options && !options.user;
  // a page opened with a temporary session may belong to a different user
  const isTemporary = base !== 'central' && App.launchParameter?.('t') !== undefined;
  const isDisabled = isUserUnknown || isTemporary || !ownsStoredSession();

  return {
    read() {
      if (isDisabled) return undefined;
      const { storedFor, ...answer } = recordOf(getAnswer(key));
      const isFresh = lifetime === undefined || Number(answer.timestamp) + lifetime > Date.now();
      return storedFor === owner && isFresh && (fits?.(answer as never) ?? true) ? (answer as never) : undefined;
    },
    write(answer) {
      const record: object = answer;
      // the user may have signed out since the request was sent
      if (isDisabled || !ownsStoredSession() || Object.keys(record).length === 0) return;
      if (lifetime !== undefined) Object.assign(record, { timestamp: Date.now() });
      setAnswer(key, JSON.stringify({ ...record, storedFor: owner }));
    },
  };
}
