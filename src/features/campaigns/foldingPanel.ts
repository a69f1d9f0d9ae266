import { html, nothing, type TemplateResult } from 'lit-html';
import { classMap } from 'lit-html/directives/class-map.js';

interface Panel {
  title: string | TemplateResult;
  /** Applied when it changes. In between, the main page folds the panel on a click. */
  isFolded?: boolean;
  isFoldable?: boolean;
  /** Stands in the header, beside the title. */
  action?: TemplateResult;
  onToggle?(): void;
}

export function foldingPanel(panel: Panel, body: unknown): TemplateResult {
  const { title, isFolded = false, isFoldable = true, action = nothing, onToggle } = panel;
  const heading = isFoldable
    ? html`<button aria-expanded=${!isFolded} @click=${onToggle ?? nothing}>${title}</button>`
    : html`<h3>${title}</h3>`;
  return html`
    <section class="panel ${classMap({ collapsible: isFoldable, collapsed: isFolded })}">
      <div class="panel-header">${heading}${action}</div>
      <div class="panel-body">${body}</div>
    </section>`;
}
