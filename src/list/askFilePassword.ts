import { html } from 'lit-html';
import '../app/alert';
import { vent } from '../base/bus';
import { Locale } from '../locale/Locale';
import type { AttachmentOptions } from '../service/AttachmentRecord';

/** Asks for what opens a protected file, and calls back once something was typed. Other files need nothing. */
export function askFilePassword(
  { fyeoType = 'Disabled' }: AttachmentOptions = {},
  goOn: (password: string) => void,
): void {
  if (fyeoType === 'Disabled') {
    goOn('');
    return;
  }
  const { FileList, Message } = Locale;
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
      else
        vent.pub('alert:event', {
          title: isOwnPin ? Message.UNLOCK_BLANK_TITLE : Message.UNLOCK_CONF_BLANK_TITLE,
          text: isOwnPin ? Message.PASSWORD_BLANK : Message.UNLOCK_CONF_BLANK,
        });
    },
  });
}
