import { vent } from '#base/bus';

/** Leaves a step page at the user's request. If they are still signed in, the application opens instead of the form. */
export function backToLogin(): void {
  vent.pub('return:to:login');
  vent.pub('auth:resume');
}
