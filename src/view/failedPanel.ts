import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';

/** Placeholder for a screen that failed to load. */
export function failed(onRetry: () => void): () => TemplateResult {
  return () => html`
    <section class="in-place icon-caution wide" role="alert">
      <h3 aria-level="2">${Locale.Lists.SERVER_ERROR}</h3>
      <button class="btn btn-normal icon-refresh" @click=${onRetry}>${Locale.View.RETRY}</button>
    </section>`;
}
