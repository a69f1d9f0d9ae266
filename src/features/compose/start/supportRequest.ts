import { isComposition } from '#app/routing/route';
import { vent } from '#base/bus';

let isPending = false;

/** Remembers a request to write to the administrator, which may come before its compose has loaded. */
export function watchSupportRequests(context: object): void {
  const keep = () => {
    isPending = true;
  };
  vent.on('view:compose:populate:support:message:contact', keep, context);
  vent.on('app:on:route', (route) => isComposition(route) || takeSupportRequest(), context);
}

/** Whether a request was waiting. It is forgotten. */
export function takeSupportRequest(): boolean {
  const wasPending = isPending;
  isPending = false;
  return wasPending;
}
