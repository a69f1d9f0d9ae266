type Jsv = string | Jsv[] | { [key: string]: Jsv };

/**
 * Parses JSV, the format of structured values in query strings, such as `{types:[Inbox,Sent],searchCriteria:"a,b"}`.
 * Numbers and booleans are returned as strings.
 */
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

  return /^[[{"]/.test(text) ? value() : text;
}

/** A search filter. Keys are case-insensitive, and a single value is treated as a list of one. */
export interface Filter {
  all(key: string): string[];
  one(key: string): string;
}

export function readFilter(text: string | null): Filter {
  const record = readJsv(text ?? '');
  const values = new Map(
    typeof record === 'string' ? [] : Object.entries(record).map(([key, value]) => [key.toLowerCase(), value]),
  );
  const all = (key: string) =>
    [values.get(key.toLowerCase()) ?? []].flat().filter((one): one is string => typeof one === 'string' && one !== '');
  return { all, one: (key) => all(key)[0] ?? '' };
}
