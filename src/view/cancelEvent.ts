/** Keeps an event from whoever would hear it next, and from what the browser would do on it. */
export function cancelEvent(event?: Event): void {
  event?.stopImmediatePropagation();
  event?.preventDefault();
}
