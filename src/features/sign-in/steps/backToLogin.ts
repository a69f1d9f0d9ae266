import { vent } from '#base/bus';
import type { ResponseStatus } from '#service/transport/answer';

/** Leaves a step page at the user's request. If they are still signed in, the application opens instead of the form. */
export function backToLogin(): void {
  vent.pub('return:to:login');
  vent.pub('auth:resume');
}

/** Leaves a step page whose emailed link the service has refused. The form shows why, unless the user is still signed in. */
export function leaveRefusedLink(refusal: ResponseStatus): void {
  vent.pub('return:to:login');
  vent.pub('auth:resume', refusal);
}
