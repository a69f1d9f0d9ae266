/** Runs a re-render and calls `onLost` if focus was inside `root` before and no longer is. */
export function keepFocus(root: HTMLElement, draw: () => void, onLost: () => void): void {
  const hadFocus = root.contains(document.activeElement);
  draw();
  if (hadFocus && !root.contains(document.activeElement)) onLost();
}
