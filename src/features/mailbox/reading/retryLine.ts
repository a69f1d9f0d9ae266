import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { onReconnect } from '#view/onReconnect';

/** Stands in for a part of a mail's page that could not be loaded. */
export const retryLine = (text: string, onRetry: () => void): TemplateResult => html`
  <p class="state icon-caution" role="alert" ${onReconnect(onRetry)}>
    ${text}
    <button class="btn-link" @click=${onRetry}>${Locale.View.RETRY}</button>
  </p>`;
