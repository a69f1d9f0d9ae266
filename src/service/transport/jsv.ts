const isSaid = (value: unknown) => value !== undefined && value !== null && value !== '' && typeof value !== 'function';

/** A structured value as the service reads it in a query: `{types:[Inbox,Sent],searchCriteria:"a,b"}`. */
export function writeJsv(value: unknown): string {
  if (value instanceof Date) return value.toISOString();
  if (Array.isArray(value)) return `[${value.filter(isSaid).map(writeJsv).join()}]`;
  if (typeof value === 'object' && value !== null) {
    const said = Object.entries(value).filter(([, one]) => isSaid(one));
    return `{${said.map(([key, one]) => `${key}:${writeJsv(one)}`).join()}}`;
  }
  if (typeof value === 'boolean') return value ? 'True' : 'False';
  const text = String(value ?? '');
  return /["{}[\],]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}
