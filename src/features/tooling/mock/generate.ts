/** Returns a number from 0 up to, but not including, 1. */
export type Random = () => number;

/** What each keyword stands for: one of a list's entries, or a function's result. */
export type KeywordTables = Record<string, readonly unknown[] | ((random: Random) => unknown)>;

export const between = (min: number, max: number, random: Random): number =>
  min + Math.floor(random() * (max - min + 1));

export const oneOf = <T>(entries: readonly T[], random: Random): T => entries[between(0, entries.length - 1, random)]!;

/**
 * Builds sample data from a template.
 *
 * - A field named "name|min-max" becomes `name`: that many records like its list's first, a whole number in that range,
 *   or true or false, depending on the type of its value.
 * - "@KEYWORD" in a text is drawn from `tables`. A record or list replaces the whole text.
 */
export function generate(template: unknown, tables: KeywordTables, random: Random): unknown {
  function build(value: unknown): unknown {
    if (typeof value === 'string') return buildText(value);
    if (Array.isArray(value)) return value.map(build);
    if (typeof value !== 'object' || value === null) return value;
    return Object.fromEntries(Object.entries(value).map(buildField));
  }

  function buildField([key, value]: [string, unknown]): [string, unknown] {
    const [, name, min, max] = /^(.+)\|(\d+)-(\d+)$/.exec(key) ?? [];
    if (!name) return [key, build(value)];
    if (typeof value === 'boolean') return [name, random() < 0.5];
    const count = between(Number(min), Number(max), random);
    return [name, Array.isArray(value) ? Array.from({ length: count }, () => build(value[0])) : count];
  }

  /** One pass, so that the "@" of a drawn address starts no keyword. */
  function buildText(text: string): unknown {
    let record: unknown;
    const filled = text.replace(/@([A-Z_]+)/g, (keyword, name: string) => {
      const table = tables[name];
      if (!table) return keyword;
      const drawn = typeof table === 'function' ? table(random) : oneOf(table, random);
      if (typeof drawn === 'object') record = drawn;
      return String(drawn);
    });
    return record ?? filled;
  }

  return build(template);
}
