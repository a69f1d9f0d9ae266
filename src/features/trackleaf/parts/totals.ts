import { html, type TemplateResult } from 'lit-html';
import type { CellKind } from '../grid/Grid';

/** How many of the recipients did one thing. */
export interface Total {
  kind: CellKind;
  title: string;
  /** "2 of 3", or "N/A". */
  count: string;
  /** 0 to 100, unrounded. */
  percent: number;
  /** The percentage as text; may be empty. */
  label: string;
}

export const percentOf = (count: number, total: number): number => (total ? Math.min(100, (100 * count) / total) : 0);

/** `actionOf` tells what a click on a total does. A total without an action is no button. */
export function totals(list: Total[], actionOf: (kind: CellKind) => (() => void) | undefined): TemplateResult {
  const item = ({ kind, title, count, percent, label }: Total) => {
    const action = actionOf(kind);
    const line = html`
      <span>${title}</span> <b>${count}</b> <small>${label}</small>
      <span class="progress tl-msgtracking-bar"><span style="inline-size: ${percent}%"></span></span>`;
    return html`
      <li class="tl-msgtracking-${kind}">
        ${
          action
            ? html`<button class="tl-msgtracking-header" data-id=${kind} @click=${action}>${line}</button>`
            : html`<div class="tl-msgtracking-header" data-id=${kind}>${line}</div>`
        }
      </li>`;
  };
  return html`<ul class="aggregates">${list.map(item)}</ul>`;
}
