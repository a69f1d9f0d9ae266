import { provide } from '#app/App';
import { RefreshController } from './caches/RefreshController';
import { PusherController } from './PusherController';

declare module '#app/App' {
  interface Application {
    pusherController: PusherController;
    refreshController: RefreshController;
  }
}

/** Starts real-time updates; the channel itself opens on "notification:init". Returns a function that stops them. */
export function startRealtime(): () => void {
  const pusherController = new PusherController();
  const refreshController = new RefreshController();
  provide({ pusherController, refreshController });
  return () => {
    pusherController.destroy();
    refreshController.destroy();
  };
}
