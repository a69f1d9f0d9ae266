/** Calls back once no such window lies over the page any more, whichever way the user has closed the last one. */
export function whenWindowsClosed(callback: () => void, such = 'dialog'): void {
  const onClose = () => {
    if (document.querySelector(`${such}[open]`)) return;
    document.removeEventListener('close', onClose, true);
    callback();
  };
  // the event does not bubble, but it comes down
  document.addEventListener('close', onClose, true);
}
