import { provide } from '#app/App';
import { NetworkStatusController } from './NetworkStatusController';
import { NotificationController } from './NotificationController';
import { showErrorWindow } from './showErrorWindow';

/** Starts dialogs and network monitoring. Needs the locale loaded. Returns a function that stops them. */
export function startNotices(): () => void {
  provide({ showErrorWindow });
  const controllers = [new NotificationController(), new NetworkStatusController()];
  return () => {
    for (const controller of controllers) controller.destroy();
  };
}
