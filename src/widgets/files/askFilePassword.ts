import { html } from 'lit-html';
import { createRef, ref } from 'lit-html/directives/ref.js';
import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { AttachmentOptions } from '#service/attachments/AttachmentRecord';
import { pinAutocomplete } from '../passwords/pinAutocomplete';

/** The alert for an empty password field. `isOwnPin` selects the wording for a message PIN or the account password. */
export function nothingTyped(isOwnPin: boolean): AlertOptions {
  const { UNLOCK_BLANK_TITLE, PASSWORD_BLANK, UNLOCK_CONF_BLANK_TITLE, UNLOCK_CONF_BLANK } = Locale.Message;
  return isOwnPin
    ? { title: UNLOCK_BLANK_TITLE, text: PASSWORD_BLANK }
    : { title: UNLOCK_CONF_BLANK_TITLE, text: UNLOCK_CONF_BLANK };
}

export function wrongPassword(): AlertOptions {
  return { title: Locale.Message.UNLOCK_INCORRECT_TITLE, text: Locale.Message.PASSWORD_INCORRECT };
}

interface PromptTexts {
  title: string;
  label: string;
  confirmText: string;
}

interface PromptOptions {
  /** The default texts speak of a file. */
  texts?: PromptTexts;
  /** The prompt returns until something is entered. */
  isRequired?: boolean;
  /** Called when the prompt ends without a password. */
  onGiveUp?(): void;
  /** Closes the prompt when aborted. */
  signal?: AbortSignal;
}

function fileTexts(isOwnPin: boolean): PromptTexts {
  const { FileList } = Locale;
  return {
    title: isOwnPin ? FileList.MESSAGE_FYEO_CONTENT : FileList.MESSAGE_CONFIDENTIAL_CONTENT,
    label: isOwnPin ? FileList.MESSAGE_FYEO_CONTENT_BODY : FileList.MESSAGE_CONFIDENTIAL_CONTENT_BODY,
    confirmText: FileList.UNLOCK,
  };
}

/** Prompts for a protected file's password and calls back with it. For other files, calls back with '' immediately. */
export function askFilePassword(
  { fyeoType = 'Disabled' }: AttachmentOptions = {},
  onPassword: (password: string) => void,
  options: PromptOptions = {},
): void {
  if (fyeoType === 'Disabled') {
    onPassword('');
    return;
  }
  const isOwnPin = fyeoType === 'UniquePassword';
  const { texts = fileTexts(isOwnPin), isRequired = false, onGiveUp, signal } = options;
  const onNothing = isRequired ? () => askFilePassword({ fyeoType }, onPassword, options) : onGiveUp;
  const field = createRef<HTMLInputElement>();
  vent.pub('confirm:event', {
    title: texts.title,
    message: html`
      <div class="field">
        <label for="popup-fyeo-pass">${texts.label}</label>
        <input id="popup-fyeo-pass" type="password" autocomplete=${isOwnPin ? pinAutocomplete() : 'off'} ${ref(field)}>
      </div>`,
    confirmText: texts.confirmText,
    showCancelButton: !isRequired,
    hideCloseIcon: isRequired,
    signal,
    closecallback: onGiveUp,
    escapecallback: onNothing,
    callback(isConfirmed) {
      const password = field.value?.value;
      if (!isConfirmed) onGiveUp?.();
      else if (password) onPassword(password);
      else
        vent.pub('alert:event', {
          ...nothingTyped(isOwnPin),
          signal,
          ...(onNothing && { hideCloseIcon: true, callback: onNothing, escapecallback: onNothing }),
        });
    },
  });
}
