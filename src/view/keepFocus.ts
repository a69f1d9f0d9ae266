/** Draws something anew. Where the element that had the focus goes with it, `onLost` chooses the next one. */
export function keepFocus(root: HTMLElement, draw: () => void, onLost: () => void): void {
  const hadFocus = root.contains(document.activeElement);
  draw();
  if (hadFocus && !root.contains(document.activeElement)) onLost();
}
