import { NetworkStatusController } from './NetworkStatusController';
import { NotificationController } from './NotificationController';

/** Starts all that tells visitors something by itself, once the texts are there. Returns the end of it. */
export function startNotices(): () => void {
  const controllers = [new NotificationController(), new NetworkStatusController()];
  return () => {
    for (const controller of controllers) controller.destroy();
  };
}
