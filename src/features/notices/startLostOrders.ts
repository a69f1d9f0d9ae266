import { keepHiddenOrders } from '#service/session/keptWork';
import { afterFirstRows } from '#view/afterFirstRows';

/** Has the user told what an ended session or page has left undone. Returns a function that stops it. */
export function startLostOrders(): () => void {
  const stopKeeping = keepHiddenOrders();
  const stopTelling = afterFirstRows(async () => (await import('./lostOrders')).tellLostOrders());
  return () => {
    stopKeeping();
    stopTelling();
  };
}
