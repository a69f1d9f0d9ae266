import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import { Data } from '#service/user/userSettings';
import { addressPattern } from './addressPattern';
import { isOwnAddress } from './isOwnAddress';
import { hasAtSign, trueName } from './trueName';
import type { UserContact } from './UserContact';

const ADDRESS = addressPattern();

interface Named {
  firstName?: string;
  lastName?: string;
  email?: string;
}

/** First and last name; empty when the person has neither. Portals that hide addresses leave the name as it is. */
export function fullName({ firstName, lastName, email }: Named): string {
  const name = [firstName, lastName].filter(Boolean).join(' ');
  return hasAtSign(name) && !App.portalPermissionsManager.isHideEmailEnabled ? trueName(name, email) : name;
}

/** The part of an address before the "@". */
export const localPart = (address: string): string => address.replace(/@.*/, '');

/** Looks a contact up in the cache. Every lookup misses until the cache has started. */
export function getContactByKey<Key extends keyof UserContact>(key: Key, value: UserContact[Key]): UserContact | false {
  return App.userContactsController?.getContactByKey(key, value) ?? false;
}

/** The contact with this address, or the signed-in user, whom the service may leave out of the contacts. */
export function personAt(address: string): Named | undefined {
  const own = isOwnAddress(address) ? Data.settings : undefined;
  return own && fullName(own) ? own : getContactByKey('email', address) || undefined;
}

/** The name of the user or of a contact; empty for anybody else. */
export const knownName = (address: string): string => fullName(personAt(address) ?? {});

/** The display name for an address. It is empty for a contact that has no name. */
export function getContactName(address: string): string {
  const person = personAt(address);
  if (person) return fullName(person);
  return App.portalPermissionsManager.isHideEmailEnabled ? Locale.Message.UNKNOWN_EMAIL : localPart(address);
}

/** The name of the user or of a contact. Anybody else's address, or its first part where the portal hides addresses. */
export const nameOrAddress = (address: string): string =>
  knownName(address) || (App.portalPermissionsManager.isHideEmailEnabled ? localPart(address) : address);

/** The initials of the user or of a contact, or the first two characters of an unknown address. */
export function getContactInitials(address: string): string {
  const person = personAt(address);
  return person ? initialsOf(person) : address.slice(0, 2).toUpperCase();
}

export const initialsOf = ({ firstName, lastName }: Named): string =>
  (firstSign(firstName) + firstSign(lastName)).toUpperCase();

/** A name that was copied from elsewhere may begin with an invisible one. */
const firstSign = (name = '') => /[^\s\p{Default_Ignorable_Code_Point}]/u.exec(name)?.[0] ?? '';

export const extractEmails = (text: string): string[] => text.match(ADDRESS) ?? [];

/** Names are inserted as they are: escape the result, or sanitise it, before it is used as markup. */
export const replaceEmailWithName = (text: string): string => text.replace(ADDRESS, getContactName);
