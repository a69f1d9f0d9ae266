import { html } from 'lit-html';
import { createRef, ref } from 'lit-html/directives/ref.js';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { markup } from '#view/markup';
import { nothingTyped } from '#widgets/files/askFilePassword';

/** Asks for a locked message's PIN or account password, again and again while the field is left empty. */
export function askMessagePassword(fyeoType: string | undefined, onPassword: (password: string) => void): void {
  const isOwnPin = fyeoType !== 'AccountPassword';
  const lock = isOwnPin ? 'MESSAGE_FYEO' : 'MESSAGE_CONFIDENTIAL';
  const { Message, FileList } = Locale;
  const input = createRef<HTMLInputElement>();
  const askAgain = () => askMessagePassword(fyeoType, onPassword);
  vent.pub('confirm:event', {
    title: Message[lock],
    message: html`
      <p>${markup(fillHtml(Message[`${lock}_CONTENT`]))}</p>
      <div class="field">
        <label for="fyeo-pass">${Message[`${lock}_PLACEHOLDER`]}</label>
        <input id="fyeo-pass" type="password" autocomplete="off" ${ref(input)}>
      </div>`,
    confirmText: FileList.UNLOCK,
    callback(isConfirmed) {
      const password = input.value?.value;
      if (!isConfirmed) return;
      if (password) onPassword(password);
      else vent.pub('alert:event', { ...nothingTyped(isOwnPin), hideCloseIcon: true, callback: askAgain });
    },
  });
}
