import { App } from '#app/App';
import { vent } from '#base/bus';
import { isSameAddress } from '#base/isSameAddress';
import { extractEmails, getContactInitials, getContactName, replaceEmailWithName } from '#model/people/contactNames';
import type { UserContactsController as ContactsCache, UserContact } from '#model/people/UserContact';
import { ownAddress } from '#service/session/storedSession';
import { storedAnswer } from '#service/transport/storedAnswer';
import { deviceEntries, organizeRawData } from './contactEntries';
import { readAllContacts } from './readAllContacts';

declare module '#service/transport/storedAnswer' {
  interface StoredAnswers {
    /** The whole contacts cache. */
    contacts: { entries: UserContact[] };
  }
}

type Callback = (contacts: UserContact[]) => void;

const storedCopy = () => storedAnswer('contacts', { user: ownAddress() });

/** Keeps the user's contacts in memory and in the preferences, so that names and suggestions need no request. */
export class UserContactsController implements ContactsCache {
  readonly getContactName = getContactName;
  readonly getContactInitials = getContactInitials;
  readonly replaceEmailWithName = replaceEmailWithName;
  readonly extractEmails = extractEmails;

  contacts: UserContact[] | undefined;
  private download: AbortController | undefined;
  private waiting: Callback[] = [];
  /** Lookups that have missed before. They start no further download. */
  private readonly misses = new Set<string>();

  constructor() {
    vent.on('getall:usercontacts', this.getAll, this);
    vent.on('get:device:contacts', this.getDeviceContact, this);
    vent.on('reset:usercontacts', this.reset, this);
  }

  getContactByKey<Key extends keyof UserContact>(
    key: Key,
    value: UserContact[Key],
    callback?: (contact: UserContact | false) => void,
  ): UserContact | false {
    const isSame = key === 'email' ? isSameAddress : Object.is;
    const contact = this.cached()?.find((entry) => isSame(entry[key], value)) ?? false;
    if (!contact) this.onMiss(`${key} ${value}`);
    callback?.(contact);
    return contact;
  }

  destroy(): void {
    vent.destroy(this);
    this.reset();
  }

  /** Calls back at once if the cache is filled, and refreshes it in either case. */
  private getAll(callback?: Callback): void {
    const contacts = this.cached();
    if (contacts) callback?.([...contacts]);
    else if (callback) this.waiting.push(callback);
    void this.refresh();
  }

  private getDeviceContact(callback: Callback): void {
    vent.pub('get:mobile:contacts', (addressBook) => callback(deviceEntries(addressBook)));
  }

  private cached(): UserContact[] | undefined {
    this.contacts ??= storedCopy().read()?.entries;
    return this.contacts;
  }

  /** The person may have become a contact since the last download. */
  private onMiss(lookup: string): void {
    if (this.misses.has(lookup) || !App.sessionToken) return;
    this.misses.add(lookup);
    void this.refresh();
  }

  /** Replaces memory and the stored copy together, and only with a complete list. */
  private async refresh(): Promise<void> {
    if (this.download) return;
    this.download = new AbortController();
    const stored = storedCopy();
    const answer = await readAllContacts(this.download.signal);
    this.download = undefined;
    if (answer.responseStatus) App.log(`The contacts could not be read: ${answer.responseStatus.errorCode}`);
    else {
      this.contacts = organizeRawData(answer.results);
      stored.write({ entries: this.contacts });
    }
    for (const callback of this.waiting.splice(0)) callback([...(this.contacts ?? [])]);
  }

  private reset(): void {
    this.download?.abort();
    this.download = undefined;
    this.contacts = undefined;
    this.waiting = [];
    this.misses.clear();
  }
}
