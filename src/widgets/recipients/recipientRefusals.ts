// The refusals of a send that concern its recipients. Compose and the signature wizard both show them.
import { html } from 'lit-html';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import { extractEmails, replaceEmailWithName } from '#model/people/contactNames';
import { type ResponseStatus, serviceErrorText } from '#service/transport/answer';
import { tellUnloaded } from '#view/onRefusal';
import { askToConfirm, tell } from '#view/windows/askToConfirm';

/** The user's consent to send again and invite the new recipients. */
export interface Invitation {
  /** The access code that the new recipient must enter. */
  craCode?: string;
}

const UNINVITE_MEMBER = 30;
const CODE_REQUIRED = 44;
const ONE_CODE_PER_MESSAGE = 45;
export const DISABLED_RECIPIENT = 8871;

export const isRecipientRefusal = ({ errorCode }: ResponseStatus): boolean =>
  [UNINVITE_MEMBER, CODE_REQUIRED, ONE_CODE_PER_MESSAGE, DISABLED_RECIPIENT].includes(Number(errorCode));

/** The service's message as plain text, with a paragraph for each line and without list dashes. */
export const refusalText = (status: ResponseStatus): string =>
  (serviceErrorText(status) ?? '').replace(/\r\n|\r|\n/g, '\n\n').replaceAll('- ', '');

/**
 * Shows the dialog for a refusal that passes `isRecipientRefusal`. Resolves with an invitation if the send is to be
 * repeated. Like `askToConfirm`, it never settles if the dialog is dismissed.
 */
export async function onRecipientRefusal(status: ResponseStatus): Promise<Invitation | undefined> {
  const code = Number(status.errorCode);
  if (code === UNINVITE_MEMBER) return askToInvite(status);
  if (code === CODE_REQUIRED) return inviteWithCode(status);
  const { CRA, BLOCKED } = Locale.ViewCompose;
  if (code === DISABLED_RECIPIENT) tellDisabled(status);
  else tell({ title: CRA.TITLE, text: CRA.NO_MULTIPLE_INVITES, confirmText: BLOCKED.CONFIRM });
  return undefined;
}

async function askToInvite(status: ResponseStatus): Promise<Invitation | undefined> {
  const { TITLE, CONTENT, CONFIRM, CANCEL } = Locale.ViewCompose.UNINVITE_MEMBER;
  const { errors = [] } = status;
  const strangers = errors.filter(({ errorCode }) => Number(errorCode) === UNINVITE_MEMBER);
  const content =
    errors.length > 0
      ? {
          message: html`<div>${strangers.map(({ message }) => html`<div><b>${message}</b></div>`)}</div><p>${CONTENT}</p>`,
        }
      : { text: refusalText(status) };
  return (await askToConfirm({ title: TITLE, ...content, confirmText: CONFIRM, cancelText: CANCEL })) ? {} : undefined;
}

async function inviteWithCode(status: ResponseStatus): Promise<Invitation | undefined> {
  const form = await import('./askForAccessCode').catch(tellUnloaded);
  const craCode = await form?.askForAccessCode(refusalText(status));
  return craCode ? { craCode } : undefined;
}

function tellDisabled(status: ResponseStatus): void {
  const { TITLE, CONTENT, CONFIRM } = Locale.ViewCompose.DISABLED_RECIPIENT;
  const addresses = extractEmails(refusalText(status)).join('\n');
  const people = App.portalPermissionsManager.isHideEmailEnabled ? replaceEmailWithName(addresses) : addresses;
  tell({ title: TITLE, text: `${CONTENT}\n${people}`, confirmText: CONFIRM });
}
