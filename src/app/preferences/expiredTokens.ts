import { recordOf } from '#base/recordOf';
import { getPref, setPref } from './preferences';

export interface ExpiredTokenMembers {
  /** Whether a session token from the URL has already been exchanged. */
  getExpiredToken(token: string): boolean;
  /** Records an exchanged token, so that a bookmarked URL does not reuse it. */
  addExpiredToken(token: string): void;
}

declare module './preferences' {
  interface Preferences {
    /** The most recently exchanged tokens, as the keys of a record or of its JSON. */
    expiredToken?: string | Record<string, true>;
  }
}

function tokens(): string[] {
  const { expiredToken = {} } = getPref();
  return Object.keys(typeof expiredToken === 'string' ? recordOf(expiredToken) : expiredToken);
}

export const expiredTokenMembers: ExpiredTokenMembers = {
  getExpiredToken: (token) => tokens().includes(token),
  addExpiredToken(token) {
    const latest = [...tokens(), token].slice(-20).map((used) => [used, true]);
    setPref({ expiredToken: JSON.stringify(Object.fromEntries(latest)) });
  },
};
