// The notices and questions that the row menus share with the toolbar of the open message.

import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { isOwnAddress } from '#model/people/isOwnAddress';

export type ReplyKind = 'reply' | 'replyAll' | 'forward';

export const replyActions = {
  reply: ModuleAction.Reply,
  replyAll: ModuleAction.ReplyAll,
  forward: ModuleAction.Forward,
};

/** An alert made of two texts of the text table, of which the second may contain markup. */
export const notice = (title: string, text: string): AlertOptions => ({ title, message: fillHtml(text) });

/** The alert for a kind of reply that the portal has switched off; undefined when it is on. */
export function disabledNotice(kind: ReplyKind): AlertOptions | undefined {
  const { isReplyMessageEnabled, isReplyAllMessageEnabled, isForwardMessageEnabled } = App.portalPermissionsManager;
  const [isEnabled, { TITLE, BODY }] = {
    reply: [isReplyMessageEnabled, Locale.Message.REPLY_DISABLED] as const,
    replyAll: [isReplyAllMessageEnabled, Locale.Message.REPLY_ALL_DISABLED] as const,
    forward: [isForwardMessageEnabled, Locale.ViewCompose.UNABLE_FORWARD] as const,
  }[kind];
  return isEnabled ? undefined : notice(TITLE, BODY);
}

export function recalledNotice(): AlertOptions {
  const { TITLE, TEXT } = Locale.ViewCompose.RECALLED;
  return notice(TITLE, TEXT);
}

export function expiredNotice(expiryDate: string | undefined): AlertOptions {
  const { TITLE, CONTENT } = Locale.ViewMessage.EXPIRE_MESSAGE;
  return { title: TITLE, message: fillHtml(CONTENT, { '{date}': dateUtils.getDateTime(expiryDate) }) };
}

export function freezeNotice(isForward: boolean): AlertOptions {
  const { REPLY_FREEZE, FORWARD_FREEZE } = Locale.Trackleaf.Tooltips.READ_OPTIONS;
  const { ON_TITLE, ON_BODY } = isForward ? FORWARD_FREEZE : REPLY_FREEZE;
  return notice(ON_TITLE, ON_BODY);
}

/** Calls `replyAll` at once, unless the user is a Bcc recipient, whom the reply would reveal: then it asks first. */
export function confirmReplyAll(message: { bcc?: ReadonlyArray<{ email?: string }> }, replyAll: () => void): void {
  const isBlindCopy = message.bcc?.some(({ email }) => isOwnAddress(email));
  if (isBlindCopy) confirm(Locale.Message.BCC_REPLY_ALL, replyAll);
  else replyAll();
}

export function confirmDeleteForever(onConfirmed: () => void): void {
  confirm({ ...Locale.ViewMessageList.DELETE_FOREVER, TITLE: ' ' }, onConfirmed);
}

function confirm(texts: Record<'TITLE' | 'TEXT' | 'CONFIRM' | 'CANCEL', string>, onConfirmed: () => void): void {
  vent.pub('confirm:event', {
    title: texts.TITLE,
    message: fillHtml(texts.TEXT),
    confirmText: texts.CONFIRM,
    cancelText: texts.CANCEL,
    callback: (isConfirmed) => isConfirmed && onConfirmed(),
  });
}
