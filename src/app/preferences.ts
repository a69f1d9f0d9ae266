import { provide } from './App';

/** The persistent values of the client. A room adds the keys that it writes. */
export interface Preferences {
  token?: string | false;
  authKey?: string | false;
  keepLoggedIn?: boolean;
  emailAddress?: string;
}

declare module './App' {
  interface Application {
    /** The record of the current portal (in a host frame and on phones: the one that belongs to no portal). */
    getPref(): Preferences;
    setPref(values: Partial<Preferences>): void;
    /** The record that belongs to no portal, whatever the scope. */
    getUniPref(): Preferences;
    setUniPref(values: Partial<Preferences>): void;
  }
}

const record: Preferences = {};
provide({
  getPref: () => ({ ...record }),
  setPref: (values) => void Object.assign(record, values),
  getUniPref: () => ({ ...record }),
  setUniPref: (values) => void Object.assign(record, values),
});
