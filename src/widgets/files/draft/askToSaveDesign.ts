import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';

/**
 * Asks whether the changed design is saved before it closes. A dismissed question gives no answer. There is one design
 * open, so the question is the same one for its window and for a change of the route.
 */
export function askToSaveDesign(callback: (isToSave: boolean) => void): void {
  const { TITLE, MESSAGE, BUTTON_TEXT_1, BUTTON_TEXT_2 } = Locale.Compose.ESIGNATURE_DESIGN;
  vent.pub('confirm:event', {
    title: TITLE,
    text: MESSAGE,
    confirmText: BUTTON_TEXT_1,
    cancelText: BUTTON_TEXT_2,
    owner: askToSaveDesign,
    callback,
  });
}
