import { isOwnAddress } from '#model/people/isOwnAddress';
import type { DeviceContact, UserContact } from '#model/people/UserContact';
import type { ContactRecord } from '#service/user/ContactRecord';

/** Each contact, followed by one entry for each of its aliases. The user's own aliases are left out. */
export const organizeRawData = (records: readonly ContactRecord[]): UserContact[] =>
  records.flatMap(({ emailAddress, emailAliases = [], ...person }) => {
    const aliases = isOwnAddress(emailAddress) ? [] : emailAliases;
    return [
      { ...person, email: emailAddress, status: 'master', emailAliases: aliases },
      ...aliases.map((alias) => ({ ...person, email: alias.emailAddress, status: alias.status.toLowerCase() })),
    ];
  });

/** One entry for each address in the phone's address book. */
export const deviceEntries = (addressBook: readonly DeviceContact[]): UserContact[] =>
  addressBook.flatMap(({ name, emails }) => {
    const names = name?.givenName
      ? { firstName: name.givenName, lastName: name.familyName ?? '' }
      : { firstName: name?.formatted ?? '', lastName: '' };
    return (emails ?? []).map(({ value }) => ({ ...names, email: value, userGroupType: 'Device', status: 'device' }));
  });
