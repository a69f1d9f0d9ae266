import { fullName, getContactByKey } from '#model/people/contactNames';
import { DesktopNotices } from './DesktopNotices';
import { TrackingNotices } from './TrackingNotices';

function contactName(address: string): string | undefined {
  const contact = getContactByKey('email', address);
  return (contact && fullName(contact)) || undefined;
}

/** Starts desktop notifications for the signed-in user. Returns a function that stops them. */
export function startDesktopNotices(): () => void {
  const controllers = [new DesktopNotices(), new TrackingNotices({ contactName })];
  return () => {
    for (const controller of controllers) controller.destroy();
  };
}
