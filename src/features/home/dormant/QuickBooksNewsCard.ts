/*
 * Renders a small announcement card into the overlay container of the home screen, with its text
 * taken from the locale and no handlers or state of its own.
 */
import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';
import './QuickBooksNewsCard.css';

/** Announces sending from QuickBooks, in the home screen's overlay. Mounts on construction. */
export class QuickBooksNewsCard extends Presenter {
  constructor() {
    // The lookup runs before `super`, which needs the element, so the home screen must already be
    // in the page.
    const overlay = document.querySelector<HTMLElement>('.Glowhall .overlay-container');
    if (!overlay) throw new Error('The news card needs the home screen.');
    super(overlay);
    this.mount();
  }

  protected template(): TemplateResult {
    return html`
      <div class="quickbooks-news">
        <div class="card">
          <header><div class="header-image"></div><span class="header-icon icon-circle-lock"></span></header>
          <p class="body">${Locale.Glowhall.QUICKBOOKS_NEWS}</p>
        </div>
      </div>`;
  }
}
