import type {} from '../app/alert';
import { vent } from '../base/bus';
import { fillHtml } from '../base/markup';
import { onRefusal } from '../list/onRefusal';
import { Locale } from '../locale/Locale';
import type { Failure } from '../service/answer';

/** Asks for the label, and calls back when there is none in the end. */
type Send = (refused: (answer?: Failure) => void) => void;

/** Creates a label or folder, or says that its name is missing or taken. Returns whether it was asked for. */
export function createLabel(name: string, names: readonly string[], send: Send): boolean {
  const { LABEL_EMPTY_TITLE, LABEL_EMPTY_MESSAGE, LABEL_EXIST_TITLE, LABEL_EXIST_MESSAGE } =
    Locale.Popup.CREATE_LABEL_ERROR;
  const taken = { title: LABEL_EXIST_TITLE, message: fillHtml(LABEL_EXIST_MESSAGE, { '{name}': name }) };
  const refused = (answer?: Failure) =>
    answer ? onRefusal(answer, () => send(refused), { others: taken }) : vent.pub('alert:event', taken);

  if (!name.trim()) vent.pub('alert:event', { title: LABEL_EMPTY_TITLE, message: fillHtml(LABEL_EMPTY_MESSAGE) });
  else if (names.includes(name)) vent.pub('alert:event', taken);
  else {
    send(refused);
    return true;
  }
  return false;
}
