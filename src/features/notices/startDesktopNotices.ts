import { knownName } from '#model/people/contactNames';
import { DesktopNotices } from './DesktopNotices';
import { TrackingNotices } from './TrackingNotices';

/** Starts desktop notifications for the signed-in user. Returns a function that stops them. */
export function startDesktopNotices(): () => void {
  const controllers = [new DesktopNotices(), new TrackingNotices({ contactName: knownName })];
  return () => {
    for (const controller of controllers) controller.destroy();
  };
}
