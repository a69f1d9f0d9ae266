import { isWindowOpen } from '#view/windows/isWindowOpen';
import { whenWindowsClosed } from '#view/windows/whenWindowsClosed';

/** Focuses the element. If a dialog is open, waits until it closes, because the focus would be lost. */
export function focusOn(element: HTMLElement | null): void {
  if (isWindowOpen()) whenWindowsClosed(() => element?.focus());
  else element?.focus();
}
