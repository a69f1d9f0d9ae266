import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';

/** Stands in for content that failed to load. A wide panel takes the tracking sheet's column too. */
export function failedPanel(onRetry: () => void, { isWide = true } = {}): TemplateResult {
  return html`
    <section class="in-place icon-caution ${isWide ? 'wide' : ''}" role="alert">
      <h3 aria-level="2">${Locale.Lists.SERVER_ERROR}</h3>
      <button class="btn btn-normal icon-refresh" @click=${onRetry}>${Locale.View.RETRY}</button>
    </section>`;
}
