import { html } from 'lit-html';
import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { AttachmentOptions } from '#service/attachments/AttachmentRecord';

/** The alert for an empty password field. `isOwnPin` selects the wording for a message PIN or the account password. */
export function nothingTyped(isOwnPin: boolean): AlertOptions {
  const { UNLOCK_BLANK_TITLE, PASSWORD_BLANK, UNLOCK_CONF_BLANK_TITLE, UNLOCK_CONF_BLANK } = Locale.Message;
  return isOwnPin
    ? { title: UNLOCK_BLANK_TITLE, text: PASSWORD_BLANK }
    : { title: UNLOCK_CONF_BLANK_TITLE, text: UNLOCK_CONF_BLANK };
}

/** Prompts for a protected file's password and calls back with it. For other files, calls back with '' immediately. */
export function askFilePassword(
  { fyeoType = 'Disabled' }: AttachmentOptions = {},
  onPassword: (password: string) => void,
): void {
  if (fyeoType === 'Disabled') {
    onPassword('');
    return;
  }
  const { FileList } = Locale;
  const isOwnPin = fyeoType === 'UniquePassword';
  vent.pub('confirm:event', {
    title: isOwnPin ? FileList.MESSAGE_FYEO_CONTENT : FileList.MESSAGE_CONFIDENTIAL_CONTENT,
    message: html`
      <div class="field">
        <label for="popup-fyeo-pass">
          ${isOwnPin ? FileList.MESSAGE_FYEO_CONTENT_BODY : FileList.MESSAGE_CONFIDENTIAL_CONTENT_BODY}
        </label>
        <input id="popup-fyeo-pass" type="password" autocomplete="off">
      </div>`,
    confirmText: FileList.UNLOCK,
    callback(isConfirmed) {
      const password = document.querySelector<HTMLInputElement>('#popup-fyeo-pass')?.value;
      if (!isConfirmed) return;
      if (password) onPassword(password);
      else vent.pub('alert:event', nothingTyped(isOwnPin));
    },
  });
}
