import type { ContactRecord } from '#service/user/ContactRecord';

/** An entry of the contacts cache. Each alias of a contact is an entry of its own. */
export interface UserContact extends Omit<ContactRecord, 'emailAddress'> {
  email: string;
  /** "master" for a contact's own address, "device" for the phone's address book, else the alias's status. */
  status: string;
}

/** An entry of the phone's address book, as its contacts plugin returns it. */
export interface DeviceContact {
  displayName?: string | null;
  name?: { givenName?: string; familyName?: string; formatted?: string } | null;
  emails?: Array<{ value: string }> | null;
}

/** The contacts cache. Other features use the functions of `contactNames.ts`, which also work before it has started. */
export interface UserContactsController {
  /** Undefined until they are first read. */
  contacts?: UserContact[] | undefined;
  /** The first entry whose field equals the value exactly. A miss may start a background read of the contacts. */
  getContactByKey<Key extends keyof UserContact>(
    key: Key,
    value: UserContact[Key],
    callback?: (contact: UserContact | false) => void,
  ): UserContact | false;
  getContactName(address: string): string;
  getContactInitials(address: string): string;
  replaceEmailWithName(text: string): string;
  extractEmails(text: string): string[];
  destroy(): void;
}

declare module '#app/App' {
  interface Application {
    /** The same object under both names. */
    userContactsController?: UserContactsController;
    UserContactsController?: UserContactsController;
  }
}
