import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { ConnectorFailure } from '#model/mail/ConnectorAnswer';
import { onAnyClose } from '#view/windows/onAnyClose';
import type { DOZCompose } from '../draft/DOZCompose';
import type { Mailbox } from './Mailbox';

/** Whether this request has ended the connection. */
export const hasLoginExpired = ({ error }: ConnectorFailure, account?: { loggedIn: boolean }): boolean =>
  !account?.loggedIn && error.code !== 'NotConnected';

/**
 * Tells that the mailbox has not done what was asked, and why. `onRead` runs when the user has closed the notice. A restart
 * is no remedy: the text would be lost.
 */
export function tellMailFailure(
  mailbox: Mailbox,
  action: keyof typeof Locale.Mailbox.FAILED,
  failure: ConnectorFailure,
  onRead?: () => void,
): void {
  const isDisconnected = failure.error.code === 'NotConnected';
  if (isDisconnected) vent.pub(`${mailbox.account}:expired`);
  if (isDisconnected || mailbox.isReported(failure)) {
    onRead?.();
    return;
  }
  const { FAILED, TRY_LATER, TOO_LARGE } = Locale.Mailbox;
  const isTooLarge = failure.status === 413 || failure.error.code === 413;
  const text = isTooLarge ? TOO_LARGE : [TRY_LATER, failure.error.message].filter(Boolean).join('\n');
  vent.pub('alert:event', { title: FAILED[action], text, ...(onRead && onAnyClose(onRead)) });
}

/** A mail whose answer was lost may be on its way, and a second press of Send would send it twice. */
export function tellUnconfirmedSend(): void {
  const { TITLE, TEXT } = Locale.Compose.SEND_UNCONFIRMED;
  vent.pub('alert:event', { title: TITLE, text: TEXT });
}

/** Tells that a draft was sent or deleted elsewhere. */
export function tellDraftGone(text: 'SAVED' | 'SEND'): void {
  const { DRAFT_GONE } = Locale.Compose;
  vent.pub('alert:event', { title: DRAFT_GONE.TITLE, text: DRAFT_GONE[text] });
}

/** Tells why the mail could not be read, then closes the compose. */
export function onLoadFailure(compose: DOZCompose, mailbox: Mailbox, failure: ConnectorFailure): void {
  compose.change({ phase: 'failed' });
  if (failure.error.code === 'ErrorItemNotFound') offerRefresh();
  else tellMailFailure(mailbox, 'OPEN', failure, () => compose.close());
}

function offerRefresh(): void {
  const { TITLE, TEXT, CONFIRM, CANCEL } = Locale.Message.MESSAGE_DELETED;
  vent.pub('confirm:event', {
    title: TITLE,
    text: TEXT,
    confirmText: CONFIRM,
    cancelText: CANCEL,
    hideCloseIcon: true,
    escapecallback: () => vent.pub('app:clean:route'),
    callback(isConfirmed) {
      vent.pub('app:clean:route');
      if (isConfirmed) vent.pub('force:refresh:module:list', false, 'outlook-confirm-delete');
    },
  });
}
