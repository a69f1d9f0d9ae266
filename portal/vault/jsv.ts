export type Jsv = string | Jsv[] | { [key: string]: Jsv };

/** Reads the text form that structured values have in queries, such as `{types:[Inbox,Sent],searchCriteria:"a,b"}`. */
export function readJsv(text: string): Jsv {
  let at = 0;

  const value = (end: RegExp): Jsv => {
    if (text[at] === '{') return record();
    if (text[at] === '[') return list();
    if (text[at] === '"') return quoted();
    const start = at;
    while (at < text.length && !end.test(text[at]!)) at++;
    return text.slice(start, at);
  };

  const quoted = (): string => {
    let found = '';
    for (at++; at < text.length; at++) {
      if (text[at] === '"' && text[++at] !== '"') break;
      found += text[at];
    }
    return found;
  };

  const list = (): Jsv[] => {
    const found: Jsv[] = [];
    for (at++; at < text.length && text[at] !== ']'; ) {
      found.push(value(/[,\]]/));
      if (text[at] === ',') at++;
    }
    at++;
    return found;
  };

  const record = (): { [key: string]: Jsv } => {
    const found: { [key: string]: Jsv } = {};
    for (at++; at < text.length && text[at] !== '}'; ) {
      const colon = text.indexOf(':', at);
      if (colon < 0) break;
      const key = text.slice(at, colon);
      at = colon + 1;
      found[key] = value(/[,}]/);
      if (text[at] === ',') at++;
    }
    at++;
    return found;
  };

  return value(/$^/);
}

/** A search's filter: keys are read without regard to case, a single value and a list of one are the same. */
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
