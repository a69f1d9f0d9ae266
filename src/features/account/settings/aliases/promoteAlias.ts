/*
 * Makes an alias the master address of the account. Users with a password first go through a
 * dialog that checks the current password and a new one typed twice, while single sign-on users
 * skip it and send no passwords. The request then goes out under a module-wide flag that drops
 * further calls until the answer is in. A refusal is handed to `onRefusal` with a retry that
 * starts the whole path again, and a success ends in a logout.
 */
import { html } from 'lit-html';
import { createRef, ref } from 'lit-html/directives/ref.js';
import { App } from '#app/App';
import { isSSOUser } from '#app/permissions/isSSOUser';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { ask } from '#service/transport/ask';
import { ServiceUser } from '#service/user/ServiceUser';
import { markup } from '#view/markup';
import { onRefusal, unreachableNotice } from '#view/onRefusal';
import { openPopup } from '#view/windows/openPopup';
import { askTwice } from '#widgets/passwords/askTwice';

interface Passwords {
  oldPassword?: string;
  newPassword?: string;
}

let isPromoting = false;

/** Makes an alias the account's master address. The user then has to sign in again. */
export async function promoteAlias(address: string): Promise<void> {
  // A call made while a request is running returns silently. The flag goes up only after the
  // dialog, so cancelling the dialog has nothing to undo.
  if (isPromoting) return;
  // The empty object still counts as an answer: it passes the check below, and both passwords
  // reach the service as undefined. Only a dialog that ended without a new password gives
  // undefined and stops here.
  const passwords: Passwords | undefined = isSSOUser() ? {} : await askForPasswords(address);
  if (!passwords) return;
  isPromoting = true;
  const answer = await ask<object>((callback) =>
    ServiceUser.promoteUserAlias(address, passwords.oldPassword, passwords.newPassword, callback),
  );
  // Cleared before the answer is handled, because the retry given to `onRefusal` calls this
  // function again and would otherwise return at its first line.
  isPromoting = false;

  const { PROMOTE_EMAIL_ALIAS: texts, PASSWORD_UNCONFIRMED, ALIAS_PROMOTION_SSO: success } = Locale.Account;
  if (answer.responseStatus) {
    const incorrect = { title: texts.INCORRECT_OLD_PASSWORD_TITLE, text: texts.INCORRECT_OLD_PASSWORD_MESSAGE };
    const unconfirmed = { title: PASSWORD_UNCONFIRMED.TITLE, text: PASSWORD_UNCONFIRMED.MESSAGE };
    // Only users who sent a new password get the text about an unconfirmed password for status 0.
    // Single sign-on users sent none, so they get the general notice.
    const unanswered = passwords.newPassword ? unconfirmed : unreachableNotice();
    onRefusal(answer, () => void promoteAlias(address), { 0: unanswered, 800: incorrect });
    return;
  }
  // The logout waits until this notice is closed. Users with a password are logged out at once.
  if (isSSOUser()) {
    const notice = { title: success.TITLE, text: success.MESSAGE, confirmText: success.CONFIRM_TEXT };
    // also after Escape: the page still holds the former address
    await openPopup('alert:event', notice).closed;
  }
  App.logout();
}

async function askForPasswords(address: string): Promise<Passwords | undefined> {
  const texts = Locale.Account.PROMOTE_EMAIL_ALIAS;
  const description = App.platformInfo.isMobile ? texts.DESC_FOR_MOBILE : texts.DESC;
  const body = createRef<HTMLElement>();
  const field = (label: string, autocomplete: string) => html`
    <input type="password" aria-label=${label} placeholder=${label} autocomplete=${autocomplete} autocapitalize="none">`;
  const fields = html`
    <div class="promote-alias-fields" ${ref(body)}>
      <p>${markup(fillHtml(description, { '{emailAddress}': address }))}</p>
      ${field(texts.OLD_PASSWORD, 'current-password')} ${field(texts.NEW_PASSWORD, 'new-password')}
      ${field(texts.NEW_PASSWORD_CONFIRM, 'new-password')}
      <p class="error" role="alert"></p>
    </div>`;

  let oldPassword = '';
  // Returns the new password if the input is valid, or undefined after showing the problem. Each
  // reading empties the fields, so after a mistake all three have to be typed again.
  const read = () => {
    const inputs = [...body.value!.querySelectorAll('input')];
    // Relies on the order of the inputs in the template: current, new, repeated. The values are
    // copied here, before the fields are emptied.
    const [current = '', password = '', repeated = ''] = inputs.map(({ value }) => value);
    const problem = inputProblem(current, password, repeated);
    for (const input of inputs) input.value = '';
    body.value!.querySelector('.error')!.textContent = problem ?? '';
    if (problem) inputs[0]?.focus();
    // The return value carries only the new password, so the current one leaves through this outer
    // variable.
    oldPassword = current;
    return problem ? undefined : password;
  };
  const question = {
    title: texts.TITLE,
    confirmText: texts.CONFIRM,
    cancelText: texts.CANCEL,
    customClass: 'promote-alias-confirm',
  };
  const newPassword = await askTwice(question, fields, read);
  return newPassword ? { oldPassword, newPassword } : undefined;
}

function inputProblem(current: string, password: string, repeated: string): string | undefined {
  const texts = Locale.Account.PROMOTE_EMAIL_ALIAS;
  // The first problem found is the one shown: with an empty current password and two different new
  // ones, the user is asked for the current password and not told about the mismatch.
  if (!current) return texts.CURRENT_PASSWORD_REQUIRED;
  if (!password || !repeated) return texts.NEW_PASSWORD_REQUIRED;
  return password === repeated ? undefined : texts.NEW_PASSWORD_REQUIRE_MATCH;
}
