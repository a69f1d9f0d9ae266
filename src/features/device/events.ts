import type { DeviceContact } from '#model/people/UserContact';

declare module '#base/bus' {
  interface AppEvents {
    /** The phone's contacts that have an address. The callback may come late, or never: do not wait for it. */
    'get:mobile:contacts': [callback: (contacts: DeviceContact[]) => void];
    /** The device may have been turned; `App.orientation` is up to date. No subscriber: screens observe their size. */
    'orientation:change': [];
  }
}
