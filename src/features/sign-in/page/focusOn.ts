import { isWindowOpen } from '#view/windows/isWindowOpen';

/**
 * Focuses the element. If a dialog is open, waits until it closes, because the focus would be lost. What a field holds is
 * selected, as by the Tab key: a password is typed anew, not continued. A field that has the focus already keeps its caret.
 */
export function focusOn(element: HTMLElement | null): void {
  if (!isWindowOpen()) {
    focusAnew(element);
    return;
  }
  const onClose = () => {
    if (isWindowOpen()) return;
    document.removeEventListener('close', onClose, true);
    focusAnew(element);
  };
  // "close" does not bubble, so listen in the capture phase
  document.addEventListener('close', onClose, true);
}

function focusAnew(element: HTMLElement | null): void {
  if (element === document.activeElement) return;
  element?.focus();
  if (element instanceof HTMLInputElement) element.select();
}
