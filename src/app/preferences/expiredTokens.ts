import { App, provide } from '../App';
import './preferences';

declare module '../App' {
  interface Application {
    /** Whether a session token of the address was exchanged before. */
    getExpiredToken(token: string): boolean;
    /** Remembers an exchanged token, so that a bookmark of its address does not use it again. */
    addExpiredToken(token: string): void;
  }
}

declare module './preferences' {
  interface Preferences {
    /** The last exchanged tokens, divided by blanks. */
    expiredToken?: string;
  }
}

const tokens = () => App.getPref().expiredToken?.split(' ') ?? [];

provide({
  getExpiredToken: (token) => tokens().includes(token),
  addExpiredToken: (token) => App.setPref({ expiredToken: [...tokens(), token].slice(-20).join(' ') }),
});
