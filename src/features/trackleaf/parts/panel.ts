import { html, nothing, type TemplateResult } from 'lit-html';
import type { PanelName, Sheet } from '../Sheet';
import type { Tip } from '../tooltips/tooltips';
import { infoButton } from '../tooltips/withTooltip';

export interface PanelOptions {
  /** The key of its fold in the sheet's record. */
  name: PanelName;
  title: string;
  className?: string;
  /** Applies until the sheet's record holds a fold for the panel. */
  startsFolded?: boolean | undefined;
  /** The number of entries, shown after the title so that a folded panel tells it. */
  count?: number;
  /** Explains the panel as a whole. */
  tip?: Tip | undefined;
}

/** A section of the sheet that folds. */
export function panel(sheet: Sheet, options: PanelOptions, body: unknown): TemplateResult {
  const { name, title, className = '', startsFolded = false, count, tip } = options;
  const isFolded = sheet.isFolded(name) ?? startsFolded;
  return html`
    <section class="panel collapsible ${className} ${isFolded ? 'collapsed' : ''}">
      <h3 class="panel-header">
        <button aria-expanded=${!isFolded} @click=${() => sheet.fold(name, !isFolded)}>
          <span class="panel-title">${title} ${count ? html`<small>${count}</small>` : nothing}</span>
        </button>
      </h3>
      <div class="panel-body">${infoButton(title, tip)} ${body}</div>
    </section>`;
}
