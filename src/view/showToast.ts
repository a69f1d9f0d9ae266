import { vent } from '#base/bus';

/** Milliseconds, enough to look up and read a few lines. */
const delay = 15_000;

/** Tells what must not interrupt the user. A dialog would take the next keys from the text that is being written. */
export const showToast = (title: string, message: string): void =>
  vent.pub('custom:alert:event', { title, message, delay });
