import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { deleteDraft as deleteSecureDraft } from '#service/messages/sentDraft';
import { tellRefusal } from '#view/onRefusal';
import { onAnyClose } from '#view/windows/onAnyClose';
import type { DOZCompose } from '../draft/DOZCompose';
import { isDraftLost, tellSaveFailure } from '../draft/saveFailure';
import { closeScreen, isFromTrash, removeDraftRow } from './closeScreen';

/** The discard button. A draft that was opened from the trash is deleted for good, after a question. */
export function onDiscardClicked(compose: DOZCompose): void {
  if (compose.draft.phase !== 'editing') return;
  if (!isFromTrash(compose)) {
    void discardDraft(compose);
    return;
  }
  const { TEXT, CONFIRM, CANCEL } = Locale.ViewMessageList.DELETE_FOREVER;
  vent.pub('confirm:event', {
    text: TEXT,
    confirmText: CONFIRM,
    cancelText: CANCEL,
    callback: (isConfirmed) => isConfirmed && void discardDraft(compose),
  });
}

/** Deletes the draft and closes the screen. After a failure the compose stays as it was. */
export async function discardDraft(compose: DOZCompose): Promise<void> {
  const { phase } = compose.draft;
  if (phase === 'discarding' || compose.isClosed) return;
  compose.change({ phase: 'discarding' });
  if (!(await saveForTrash(compose)) || !(await deleteDraft(compose))) {
    if (compose.draft.phase === 'discarding') compose.change({ phase });
    return;
  }
  if (!compose.isClosed) {
    vent.pub('view:compose:module:discard:draft');
    compose.end();
    closeScreen();
  }
  removeDraftRow(compose.rowGuid);
}

/** The draft in the trash is complete, in case it is restored. Resolves with false after a failure. */
async function saveForTrash(compose: DOZCompose): Promise<boolean> {
  const failure = compose.basicMail || isFromTrash(compose) ? undefined : await compose.saveChanges();
  if (!failure || isDraftLost(failure)) return true;
  tellSaveFailure(failure, true);
  return false;
}

/** Resolves with false once the user has been told of a failure, or that the message was sent. */
export async function deleteDraft(compose: DOZCompose): Promise<boolean> {
  if (compose.basicMail) return compose.basicMail.deleteDraft();
  await compose.settled();
  const answer = await deleteSecureDraft(compose.draft.guid, isFromTrash(compose) ? 'forever' : 'trash');
  if (answer === 'sent') tellSent(compose);
  else if (answer.responseStatus) tellRefusal(answer.responseStatus);
  return answer !== 'sent' && !answer.responseStatus;
}

/** Tells that the message was sent without this screen, which then closes, unless the user would lose words. */
export function tellSent(compose: DOZCompose): void {
  const { TITLE, MESSAGE } = Locale.Compose.COMPOSE_SENT;
  if (compose.isChanged && compose.draft.phase === 'editing') {
    removeDraftRow(compose.draft.guid);
    vent.pub('alert:event', { title: TITLE, text: `${MESSAGE}\n${Locale.Compose.WORDS_LEFT}` });
    return;
  }
  compose.change({ phase: 'failed' });
  const close = () => {
    if (!compose.isClosed) {
      compose.end();
      vent.pub('app:clean:route');
    }
    removeDraftRow(compose.draft.guid);
  };
  vent.pub('alert:event', { title: TITLE, text: MESSAGE, hideCloseIcon: true, ...onAnyClose(close) });
}
