import { DesktopNotices } from './DesktopNotices';
import { TrackingNotices, type TrackingNoticesOptions } from './TrackingNotices';

/** Starts what tells signed-in users of their items while they look elsewhere. Returns the end of it. */
export function startDesktopNotices(options: TrackingNoticesOptions = {}): () => void {
  const controllers = [new DesktopNotices(), new TrackingNotices(options)];
  return () => {
    for (const controller of controllers) controller.destroy();
  };
}
