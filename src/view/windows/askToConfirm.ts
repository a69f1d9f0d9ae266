import { type AppEvents, vent } from '#base/bus';

export type Question = Omit<AppEvents['confirm:event'][0], 'callback'>;

/**
 * Resolves with which of the two buttons was chosen. A dialog that is dismissed gives no answer, and the promise then
 * never settles: hold no lock or loader while waiting for it.
 */
export const askToConfirm = (question: Question): Promise<boolean> =>
  new Promise((callback) => vent.pub('confirm:event', { ...question, callback }));

/** A confirmation dialog with a single button. Unlike an alert, it may have no title. */
export const tell = (notice: Question): void => vent.pub('confirm:event', { ...notice, showCancelButton: false });
