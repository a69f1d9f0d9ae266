/**
 * Converts between values and a compact bracketed text with few quotes. Writing recurses through
 * arrays and objects, dropping null, undefined, empty strings and functions but keeping 0 and
 * false; reading consumes the text from the front, one anchored pattern at a time.
 */
export type Jsv = string | Jsv[] | { [key: string]: Jsv };

const isSaid = (value: unknown) => value !== undefined && value !== null && value !== '' && typeof value !== 'function';

/** A structured value as the service reads it in a query: `{types:[Inbox,Sent],searchCriteria:"a,b"}`. */
export function writeJsv(value: unknown): string {
  // Must precede the object branch, where a Date, having no entries of its own, would become `{}`.
  if (value instanceof Date) return value.toISOString();
  if (Array.isArray(value)) return `[${value.filter(isSaid).map(writeJsv).join()}]`;
  if (typeof value === 'object' && value !== null) {
    const said = Object.entries(value).filter(([, one]) => isSaid(one));
    return `{${said.map(([key, one]) => `${key}:${writeJsv(one)}`).join()}}`;
  }
  if (typeof value === 'boolean') return value ? 'True' : 'False';
  const text = String(value ?? '');
  // Quotes only text with a delimiter, doubling inner quotes: `a"b` becomes `"a""b"`.
  return /["{}[\],]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

/** Reads such a text. The format does not tell numbers and truth values from texts. */
export function readJsv(text: string): Jsv {
  let rest = text;

  function take(pattern: RegExp): string {
    const [found = ''] = pattern.exec(rest) ?? [];
    rest = rest.slice(found.length);
    return found;
  }

  function members<T>(read: () => T): T[] {
    const all: T[] = [];
    while (rest && !take(/^[\]}]/)) {
      all.push(read());
      take(/^,/);
    }
    return all;
  }

  function value(): Jsv {
    if (take(/^\[/)) return members(value);
    if (take(/^\{/)) return Object.fromEntries(members(() => [take(/^[^:]*:/).slice(0, -1), value()]));
    const quoted = take(/^"(?:[^"]|"")*"/);
    return quoted ? quoted.slice(1, -1).replaceAll('""', '"') : take(/^[^,\]}]*/);
  }

  // Other text is returned whole, so `a,b` is not cut at its comma.
  return /^[[{"]/.test(text) ? value() : text;
}
