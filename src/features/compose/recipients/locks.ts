import { ModuleAction, type RouteRecord } from '#app/routing/route';
import { type RecipientField, recipientFields } from '#model/messages/ComposeOptions';
import type { Draft } from '../draft/Draft';

/** What the user may not change in the header of a compose. */
export interface Locks {
  /** The portal restricts whom the user may write to: recipients come from the picker only. */
  mailRestriction: boolean;
  disabledFields: readonly RecipientField[];
  /** Recipients can be neither removed nor moved. */
  areBubblesLocked: boolean;
  /** A click on a field's title explains the lock instead of opening the picker. */
  areTitlesLocked: boolean;
  isPickerLocked: boolean;
  areTogglesHidden: boolean;
  isSubjectLocked: boolean;
}

export function locksOf(
  { action, parentGuid, mode }: Pick<Draft, 'action' | 'parentGuid' | 'mode'>,
  route: RouteRecord,
  { mailRestriction, isGuest }: { mailRestriction: boolean; isGuest: boolean },
): Locks {
  const isRestrictedAnswer = mailRestriction && Boolean(parentGuid);
  // a mailbox sets the recipients of an unencrypted reply, and the subject of any unencrypted answer
  const isMailAnswer = mode === 'basic' && route.action !== ModuleAction.Compose;
  const isMailReply = isMailAnswer && route.action !== ModuleAction.Forward;
  const isDisabled = (field: RecipientField) => {
    if (field === 'to') return (mailRestriction || isMailReply) && !(mode === 'basic' && isGuest);
    return mailRestriction || (isMailReply && route.action === ModuleAction.ReplyAll);
  };
  return {
    mailRestriction,
    disabledFields: recipientFields.filter(isDisabled),
    areBubblesLocked: isMailReply || (mailRestriction && mode === 'secure' && route.action !== ModuleAction.Compose),
    areTitlesLocked: isRestrictedAnswer || isMailReply,
    isPickerLocked: (isRestrictedAnswer && action !== 'forward') || isMailReply,
    areTogglesHidden: mailRestriction || isMailAnswer,
    isSubjectLocked: isRestrictedAnswer || isMailAnswer,
  };
}
