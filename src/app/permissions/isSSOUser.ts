import { App } from '../App';
import '../preferences/preferences';

declare module '../preferences/preferences' {
  interface Preferences {
    /** The session came from a single sign-on. */
    ssouser?: boolean;
  }
}

/** Whether the user signed in elsewhere; name and password are then changed there too. */
export const isSSOUser = (): boolean => App.getPref().ssouser === true;
