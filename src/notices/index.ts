import { DesktopNotices } from './DesktopNotices';
import { NetworkStatusController } from './NetworkStatusController';
import { NotificationController } from './NotificationController';
import { TrackingNotices, type TrackingNoticesOptions } from './TrackingNotices';

/** Starts all that tells the user something by itself, once the texts are there. Returns the end of it. */
export function startNotices(options: TrackingNoticesOptions = {}): () => void {
  const controllers = [
    new NotificationController(),
    new DesktopNotices(),
    new TrackingNotices(options),
    new NetworkStatusController(),
  ];
  return () => {
    for (const controller of controllers) controller.destroy();
  };
}
