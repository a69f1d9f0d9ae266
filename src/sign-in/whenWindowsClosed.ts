/** Calls back once no window lies over the page any more, whichever way the user has closed the last one. */
export function whenWindowsClosed(callback: () => void): void {
  const onClose = () => {
    if (document.querySelector('dialog[open]')) return;
    document.removeEventListener('close', onClose, true);
    callback();
  };
  // the event does not bubble, but it comes down
  document.addEventListener('close', onClose, true);
}
