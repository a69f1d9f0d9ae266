import { Folders, isComposition, ModuleAction, ModuleNames, mailboxOf, type RouteRecord } from '#app/routing/route';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageStatus } from '#service/messages/MessageRecord';
import { isDesignViewEnabled } from '../files/attachmentRules';
import { getDraftDeadlineText, getSignByDeadlineText } from './deadlineTexts';

/** What the tile of a document says about signing. With none of the three flags, the user has still to sign. */
export interface SigningState {
  /** The note under the tile, as plain text. */
  esignNoteText?: string;
  isEsigned?: boolean;
  isDeclined?: boolean;
  /** The user only views or sends the document. */
  isViewer?: boolean;
  deadline?: 'set' | 'passed';
  /** The user is the sender of this draft and may place signature boxes, which a campaign does not have. */
  designViewEnabled?: boolean;
}

type SigningFacts = Pick<
  AttachmentRecord,
  'eSignatureRequired' | 'eSignatureDeadline' | 'eSignatureDeclined' | 'dateSigned'
> & { isReply?: boolean };

const { Messages, Outlook, ESignatures, Campaigns } = ModuleNames;

/** Nobody can sign the documents of such a message. */
export const isOver = (status: MessageStatus): boolean =>
  status === 'Expired' || status === 'Recalled' || status === 'Shredded';

/** The signing state of a document at this moment; undefined where it is shown like a plain file. */
export function signingState(
  document: SigningFacts,
  messageStatus: MessageStatus | '' | undefined,
  route: RouteRecord | null,
): SigningState | undefined {
  const place = route ?? {};
  const isLiveMessage = messageStatus && !isOver(messageStatus);
  if (!isLiveMessage && !isComposition(place) && !isOwnDraft(place)) return undefined;

  const { SIGN, SIGNED_AT, SIGNED_ON, SIGN_DECLINE } = Locale.ESIGNATURE.ESIGN_TILE;
  const { eSignatureRequired, eSignatureDeadline: deadline, eSignatureDeclined, dateSigned, isReply } = document;
  if (eSignatureRequired) {
    if (!deadline) return { esignNoteText: SIGN };
    return dateUtils.isPastTime(deadline) ? deadlinePassed() : { esignNoteText: getSignByDeadlineText(deadline) };
  }
  if (dateSigned) {
    const prefix = dateUtils.isLessThanOneDayAgo(dateSigned) ? SIGNED_AT : SIGNED_ON;
    return { esignNoteText: prefix + dateUtils.getShortDate(dateSigned), isEsigned: true };
  }
  if (eSignatureDeclined) return { esignNoteText: SIGN_DECLINE, isDeclined: true };
  if (!isOwnDraft(place)) return { isViewer: true };
  return {
    isViewer: true,
    designViewEnabled: isDesignViewEnabled() && !isSentFolder(place) && place.module !== Campaigns,
    ...(deadline && !isReply && draftDeadline(deadline)),
  };
}

function deadlinePassed(): SigningState {
  return { esignNoteText: Locale.ESIGNATURE.ESIGN_TILE.PASSED_SIGN_NOTE, deadline: 'passed' };
}

function draftDeadline(deadline: string): SigningState {
  if (dateUtils.isPastTime(deadline)) return deadlinePassed();
  return { esignNoteText: getDraftDeadlineText(deadline), deadline: 'set' };
}

function isOwnDraft(route: RouteRecord): boolean {
  const { module, folder, action } = route;
  if (module === Campaigns || folder === Folders[Messages]?.byName.Draft) return true;
  if (module === ESignatures) return action === ModuleAction.Compose;
  return (module === Messages || mailboxOf(route) !== undefined) && isComposition(route);
}

function isSentFolder({ module, folder }: RouteRecord): boolean {
  if (module === Messages) return folder === Folders[Messages]?.byName.Sent;
  return module === Outlook && folder === Folders[Outlook]?.byName['Sent Items'];
}
