import { vent } from '#base/bus';
import { serialize } from '#base/storage/Items';
import { saveFile } from '#service/attachments/saveFile';

/**
 * Matches values that a spreadsheet would evaluate as a formula (CSV injection). Numbers and phone numbers are exempt.
 */
const formula = /^(?:[=@\t\r]|[+-](?![\d\s().,/-]*$))/;

function quoted(value: unknown): string {
  const text = serialize(value ?? '').replaceAll('"', '""');
  return typeof value === 'string' && formula.test(value) ? `"'${text}"` : `"${text}"`;
}

/** One row per record. The first record's keys define the columns. */
export function csvText(records: object[], title?: string, hasHeader = true): string {
  const fields = Object.keys(records[0] ?? {});
  const rows = records.map((record) => fields.map((field) => quoted(Reflect.get(record, field))));
  const lines = [...(hasHeader ? [fields] : []), ...rows].map((row) => `${row.join(',')}\r\n`);
  return (title === undefined ? '' : `${title}\r\n\n`) + lines.join('');
}

/** Downloads the records, or the JSON text of their list, as a CSV file named after `title`. */
export function createCsvDownload(
  records: object[] | string,
  title = 'ExportData',
  hasHeader = true,
  hasTitle = false,
): void {
  const list: object[] = typeof records === 'string' ? JSON.parse(records) : records;
  const text = csvText(list, hasTitle ? title : undefined, hasHeader);
  if (text) saveFile(new Blob([text], { type: 'text/csv' }), `${title.replaceAll(' ', '_')}.csv`);
  else vent.pub('alert:event', { text: 'Invalid data' });
}
