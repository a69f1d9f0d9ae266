const hasValue = (value: unknown) =>
  value !== undefined && value !== null && value !== '' && typeof value !== 'function';

/** Serialises a value in JSV, the service's query format: `{types:[Inbox,Sent],searchCriteria:"a,b"}`. */
export function writeJsv(value: unknown): string {
  if (value instanceof Date) return value.toISOString();
  if (Array.isArray(value)) return `[${value.filter(hasValue).map(writeJsv).join()}]`;
  if (typeof value === 'object' && value !== null) {
    const entries = Object.entries(value).filter(([, one]) => hasValue(one));
    return `{${entries.map(([key, one]) => `${key}:${writeJsv(one)}`).join()}}`;
  }
  if (typeof value === 'boolean') return value ? 'True' : 'False';
  const text = String(value ?? '');
  return /["{}[\],]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}
