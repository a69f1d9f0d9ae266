import { DesktopNotices } from './DesktopNotices';
import { TrackingNotices, type TrackingNoticesOptions } from './TrackingNotices';

/** Starts desktop notifications for the signed-in user. Returns a function that stops them. */
export function startDesktopNotices(options: TrackingNoticesOptions = {}): () => void {
  const controllers = [new DesktopNotices(), new TrackingNotices(options)];
  return () => {
    for (const controller of controllers) controller.destroy();
  };
}
