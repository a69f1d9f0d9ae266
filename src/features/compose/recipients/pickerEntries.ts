import type { ServiceSettings } from '#app/portal/portalSettings';
import { isSameAddress } from '#base/isSameAddress';
import { fullName } from '#model/people/contactNames';
import type { UserContact } from '#model/people/UserContact';
import type { Recipient } from '../draft/Draft';

export interface ContactPickerEntry {
  name: string;
  /** How many messages the user has exchanged with the contact. */
  sortingKey: number;
  email: string;
  /** "checked" when the address is in the field already. */
  class: 'checked' | '';
}

type Restriction = Pick<NonNullable<ServiceSettings['createMessage']>, 'restrictions' | 'allowedEmailAddress'>;

/** The people whom the user may write to, those with the most messages first. */
export function pickerEntries(
  members: readonly UserContact[],
  chosen: readonly Recipient[],
  restriction: Restriction,
  isHideEmailEnabled: boolean,
): ContactPickerEntry[] {
  const entryOf = (contact: UserContact): ContactPickerEntry => {
    const { email, status, totalMessagesSentTo = 0, totalMessagesReceivedFrom = 0 } = contact;
    const parts = [fullName(contact), !isHideEmailEnabled && `(${email})`, is(status, 'device') && '☎'];
    return {
      name: parts.filter(Boolean).join(' '),
      sortingKey: totalMessagesSentTo + totalMessagesReceivedFrom,
      email,
      class: chosen.some(({ address }) => isSameAddress(address, email)) ? 'checked' : '',
    };
  };
  return allowedContacts(members, restriction)
    .filter(({ state }) => state !== 'Disabled')
    .map(entryOf)
    .sort((one, other) => other.sortingKey - one.sortingKey);
}

function allowedContacts(members: readonly UserContact[], restriction: Restriction): UserContact[] {
  const { restrictions, allowedEmailAddress: email } = restriction;
  if (restrictions === 'EmailAddressOnly') return email ? [{ email, firstName: email, status: 'master' }] : [];
  if (restrictions === 'ProfessionalUsersOnly')
    return members.filter(({ status, userGroupType }) => is(status, 'master') && is(userGroupType, 'professional'));
  return members.filter(({ status }) => is(status, 'master') || is(status, 'device'));
}

const is = (value: string | undefined, expected: string) => value?.toLowerCase() === expected;
