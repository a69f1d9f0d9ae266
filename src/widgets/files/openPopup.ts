import { App } from '#app/App';
import { vent } from '#base/bus';
import { isOtherItem } from './isOtherItem';

/** The alert or question that is open. A new one replaces it. */
export const openPopup = (): HTMLDialogElement | null =>
  document.querySelector<HTMLDialogElement>('dialog[role=alertdialog][open]');

/**
 * Closes the question that has just been shown once the user leaves the open item, for example with the browser's Back
 * button.
 */
export function closeWithItem(): void {
  const popup = openPopup();
  if (!popup) return;
  const from = App.Globals.route;
  vent.on('app:on:route', (to) => popup.open && isOtherItem(from, to) && vent.pub('close:alert:event'), popup);
  popup.addEventListener('close', () => vent.destroy(popup), { once: true });
}
