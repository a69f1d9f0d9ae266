/*
 * Ties the lifetime of a platform's device to that of the controllers: one object holds them all,
 * goes to `provide`, and is kept by the returned function for the teardown.
 */
import { provide } from '#app/App';
import type { BaseDevice } from './BaseDevice';
import { type FindContacts, MobileAppController } from './MobileAppController';
import { OpenExternalUrlController } from './OpenExternalUrlController';
import { OrientationController } from './OrientationController';

declare module '#app/App' {
  interface Application {
    mobileAppController: MobileAppController;
    openExternalUrlController: OpenExternalUrlController;
    orientation: OrientationController;
  }
}

/** Adds the device and the controllers that every platform has to `App`. Returns a function that destroys them. */
export function provideDevice(Device: BaseDevice, findContacts?: FindContacts): () => void {
  const members = {
    Device,
    mobileAppController: new MobileAppController(findContacts),
    openExternalUrlController: new OpenExternalUrlController(),
    orientation: new OrientationController(),
  };
  provide(members);
  return () => {
    // String keys keep the order of the literal, so the device is destroyed first and the
    // orientation controller last.
    for (const member of Object.values(members)) member.destroy();
  };
}
