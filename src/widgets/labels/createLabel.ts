import { currentMailbox } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { Failure } from '#service/transport/answer';
import { onRefusal } from '#view/onRefusal';

/** Sends the create request, and calls `refused` if it fails. */
type Send = (refused: (answer?: Failure) => void) => void;

/** Creates a label or folder, or shows an alert if the name is empty or taken. Returns whether a request was sent. */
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

const creations = { outlook: 'outlook:create:folder', google: 'google:create:label' } as const;

/** Like `createLabel`, but creates the folder or label in the current module's mailbox. */
export function createFolder(name: string, names: readonly string[], done?: () => void): boolean {
  return createLabel(name, names, (refused) => {
    const onFolder = ({ error }: { error?: object }) => (error ? refused() : done?.());
    const mailbox = currentMailbox();
    if (mailbox) vent.pub(creations[mailbox], name, onFolder);
    else vent.pub('api:create:label', { name }, (answer) => (answer.responseStatus ? refused(answer) : done?.()));
  });
}
