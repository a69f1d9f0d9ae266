import { html } from 'lit-html';
import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { AttachmentOptions } from '#service/attachments/AttachmentRecord';

/** For those who leave the field empty: a PIN of the message's own was wanted, or else the account password. */
export function nothingTyped(isOwnPin: boolean): AlertOptions {
  const { UNLOCK_BLANK_TITLE, PASSWORD_BLANK, UNLOCK_CONF_BLANK_TITLE, UNLOCK_CONF_BLANK } = Locale.Message;
  return isOwnPin
    ? { title: UNLOCK_BLANK_TITLE, text: PASSWORD_BLANK }
    : { title: UNLOCK_CONF_BLANK_TITLE, text: UNLOCK_CONF_BLANK };
}

/** Asks for what opens a protected file, and calls back once something was typed. Other files need nothing. */
export function askFilePassword(
  { fyeoType = 'Disabled' }: AttachmentOptions = {},
  goOn: (password: string) => void,
): void {
  if (fyeoType === 'Disabled') {
    goOn('');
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
      if (password) goOn(password);
      else vent.pub('alert:event', nothingTyped(isOwnPin));
    },
  });
}
