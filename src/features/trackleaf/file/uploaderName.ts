import { App } from '#app/App';
import { fullName, getContactByKey } from '#model/people/contactNames';
import { isOwnAddress } from '#model/people/isOwnAddress';

/** The name of the user or of the contact with this address; empty for anybody else. */
export function uploaderName(address: string): string {
  return fullName(isOwnAddress(address) ? App.getPref() : getContactByKey('email', address) || {});
}
