import { Folders, isComposition, ModuleAction, ModuleNames, mailboxOf, type RouteRecord } from '#app/routing/route';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageStatus } from '#service/messages/MessageRecord';
import { isDesignViewEnabled } from '../files/attachmentRules';
import { getDraftDeadlineText, getSignByDeadlineText } from './deadlineTexts';

/** The user's part in a document. With none of the first three flags, they have still to sign. */
export interface SigningState {
  isEsigned?: boolean;
  isDeclined?: boolean;
  /** The user only views or sends the document. */
  isViewer?: boolean;
  /** Only in the user's own draft: whether they may place signature boxes, which a campaign does not have. */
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

/** The signing state of a document; undefined where it is shown like a plain file. */
export function signingState(
  { eSignatureRequired, eSignatureDeclined, dateSigned }: SigningFacts,
  messageStatus: MessageStatus | '' | undefined,
  route: RouteRecord | null,
): SigningState | undefined {
  const place = route ?? {};
  const isLiveMessage = messageStatus && !isOver(messageStatus);
  if (!isLiveMessage && !isComposition(place) && !isOwnDraft(place)) return undefined;

  if (eSignatureRequired) return {};
  if (dateSigned) return { isEsigned: true };
  if (eSignatureDeclined) return { isDeclined: true };
  if (!isOwnDraft(place)) return { isViewer: true };
  const designViewEnabled = isDesignViewEnabled() && !isSentFolder(place) && place.module !== Campaigns;
  return { isViewer: true, designViewEnabled };
}

export interface SigningNote {
  text: string;
  deadline?: 'set' | 'passed';
}

/** What the tile of a document says about signing at this moment. */
export function signingNote(document: SigningFacts, state: SigningState): SigningNote | undefined {
  const { SIGN, SIGNED_AT, SIGNED_ON, SIGN_DECLINE, PASSED_SIGN_NOTE } = Locale.ESIGNATURE.ESIGN_TILE;
  const { eSignatureDeadline: deadline, dateSigned, isReply } = document;
  const { isEsigned, isDeclined, isViewer, designViewEnabled } = state;
  if (isEsigned) {
    const prefix = dateUtils.isLessThanOneDayAgo(dateSigned) ? SIGNED_AT : SIGNED_ON;
    return { text: prefix + dateUtils.getShortDate(dateSigned) };
  }
  if (isDeclined) return { text: SIGN_DECLINE };
  const isOwn = designViewEnabled !== undefined && !isReply;
  if (isViewer && !(isOwn && deadline)) return undefined;
  if (!deadline) return { text: SIGN };
  if (dateUtils.isPastTime(deadline)) return { text: PASSED_SIGN_NOTE, deadline: 'passed' };
  return isViewer
    ? { text: getDraftDeadlineText(deadline), deadline: 'set' }
    : { text: getSignByDeadlineText(deadline) };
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
