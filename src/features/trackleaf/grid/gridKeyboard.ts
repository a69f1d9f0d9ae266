const tableOf = ({ currentTarget }: Event) => currentTarget as HTMLTableElement;
/** The cell at which the Tab key enters the grid. */
const entryOf = (table: HTMLTableElement) => table.rows[0]!.cells[0]!;

/** The cell that a key leads to, if it is a navigation key and there is such a cell. */
function nextCell({ rows }: HTMLTableElement, cell: HTMLTableCellElement, key: string): HTMLElement | undefined {
  const { rowIndex, cells } = cell.parentElement as HTMLTableRowElement;
  const column = cell.cellIndex;
  // the sender's row has a single cell, which the other columns pass over
  const inColumn = (step: number) => rows[rowIndex + step]?.cells[column] ?? rows[rowIndex + 2 * step]?.cells[column];
  return {
    ArrowLeft: cells[column - 1],
    ArrowRight: cells[column + 1],
    ArrowUp: inColumn(-1),
    ArrowDown: inColumn(1),
    Home: cells[0],
    End: cells[cells.length - 1],
  }[key];
}

const tooltipButton = (cell: HTMLElement) =>
  document.getElementById(cell.getAttribute('aria-describedby') ?? '')?.querySelector('button');

/** The table's listeners: arrow keys move between the cells, and Enter moves into the buttons of a cell's tooltip. */
export const gridKeyboard = {
  onKeyDown(event: KeyboardEvent): void {
    const cell = event.target as HTMLTableCellElement;
    if (event.altKey || event.metaKey) return;
    const entersTooltip = event.key === 'Enter' || event.key === ' ';
    // opens the tooltip again after Escape
    if (entersTooltip) cell.click();
    const next = entersTooltip ? tooltipButton(cell) : nextCell(tableOf(event), cell, event.key);
    if (entersTooltip || next) event.preventDefault();
    next?.focus();
  },

  /** While the focus is inside, no cell is a stop, so that Tab and Shift+Tab both leave the grid. */
  onFocusIn(event: Event): void {
    entryOf(tableOf(event)).tabIndex = -1;
  },

  onFocusOut(event: Event): void {
    entryOf(tableOf(event)).tabIndex = 0;
  },
};

/** For the content of a cell's tooltip: Tab past its first or last button goes on from the cell. */
export const leaveTooltipTo =
  (cell: HTMLElement) =>
  (event: KeyboardEvent): void => {
    const content = event.currentTarget as HTMLElement;
    const buttons = [...content.querySelectorAll('button')];
    if (event.key !== 'Tab' || event.target !== buttons.at(event.shiftKey ? 0 : -1)) return;
    if (event.shiftKey) event.preventDefault();
    // the browser would go from the cell into the open tooltip again
    else content.closest<HTMLElement>('[popover]')?.hidePopover();
    cell.focus();
  };
