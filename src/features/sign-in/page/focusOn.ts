import { whenWindowsClosed } from './whenWindowsClosed';

/** Puts the focus where a page begins. Under an open window it would be lost: it waits until that has closed. */
export function focusOn(element: HTMLElement | null): void {
  if (document.querySelector('dialog[open]')) whenWindowsClosed(() => element?.focus());
  else element?.focus();
}
