import { html, nothing, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { nothingTyped } from '#widgets/files/askFilePassword';
import { pinAutocomplete } from '#widgets/passwords/pinAutocomplete';
import type { Lock } from './readingOf';

/** The loading indicator. */
export const decrypting = (): TemplateResult =>
  html`<p class="AjaxLoaderView" role="status"><span class="ajax-loader-text">${Locale.Message.DECRYPTING}</span></p>`;

export function recalled(reason: string | undefined, isKnown: boolean): TemplateResult {
  const { MESSAGE_RECALLED_CONTENT, MESSAGE_RECALLED_REASON, MESSAGE_RECALLED_EMPTY_REASON } = Locale.Message;
  const why = reason
    ? html`<p class="plain-text"><b>${MESSAGE_RECALLED_REASON}</b> ${reason}</p>`
    : html`<p>${MESSAGE_RECALLED_EMPTY_REASON}</p>`;
  return html`
    <section class="in-place icon-recall">
      <h3>${MESSAGE_RECALLED_CONTENT}</h3>
      ${reason || isKnown ? why : nothing}
    </section>`;
}

/** The password form of a locked message. */
export function lockPanel(lock: Lock, isBusy: boolean, onUnlock: (password: string) => void): TemplateResult {
  const { Message } = Locale;
  const isFyeo = lock === 'fyeo';
  const unlock = (field: HTMLInputElement) => {
    onUnlock(field.value);
    field.value = '';
  };
  const onClick = ({ currentTarget }: Event) => {
    if (isBusy) return;
    const field = (currentTarget as HTMLButtonElement).form!.querySelector('input')!;
    if (field.value) unlock(field);
    else vent.pub('alert:event', { ...nothingTyped(isFyeo), callback: () => field.focus() });
  };
  const onSubmit = (event: SubmitEvent) => {
    event.preventDefault();
    if (!isBusy) unlock((event.currentTarget as HTMLFormElement).querySelector('input')!);
  };
  return html`
    <section class="in-place ${isFyeo ? 'icon-fyeo' : 'icon-confidential'}">
      <h3>${isFyeo ? Message.MESSAGE_FYEO_HEADER_NOTE : Message.MESSAGE_CONFIDENTIAL_HEADER}</h3>
      <p>${isFyeo ? Message.MESSAGE_FYEO_CONTENT_NOTE : Message.MESSAGE_CONFIDENTIAL_CONTENT_NOTE}</p>
      <form class="field" @submit=${onSubmit}>
        <label for="message-password">${isFyeo ? Message.UNIQUE_PASSWORD : Message.MESSAGE_CONFIDENTIAL_PLACEHOLDER}</label>
        <input id="message-password" type="password" autocomplete=${isFyeo ? pinAutocomplete() : 'off'}>
        <button type="button" class="btn btn-primary icon-lock ${isBusy ? 'disabled' : ''}" @click=${onClick}>${Message.UNLOCK}</button>
      </form>
      <p class="hint">${isFyeo ? Message.MESSAGE_FYEO_FOOTER_NOTE : Message.MESSAGE_CONFIDENTIAL_FOOTER_NOTE}</p>
    </section>`;
}
