import { App } from '#app/App';
import { fullName, getContactByKey } from '#model/people/contactNames';
import { isSameAddress } from '#model/people/isSameAddress';

/** The name of the user or of the contact with this address; empty for anybody else. */
export function uploaderName(address: string): string {
  const user = App.getPref();
  return fullName(isSameAddress(address, user.emailAddress) ? user : getContactByKey('email', address) || {});
}
