import type { UserContact } from '#model/people/UserContact';

declare module '#base/bus' {
  interface AppEvents {
    /** Fills the contacts cache. Calls back at once when it is filled already, else after the download. */
    'getall:usercontacts': [callback?: (contacts: UserContact[]) => void];
    /** The contacts have been downloaded. What shows names draws them again. */
    'usercontacts:update': [];
    /** The phone's address book, one entry for each address. These entries never enter the cache. */
    'get:device:contacts': [callback: (contacts: UserContact[]) => void];
  }
}
