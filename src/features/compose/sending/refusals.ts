import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { lockCodes } from '#service/messages/lockCodes';
import { codeOf, type Failure, type ResponseStatus, SESSION_EXPIRED } from '#service/transport/answer';
import { tellUndone } from '#view/orders/carryOut';
import { type Question, tell } from '#view/windows/askToConfirm';
import {
  DISABLED_RECIPIENT,
  type Invitation,
  isRecipientRefusal,
  onRecipientRefusal,
  refusalText,
} from '#widgets/recipients/recipientRefusals';
import type { DOZCompose } from '../draft/DOZCompose';
import './refusals.css';

const ComposeConstants = {
  BLACKLIST_WORD: 17,
  DAILY_LIMIT: 28,
  WRONG_PASSWORD: 38,
  RECALLED: 915,
  PROTECTION_DISABLED: 922,
  CORRECT_RECIPIENT: 1206024,
  BLOCKED: 1206906,
};

/** A dialog's message below a large icon. */
export const illustrated = (icon: string, text: string): TemplateResult => html`
  <div class="icons-wrapper single-icon text-center"><span class=${icon}></span></div>
  <p class="popup-content">${text}</p>`;

/** Tells why the service refused the send. Resolves with an invitation if the user wants it repeated. */
export async function onComposeError(compose: DOZCompose, failure: Failure): Promise<Invitation | undefined> {
  const { draft, order } = compose;
  const { responseStatus: status } = failure;
  const isAboutRecipients = [ComposeConstants.CORRECT_RECIPIENT, DISABLED_RECIPIENT].includes(codeOf(failure));
  // the notice gives the focus back to the field
  if (isAboutRecipients && !compose.isClosed) compose.recipients.show('to');
  if (isRecipientRefusal(status)) return onRecipientRefusal(status);
  if (codeOf(failure) === ComposeConstants.WRONG_PASSWORD) draft.fyeoPassword = '';
  if ([0, SESSION_EXPIRED].includes(codeOf(failure))) tellUndone(order, failure);
  else tell({ ...refusalNotice(status), orders: [order] });
  return undefined;
}

function refusalNotice(status: ResponseStatus): Question {
  const { CORRECT_RECIPIENT, BLACKLIST_WORD, BLOCKED, FYEO, ERROR, GENERAL_ERROR } = Locale.ViewCompose;
  const { INCORRECT_FORMAT, NO_MESSAGES_REMAINING } = Locale.Compose;
  const text = refusalText(status);
  switch (Number(status.errorCode)) {
    case ComposeConstants.CORRECT_RECIPIENT:
      return { title: CORRECT_RECIPIENT.TITLE, text: INCORRECT_FORMAT, confirmText: CORRECT_RECIPIENT.CONFIRM };
    case ComposeConstants.BLACKLIST_WORD:
      return { title: BLACKLIST_WORD.TITLE, text, confirmText: BLACKLIST_WORD.CONFIRM };
    case ComposeConstants.BLOCKED:
      return { title: BLOCKED.TITLE, text: `${BLOCKED.TEXT}\n${text}`, confirmText: BLOCKED.CONFIRM };
    case ComposeConstants.PROTECTION_DISABLED:
      return { title: FYEO.ERROR_TITLE, text: FYEO.ERROR_MESSAGE, confirmText: FYEO.ERROR_CONFIRM };
    case ComposeConstants.DAILY_LIMIT:
      return {
        title: NO_MESSAGES_REMAINING.TITLE,
        message: illustrated('icon-secure-email', NO_MESSAGES_REMAINING.CONTENT),
      };
    default:
      return {
        title: text ? ERROR : GENERAL_ERROR.TITLE,
        text: text || GENERAL_ERROR.TEXT,
        confirmText: GENERAL_ERROR.CONFIRM,
      };
  }
}

/** Tells why the draft could not be read back before the send. */
export function onReadFailure({ draft, order }: DOZCompose, failure: Failure): void {
  // otherwise a mistyped PIN would be used for every further attempt
  if (lockCodes.includes(codeOf(failure))) draft.fyeoPassword = '';
  const { TITLE, MESSAGE } = Locale.Compose.RECALLED_MESSAGE;
  tellUndone(order, failure, { [ComposeConstants.RECALLED]: { title: TITLE, text: MESSAGE } });
}
