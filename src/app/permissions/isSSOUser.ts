import { App } from '../App';

declare module '../preferences/preferences' {
  interface Preferences {
    /** The session came from a single sign-on. */
    ssouser?: boolean;
  }
}

/** Single sign-on users change their name and password at their identity provider. */
export const isSSOUser = (): boolean => App.getPref().ssouser === true;
