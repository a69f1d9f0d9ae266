import './participantsGrid.css';
import { html, nothing, type TemplateResult } from 'lit-html';
import { Directive, directive } from 'lit-html/directive.js';
import { Locale } from '#locale/Locale';
import { tooltipFactory } from '#view/tooltips/tooltipFactory';
import type { Sheet } from '../Sheet';
import { baseTooltipOptions } from '../tooltips/withTooltip';
import { cellClass, cellWords, columnIcon, columnName } from './cellLook';
import { type Cell, type Column, type Grid, type GridRow, uniqueEmail } from './Grid';
import { gridKeyboard } from './gridKeyboard';
import { gridTooltip } from './gridTooltip';

/** The number of rows, the sender's included, that show until the user asks for more. */
const maxParticipantsSize = 20;

/** The table of who did what. It is one stop of the Tab key, and a cell gets its tooltip when it is first reached. */
class ParticipantsGrid extends Directive {
  private grid!: Grid;
  private readonly reached = new WeakSet<Element>();
  /** The cell that the user reached last, with what it said when its tooltip was rendered. */
  private latest: { cell: HTMLTableCellElement; words: string | null } | undefined;

  /** Captures, so that the tooltip's own listeners are in place when the event arrives at the cell. */
  private readonly attachTooltip = {
    capture: true,
    handleEvent: ({ target }: Event) => {
      const cell = (target as Element).closest<HTMLTableCellElement>('td, th');
      if (!cell) return;
      this.latest = { cell, words: cell.ariaLabel };
      if (this.reached.has(cell)) return;
      this.reached.add(cell);
      const tooltip = () => gridTooltip(() => this.grid, cell);
      if (!tooltip()) return;
      const content = () => tooltip() ?? html``;
      tooltipFactory.create(cell, { ...baseTooltipOptions('tracking-tool-tip'), position: 'top', content });
    },
  };

  /** After a live update, an open tooltip would otherwise still offer a reminder to somebody who has signed. */
  private readonly updateTooltip = (): void => {
    const { cell, words } = this.latest ?? {};
    if (!cell || cell.ariaLabel === words) return;
    this.latest = { cell, words: cell.ariaLabel };
    tooltipFactory.redraw(cell);
  };

  render(sheet: Sheet, grid: Grid): TemplateResult {
    this.grid = grid;
    if (this.latest) queueMicrotask(this.updateTooltip);
    const { heading, columns, sender, rows } = grid;
    const isLong = rows.length + 1 > maxParticipantsSize;
    const showsAll = !isLong || sheet.isGridExpanded;
    return html`
      <table
        class="DOZ-md-parti-tbl ${showsAll ? 'show-all' : ''}"
        role="grid"
        aria-label=${heading}
        aria-readonly="true"
        @pointerover=${this.attachTooltip}
        @focus=${this.attachTooltip}
        @keydown=${gridKeyboard.onKeyDown}
        @focusin=${gridKeyboard.onFocusIn}
        @focusout=${gridKeyboard.onFocusOut}
      >
        <thead>
          <tr><th scope="col" class="line" tabindex="0">${heading}</th>${columns.map(columnHeader)}</tr>
        </thead>
        <tbody>
          <tr class="sender">
            <th scope="row" class="line" colspan=${columns.length + 1} tabindex="-1"><small>${sender.role}</small> ${sender.name}</th>
          </tr>
          ${(showsAll ? rows : rows.slice(0, maxParticipantsSize - 1)).map(recipientRow)}
        </tbody>
      </table>
      ${isLong ? showMoreButton(sheet) : nothing}`;
  }
}

export const participantsGrid = directive(ParticipantsGrid);

const columnHeader = ({ kind }: Column) =>
  html`<th scope="col" class="${kind} ${columnIcon(kind)}" tabindex="-1"><i class="visually-hidden">${columnName(kind)}</i></th>`;

const recipientRow = ({ role, name, email, isCurrentUser, cells }: GridRow) =>
  html`<tr class="user-${uniqueEmail(email)} ${isCurrentUser ? 'isCurrentUser' : ''}"><th scope="row" class="line" tabindex="-1"><small>${role}</small> ${name}</th>${cells.map(trackingCell)}</tr>`;

const trackingCell = (cell: Cell) =>
  html`<td tabindex="-1" aria-label=${cellWords(cell)}><span class=${cellClass(cell)}></span></td>`;

function showMoreButton(sheet: Sheet): TemplateResult {
  const { isGridExpanded } = sheet;
  const toggleOverviewList = () => {
    sheet.isGridExpanded = !isGridExpanded;
    sheet.changed();
  };
  return html`
    <button
      class="show-more btn btn-text ${isGridExpanded ? 'icon-up' : 'icon-down'}"
      aria-expanded=${isGridExpanded}
      @click=${toggleOverviewList}
    >
      ${isGridExpanded ? Locale.Trackleaf.SHOW_LESS : Locale.Trackleaf.SHOW_MORE}
    </button>`;
}
