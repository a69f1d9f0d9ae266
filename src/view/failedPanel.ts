import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { onReconnect } from './onReconnect';

/**
 * Stands in for content that failed to load. If only the connection was away, `onRetry` runs by itself once it is back. A
 * wide panel takes the tracking sheet's column too.
 */
export function failedPanel(onRetry: () => void, { isWide = true } = {}): TemplateResult {
  return html`
    <section class="in-place icon-caution ${isWide ? 'wide' : ''}" role="alert" ${onReconnect(onRetry)}>
      <h3 aria-level="2">${Locale.Lists.SERVER_ERROR}</h3>
      <button class="btn btn-normal icon-refresh" @click=${onRetry}>${Locale.View.RETRY}</button>
    </section>`;
}

/** The same for a part of a page. */
export const failedBanner = (onRetry: () => void): TemplateResult => html`
  <div class="banner error icon-caution" role="alert" ${onReconnect(onRetry)}>
    <span>${Locale.Lists.SERVER_ERROR}</span>
    <button class="btn btn-normal" @click=${onRetry}>${Locale.MessageList.REFRESH}</button>
  </div>`;
