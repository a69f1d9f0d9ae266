import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { isSheetOnly } from '#app/routing/currentRoute';
import { Folders, ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { bareGuid } from '#base/guid';
import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import { knownName, localPart } from '#model/people/contactNames';
import { tipContent } from '../tooltips/withTooltip';
import { type AnswerLine, answerLines } from './answerLines';
import { cellWords } from './cellLook';
import type { Cell, Grid, GridPerson, GridRow } from './Grid';
import { leaveTooltipTo } from './gridKeyboard';
import { reminderPrompt } from './reminderPrompt';

/** The tooltip of one of the grid's table cells, if it has one. `latest` returns the grid as it is on screen. */
export function gridTooltip(latest: () => Grid, element: HTMLTableCellElement): TemplateResult | undefined {
  const grid = latest();
  const { rowIndex } = element.parentElement as HTMLTableRowElement;
  const columnIndex = element.cellIndex - 1;
  const column = grid.columns[columnIndex];
  if (rowIndex === 0) return column && html`<div class="tl-tool-tip ${column.kind}">${tipContent(column.tip)}</div>`;
  const row = grid.rows[rowIndex - 2];
  const cell = row?.cells[columnIndex];
  if (!row || !cell) return addressTooltip(row ?? grid.sender);
  return html`
    <div class="tl-tool-tip ${cell.kind}" @keydown=${leaveTooltipTo(element)}>${cellTooltip(latest, row, cell)}</div>`;
}

const addressTooltip = ({ email }: GridPerson) =>
  email && !App.portalPermissionsManager.isHideEmailEnabled ? html`<p>${email}</p>` : undefined;

function cellTooltip(latest: () => Grid, row: GridRow, cell: Cell): TemplateResult {
  const grid = latest();
  const { tip } = cell;
  const name = getName(tip && 'email' in tip ? tip.email : row.email, grid);
  switch (tip?.type) {
    case 'note':
      return tipContent(tip.tip);
    case 'sentence':
      return html`<p><b>${name}</b>${tip.text}</p>`;
    case 'reminder':
      return html`${reminderPrompt(grid.reminders!, () => latest().reminders, { name, email: row.email }, grid.rows.length > 1)}`;
    case 'answers': {
      const { date, lines } = answerLines(tip.records);
      const list = html`
        <p><small>${Locale.Compose.TO}</small></p>
        <ul class="related ${tip.records.length > 1 ? 'multiple' : ''}">${lines.map(answerLine)}</ul>`;
      return html`${actLine(name, date ? cellWords({ ...cell, date }) : '')} ${lines.length > 0 ? list : nothing}`;
    }
    default:
      return actLine(name, cellWords(cell));
  }
}

const actLine = (name: string, words: string) => html`<p class="act"><b>${name}</b> <span>${words}</span></p>`;

function answerLine({ name, date, messageGuid }: AnswerLine): TemplateResult {
  const viewButton = (guid: string) =>
    html`<button class="btn btn-normal" @click=${() => viewMessage(guid)}>${Locale.Trackleaf.VIEW_MESSAGE}</button>`;
  return html`<li>${actLine(name, dateUtils.getShortDate(date))} ${messageGuid ? viewButton(messageGuid) : nothing}</li>`;
}

function viewMessage(guid: string): void {
  const module = ModuleNames.Messages;
  const folder = Folders[module]?.byName.Inbox;
  const route = { module, folder, action: ModuleAction.View, guid: bareGuid(guid), subAction: null };
  if (isSheetOnly()) vent.pub('single:set:route', route);
  else App.setRoute(route);
}

/** The name of the user or of a contact, else the one in the grid, else the address up to its "@". */
function getName(email: string, { rows }: Grid): string {
  const row = rows.find((one) => isSameAddress(one.email, email));
  return knownName(email) || row?.name || localPart(email);
}
