import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { isSameAddress } from '#base/isSameAddress';
import type { UserContact } from '#model/people/UserContact';
import { addressesOf, type Recipient } from '../draft/Draft';
import { ContactListWindow } from './ContactListWindow';
import { type ContactPickerEntry, pickerEntries } from './pickerEntries';

const isIn = (entries: ContactPickerEntry[], address: string) =>
  entries.some(({ email }) => isSameAddress(email, address));

/** Shows the contact picker for a field that holds `chosen`. Those whom it does not list never count as unticked. */
export function showPicker(
  members: readonly UserContact[],
  chosen: readonly Recipient[],
  onPicked: (picked: Recipient[], unticked: string[]) => void,
): ContactListWindow {
  const restriction = Service.getData('settings', 'createMessage') ?? {};
  const listed = pickerEntries(members, chosen, restriction, App.portalPermissionsManager.isHideEmailEnabled);
  const picker = new ContactListWindow(listed);
  picker.on('close', (ticked?: ContactPickerEntry[]) => {
    if (!ticked) return;
    const picked = ticked.map(({ email, name }) => ({ address: email, text: name || email }));
    const unticked = addressesOf(chosen).filter((address) => isIn(listed, address) && !isIn(ticked, address));
    onPicked(picked, unticked);
  });
  picker.show();
  return picker;
}
