import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import type { ListItem } from '#list/rows/ListItem';
import type { GooglePerson } from '#model/mail/google';
import type { OutlookUser } from '#model/mail/outlook';
import { fullName, localPart } from '#model/people/contactNames';
import type { ContactRecord } from '#service/user/ContactRecord';
import { ServiceUser } from '#service/user/ServiceUser';

export interface ContactListTile extends ListItem {
  /** The address, even on a portal that hides addresses. A checked row is identified by it. */
  guid: string;
  name: string;
  /** The address to show: empty for a portal user on a portal that hides addresses. */
  email: string;
  /** The address, where `email` hides it. */
  originalEmail?: string;
  /** The URL of the person's picture. */
  photo?: string | false;
  /** The heading that the row stands under. */
  group: string;
  groupType: string;
  meta: ListItem['meta'] & { iconClass: 'icon-user' | 'profile-image' };
}

/** The rows for a page of results. `group` is the folder's name, which also tells where the results come from. */
export function refactorContactList(results: readonly object[], group = 'All'): ContactListTile[] {
  if (group === 'Outlook') return (results as OutlookUser[]).map(outlookRow);
  if (group === 'Google') return (results as GooglePerson[]).flatMap(googleRow);
  return (results as ContactRecord[]).filter((contact) => isListed(contact, group)).map(portalRow);
}

export const nameComparator = (row: ListItem): string => (row as ContactListTile).name.toLowerCase();

/** Guests cannot write to each other, so a guest gets no row of another guest to check or to open a menu on. */
function isListed({ userGroupType, state }: ContactRecord, group: string): boolean {
  if (group !== 'All' && userGroupType !== group) return false;
  if (userGroupType === 'Guest' && isGuest(ServiceUser.Data.settings)) return false;
  return state !== 'Disabled';
}

function portalRow(contact: ContactRecord): ContactListTile {
  const { emailAddress, userGroupName = '', userGroupType = '' } = contact;
  const { isHideEmailEnabled } = App.portalPermissionsManager;
  return {
    guid: emailAddress,
    name: fullName(contact) || localPart(emailAddress),
    ...(isHideEmailEnabled ? { email: '', originalEmail: emailAddress } : { email: emailAddress }),
    group: userGroupName,
    groupType: userGroupType,
    meta: { iconClass: 'icon-user' },
  };
}

function outlookRow({ displayName, mail, userPrincipalName, photo }: OutlookUser): ContactListTile {
  const picture = photo?.status === 200 && (photo.data ?? false);
  return {
    guid: mail || userPrincipalName || '',
    name: displayName ?? '',
    email: mail ?? '',
    photo: picture,
    group: 'Outlook',
    groupType: 'Outlook',
    meta: { iconClass: picture ? 'profile-image' : 'icon-user' },
  };
}

function googleRow({ emailAddresses, names, photos }: GooglePerson): ContactListTile | [] {
  const email = emailAddresses?.[0]?.value;
  if (!email) return [];
  return {
    guid: email,
    name: names?.[0]?.displayName || email,
    email,
    photo: photos?.[0]?.url ?? false,
    group: 'Google',
    groupType: 'Google',
    meta: { iconClass: 'profile-image' },
  };
}
