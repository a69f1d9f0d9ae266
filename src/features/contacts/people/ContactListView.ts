import { html, nothing, type TemplateResult } from 'lit-html';
import { styleMap } from 'lit-html/directives/style-map.js';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import type { ContactListTile } from './refactorContactList';
import './ContactListView.css';

/** Renders the rows of People. A row opens nothing: it has only a checkbox and a menu. */
export class ContactListView extends ListPresenter<ContactListTile, ListOptions> {
  constructor(root: HTMLElement, options: ListOptions) {
    super(root, { ...options, className: 'ContactListView' });
  }

  protected tile(row: ContactListTile): TemplateResult {
    const { name, email, group, photo, meta } = row;
    return html`
      <div class="tile-details-holder isread" style=${styleMap({ '--photo': photo ? `url("${CSS.escape(photo)}")` : undefined })}>
        ${this.tickBox(row, meta.iconClass, name)}
        <div class="contact-lines">
          <span class="line name">${name}</span>
          ${email ? html`<span class="line email">${email}</span>` : nothing}
          <span class="line group">${group}</span>
        </div>
        <div class="tile-footer">${this.menuButton(row)}</div>
      </div>`;
  }
}
