import { isWindowOpen } from '#view/windows/isWindowOpen';

/** Focuses the element. If a dialog is open, waits until it closes, because the focus would be lost. */
export function focusOn(element: HTMLElement | null): void {
  if (!isWindowOpen()) {
    element?.focus();
    return;
  }
  const onClose = () => {
    if (isWindowOpen()) return;
    document.removeEventListener('close', onClose, true);
    element?.focus();
  };
  // "close" does not bubble, so listen in the capture phase
  document.addEventListener('close', onClose, true);
}
