/** One figure of a measurement. Lower is better. */
export interface Row {
  name: string;
  value: number;
  /** "ms", "kB" and the like; none for a count. */
  unit?: string;
  /** The same work done in the simplest way, in the same run. */
  baseline?: number;
  /** The highest acceptable `value`. */
  limit?: number;
  /** The highest acceptable `value / baseline`. Prefer it for times, which depend on the machine and its load. */
  ratioLimit?: number;
  /** Why the goal is not reached yet. The row is still marked as missed, but does not fail the run. */
  knownMiss?: string;
}

/** A figure that could not be measured (NaN, or a ratio without a baseline) misses its limit. */
function isMissed({ value, baseline = Number.NaN, limit, ratioLimit }: Row): boolean {
  const isWithinLimit = limit === undefined || value <= limit;
  const isWithinRatio = ratioLimit === undefined || value <= ratioLimit * baseline;
  return !(isWithinLimit && isWithinRatio);
}

export const isFailure = (row: Row): boolean => isMissed(row) && !row.knownMiss;

function format(figure: number | undefined, unit = ''): string {
  return figure === undefined ? '' : `${figure.toLocaleString('en', { maximumFractionDigits: 1 })} ${unit}`.trim();
}

function verdict(row: Row): string {
  if (isMissed(row)) return row.knownMiss ? `MISSED (known: ${row.knownMiss})` : 'MISSED';
  return row.limit === undefined && row.ratioLimit === undefined ? '' : 'ok';
}

function cellsOf(row: Row): string[] {
  const { name, value, unit, baseline, limit, ratioLimit } = row;
  const ratio = baseline ? `${(value / baseline).toFixed(2)} x` : '';
  const limits = [format(limit, unit), ratioLimit && `${ratioLimit} x`].filter(Boolean).join(', ');
  return [name, format(value, unit), format(baseline, unit), ratio, limits, verdict(row)];
}

export function formatTable(rows: Row[]): string {
  const lines = [['', 'measured', 'baseline', 'ratio', 'limit', ''], ...rows.map(cellsOf)];
  const align = (cell: string, column: number, { length }: string[]) => {
    const width = Math.max(...lines.map((cells) => cells[column]!.length));
    return column === 0 || column === length - 1 ? cell.padEnd(width) : cell.padStart(width);
  };
  return lines.map((cells) => cells.map(align).join('   ').trimEnd()).join('\n');
}
