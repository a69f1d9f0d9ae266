import { getPref, setPref } from './preferences';

export interface ExpiredTokenMembers {
  /** Whether a session token from the URL has already been exchanged. */
  getExpiredToken(token: string): boolean;
  /** Records an exchanged token, so that a bookmarked URL does not reuse it. */
  addExpiredToken(token: string): void;
}

declare module './preferences' {
  interface Preferences {
    /** The most recently exchanged tokens, separated by spaces. */
    expiredToken?: string;
  }
}

const tokens = () => getPref().expiredToken?.split(' ') ?? [];

export const expiredTokenMembers: ExpiredTokenMembers = {
  getExpiredToken: (token) => tokens().includes(token),
  addExpiredToken: (token) => setPref({ expiredToken: [...tokens(), token].slice(-20).join(' ') }),
};
