import { afterFirstRows } from '#view/afterFirstRows';

/** Has the user told what an ended session has left undone. Returns a function that stops it. */
export const startLostOrders = (): (() => void) =>
  afterFirstRows(async () => (await import('./lostOrders')).tellLostOrders());
