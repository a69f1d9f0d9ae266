export function cancelEvent(event?: Event): void {
  event?.stopImmediatePropagation();
  event?.preventDefault();
}
