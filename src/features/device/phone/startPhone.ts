import type { FindContacts } from '../MobileAppController';
import { provideDevice } from '../provideDevice';
import { PhoneDevice } from './PhoneDevice';
import { shell } from './plugins';

/** Starts the device layer of the phone app. The bridge must be ready. Returns a function that stops it. */
export function startPhone(): () => void {
  // The web view's own `open` knows no "_system" target.
  const inAppBrowser = shell.cordova?.InAppBrowser;
  if (inAppBrowser) window.open = inAppBrowser.open;
  return provideDevice(new PhoneDevice(), findContacts);
}

const findContacts: FindContacts = (found, failed) => {
  const { contacts } = shell.navigator;
  if (contacts) contacts.find(['displayName'], found, failed);
  else failed();
};
