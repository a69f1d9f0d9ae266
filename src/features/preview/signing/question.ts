import { html, type TemplateResult } from 'lit-html';
import type { Question } from '#view/windows/askToConfirm';
import { openPopup } from '#view/windows/openPopup';
import './question.css';

export interface OpenQuestion {
  /** Which button was chosen first. Never settles if the dialog is dismissed, or its window closes. */
  answer: Promise<boolean>;
  close(): void;
}

/** Shows a confirmation dialog that ends with the preview window, whose signal this is. */
export function showQuestion(content: TemplateResult, question: Question, signal: AbortSignal): OpenQuestion {
  let close = () => {};
  const answer = new Promise<boolean>((resolve) => {
    const message = html`<div class="signing-question">${content}</div>`;
    const callback = (isConfirmed: boolean) => signal.aborted || resolve(isConfirmed);
    ({ close } = openPopup('confirm:event', { ...question, message, signal, callback }));
  });
  return { answer, close };
}
