import '../app/alert';
import { vent } from '../base/bus';
import { fillHtml } from '../base/markup';
import { Locale } from '../locale/Locale';
import type { Failure } from '../service/answer';
import { onRefusal } from './onRefusal';

/** Asks for the label, and calls back when there is none in the end. */
type Send = (refused: (answer?: Failure) => void) => void;

/** Creates a label or folder, or says that its name is missing or taken. Returns whether it was asked for. */
export function createLabel(name: string, taken: readonly string[], send: Send): boolean {
  const { LABEL_EMPTY_TITLE, LABEL_EMPTY_MESSAGE, LABEL_EXIST_TITLE, LABEL_EXIST_MESSAGE } =
    Locale.Popup.CREATE_LABEL_ERROR;
  const tellTaken = () =>
    vent.pub('alert:event', { title: LABEL_EXIST_TITLE, message: fillHtml(LABEL_EXIST_MESSAGE, { '{name}': name }) });
  const refused = (answer?: Failure) => (answer ? onRefusal(answer, () => send(refused), tellTaken) : tellTaken());

  if (!name.trim()) vent.pub('alert:event', { title: LABEL_EMPTY_TITLE, message: fillHtml(LABEL_EMPTY_MESSAGE) });
  else if (taken.includes(name)) tellTaken();
  else {
    send(refused);
    return true;
  }
  return false;
}
