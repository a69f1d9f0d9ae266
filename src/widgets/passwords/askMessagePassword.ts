import { html } from 'lit-html';
import { createRef, ref } from 'lit-html/directives/ref.js';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { askToConfirm, type Question } from '#view/windows/askToConfirm';
import { nothingTyped } from '../files/askFilePassword';
import { pinAutocomplete } from './pinAutocomplete';

/** Asks for a message's PIN, or else for the account password. Resolves with the entry, or with nothing on cancel. */
export async function askMessagePassword(isOwnPin: boolean, more: Question = {}): Promise<string | undefined> {
  const { Message, FileList } = Locale;
  const [title, explanation, placeholder] = isOwnPin
    ? [Message.MESSAGE_FYEO, Message.MESSAGE_FYEO_CONTENT, Message.MESSAGE_FYEO_PLACEHOLDER]
    : [Message.MESSAGE_CONFIDENTIAL, Message.MESSAGE_CONFIDENTIAL_CONTENT, Message.MESSAGE_CONFIDENTIAL_PLACEHOLDER];
  const input = createRef<HTMLInputElement>();
  const message = html`
    <div class="field">
      <p>${explanation}</p>
      <input id="fyeo-pass" type="password" autocomplete=${isOwnPin ? pinAutocomplete() : 'off'} placeholder=${placeholder} aria-label=${placeholder} ${ref(input)}>
    </div>`;
  const isConfirmed = await askToConfirm({ title, message, confirmText: FileList.UNLOCK, ...more });
  return isConfirmed ? (input.value?.value ?? '') : undefined;
}

/** Like `askMessagePassword`, but answers an empty entry with an alert and asks again. */
export async function requireMessagePassword(isOwnPin: boolean): Promise<string | undefined> {
  const password = await askMessagePassword(isOwnPin);
  if (password !== '') return password;
  await new Promise<void>((callback) =>
    vent.pub('alert:event', { ...nothingTyped(isOwnPin), hideCloseIcon: true, callback }),
  );
  return requireMessagePassword(isOwnPin);
}
