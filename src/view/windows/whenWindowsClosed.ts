/** Calls back when the last open dialog that matches `selector` closes, however it was closed. */
export function whenWindowsClosed(callback: () => void, selector = 'dialog'): void {
  const onClose = () => {
    if (document.querySelector(`${selector}[open]`)) return;
    document.removeEventListener('close', onClose, true);
    callback();
  };
  // "close" does not bubble, so listen in the capture phase
  document.addEventListener('close', onClose, true);
}
