import { html, nothing, type TemplateResult } from 'lit-html';
import { fillHtml } from '#base/html/markup';
import { markup } from '#view/markup';
import type { TileMenuOption } from './TileMenuOption';
import './TileSlideInMenuPresenter.css';

/**
 * Renders the menu of an attachment tile or a list row. It has no state: the tile opens and closes it, and sees every
 * click on an option, which bubbles.
 */
export function TileSlideInMenuPresenter(options: readonly TileMenuOption[]): TemplateResult {
  return html`<div class="tile-slide-in-menu" data-slide-opts=${options.length}>${options.map(item)}</div>`;
}

function item(option: TileMenuOption): TemplateResult {
  const { base_class, icon_class, locale, isIconOnly, isEnabled = true, clickHandler } = option;
  // the space keeps the words apart in the accessible name
  const label = fillHtml(locale.replaceAll('<br', ' <br'));
  return html`
    <div class="item-wrapper">
      <button
        type="button"
        class="item ${base_class} ${icon_class} ${isEnabled ? '' : 'disabled'}"
        aria-disabled=${isEnabled ? nothing : 'true'}
        aria-label=${isIconOnly ? locale : nothing}
        title=${isIconOnly ? locale : nothing}
        @click=${clickHandler}
      >
        ${isIconOnly ? nothing : html`<span class="itemText">${markup(label)}</span>`}
      </button>
    </div>`;
}
