import { knownName } from '#model/people/contactNames';
import { DesktopNotices } from './DesktopNotices';
import { Toasts } from './Toasts';
import { TrackingNotices } from './TrackingNotices';

/** Starts toasts and desktop notifications for the signed-in user. Returns a function that stops them. */
export function startDesktopNotices(): () => void {
  const controllers = [new Toasts(), new DesktopNotices(), new TrackingNotices({ contactName: knownName })];
  return () => {
    for (const controller of controllers) controller.destroy();
  };
}
