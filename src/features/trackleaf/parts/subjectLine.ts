import { html, type TemplateResult } from 'lit-html';

/** The line that names the item in its overview. */
export const subjectLine = (label: string, text: string): TemplateResult =>
  html`<p class="DOZ-md-subject"><small>${label}:</small> ${text}</p>`;
