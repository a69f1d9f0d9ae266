import { html } from 'lit-html';
import { App } from '#app/App';
import { isForInputMethod } from '#base/composition';
import { EventUtils } from '#model/mail/EventUtils';
import { cancelEvent } from '#view/cancelEvent';
import type { Question } from '#view/windows/askToConfirm';
import { openPopup } from '#view/windows/openPopup';

/**
 * Shows a dialog in which a secret is typed twice. It stays open until `read` returns the secret; otherwise `read`
 * shows what is wrong. Resolves with nothing on cancel, and never settles if the dialog is dismissed.
 */
export function askTwice(question: Question, fields: unknown, read: () => string | undefined) {
  const onFocus = (event: FocusEvent) =>
    App.platformInfo.isMobileSize && EventUtils.bindingFocusEventToPopupInputFields(event);
  return new Promise<string | undefined>((resolve) => {
    const take = () => {
      const secret = read();
      if (!secret) return;
      popup.close();
      resolve(secret);
    };
    const onKeydown = (event: KeyboardEvent) => {
      if (event.key !== 'Enter' || isForInputMethod(event) || !(event.target instanceof HTMLInputElement)) return;
      // the dialog's own Enter handler would close it even when the entries differ
      cancelEvent(event);
      take();
    };
    const popup = openPopup('confirm:event', {
      ...question,
      message: html`<div @keydown=${onKeydown} @focusin=${onFocus}>${fields}</div>`,
      closeOnConfirm: false,
      callback: (isConfirmed) => (isConfirmed ? take() : resolve(undefined)),
    });
  });
}
