/*
 * Opens compose for a list row to reply, reply to all or forward. A chain of refusal checks comes
 * first, and the first one that applies is published as an alert and ends the action. A row that
 * passes goes on to the compose route, for a reply to all by way of confirmReplyAll. A
 * password-protected message first needs a password that the message service accepts. Nothing is
 * stored here: the target route is worked out from the row, the current mailbox and the current
 * route at the time of the call.
 */
import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { currentMailbox } from '#app/routing/currentRoute';
import { Folders, ModuleNames, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { bareGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import {
  isBasicMessage,
  isFYEOMessage,
  isMessageExpired,
  isMessageForwardFreeze,
  isMessageRecalled,
  isMessageReplyFreeze,
  isMessageShredded,
} from '#model/messages/messageRules';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { onRefusal } from '#view/onRefusal';
import { askFilePassword, wrongPassword } from '../../files/askFilePassword';
import {
  confirmReplyAll,
  disabledNotice,
  expiredNotice,
  freezeNotice,
  notice,
  type ReplyKind,
  recalledNotice,
  replyActions,
} from '../messageNotices';
import type { MenuRow } from './MenuRow';

export const replyMessage = (row: MenuRow): void => answer('reply', row);
export const replyAllMessage = (row: MenuRow): void => answer('replyAll', row);
export const forwardMessage = (row: MenuRow): void => answer('forward', row);

function answer(kind: ReplyKind, row: MenuRow): void {
  const refusal = refusalOf(kind, row);
  if (refusal) vent.pub('alert:event', refusal);
  else if (kind === 'replyAll') confirmReplyAll(row, () => compose(kind, row));
  else compose(kind, row);
}

/**
 * Returns the alert of the first rule that forbids the answer, or undefined if compose may open.
 * The order decides what the user reads: a recalled message that is also frozen reports the
 * recall.
 */
function refusalOf(kind: ReplyKind, row: MenuRow): AlertOptions | undefined {
  const { SHREDDED, UNABLE_FORWARD, FYEO } = Locale.ViewCompose;
  const isForward = kind === 'forward';
  const disabled = disabledNotice(kind);
  // Basic messages pass even when this kind of answer is disabled, but they still go through the
  // checks below.
  if (disabled && !isBasicMessage(row)) return disabled;
  if (isMessageRecalled(row)) return recalledNotice();
  if (isMessageShredded(row)) return notice(SHREDDED.TITLE, SHREDDED.TEXT);
  if (isMessageExpired(row))
    return isForward ? notice(UNABLE_FORWARD.TITLE, UNABLE_FORWARD.BODY) : expiredNotice(row.expiryDate);
  if (isForward ? isMessageForwardFreeze(row) : isMessageReplyFreeze(row)) return freezeNotice(isForward);
  // FYEO bars only the forward. A reply passes here and meets the password prompt in compose.
  return isForward && isFYEOMessage(row) ? notice(FYEO.FORWAR_TITLE, FYEO.FORWAR_TEXT) : undefined;
}

function compose(kind: ReplyKind, row: MenuRow): void {
  const route = { ...messageRoute(row), action: replyActions[kind], subAction: null };
  // A row without messageOptions, or without a fyeoType in them, counts as 'Disabled' and opens
  // compose with no prompt.
  const { fyeoType = 'Disabled' } = row.messageOptions ?? {};
  if (fyeoType === 'Disabled') App.setRoute(route);
  else askFilePassword({ fyeoType }, (password) => unlock(route, password), { texts: promptTexts(row) });
}

/** In a connected mailbox, a secure message is answered as a secure message, and any other mail in the mailbox. */
function messageRoute({ guid, secureGuid, decrypted }: MenuRow): RouteRecord & { guid: string } {
  const { Messages } = ModuleNames;
  const mailbox = currentMailbox();
  if (!mailbox) return { module: Messages, guid };
  // In a Google mailbox a secureGuid is not enough. With secureGuid 'aa' the row keeps its own
  // guid and the current module, and only once it is also decrypted does it go to Messages with
  // guid 'aa'.
  if (!secureGuid || (mailbox === 'google' && !decrypted)) return { module: App.Globals.route?.module, guid };
  return { module: Messages, folder: Folders[Messages]?.byName.Inbox, guid: bareGuid(secureGuid) };
}

function promptTexts(row: MenuRow) {
  const { Message } = Locale;
  const [title, passwordName] = isFYEOMessage(row)
    ? [Message.MESSAGE_FYEO_CONTENT, Message.UNIQUE_PASSWORD]
    : [Message.MESSAGE_CONFIDENTIAL_CONTENT, Message.SECURE_ACCOUNT_PASSWORD];
  // The trim keeps a trailing space in the locale text from doubling the one added here.
  return { title, label: `${Message.PLEASE_ENTER_YOUR.trim()} ${passwordName}`, confirmText: Message.UNLOCK };
}

/**
 * Checks the password by reading the message with it, so that compose opens only with the right one. It does not open
 * if the user has gone elsewhere in the meantime.
 */
function unlock(route: RouteRecord & { guid: string }, password: string, openRoute = App.Globals.route): void {
  ServiceMessage.getMessage({ messageGuid: route.guid, password }, (response) => {
    // Routes are compared by identity. The default openRoute is read when the password is first
    // submitted, and the retry below passes that same object on instead of reading a newer one.
    if (App.Globals.route !== openRoute) return;
    if (response.responseStatus) onRefusal(response, () => unlock(route, password, openRoute), { 38: wrongPassword() });
    else App.setRoute(route, { fyeoPassword: password });
  });
}
