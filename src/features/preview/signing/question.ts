import { html, type TemplateResult } from 'lit-html';
import { createRef, ref } from 'lit-html/directives/ref.js';
import { vent } from '#base/bus';
import type { Question } from '#view/windows/askToConfirm';
import './question.css';

export interface OpenQuestion {
  /** Which button was chosen first. Never settles if the dialog is dismissed or replaced, or its window closes. */
  answer: Promise<boolean>;
  /** Closes the dialog, unless another has replaced it. */
  close(): void;
}

/** Shows a confirmation dialog that ends with the preview window, whose signal this is. */
export function showQuestion(content: TemplateResult, question: Question, signal: AbortSignal): OpenQuestion {
  const body = createRef();
  const close = () => {
    if (body.value?.closest('dialog')?.open) vent.pub('close:alert:event');
  };
  signal.addEventListener('abort', close);
  const answer = new Promise<boolean>((resolve) =>
    vent.pub('confirm:event', {
      ...question,
      message: html`<div class="signing-question" ${ref(body)}>${content}</div>`,
      callback: (isConfirmed) => signal.aborted || resolve(isConfirmed),
    }),
  );
  return { answer, close };
}
