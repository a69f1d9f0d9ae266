declare const safe: unique symbol;

/** Markup that may enter a page: the program's own, or cleaned. */
export type Html = string & { readonly [safe]: true };

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

export const escapeHtml = (text: string): Html => text.replace(/[&<>"']/g, (sign) => entities[sign]!) as Html;

/** The plain text of a message as markup. An "&" stays, so that what the sender's program escaped shows as meant. */
export const escapeTags = (text: string): Html => text.replaceAll('<', '&lt;').replaceAll('>', '&gt;') as Html;

type Values = Record<string, string | number | undefined>;

/** Puts values in the place of tokens, literally: `fill('Hello {name}', { '{name}': name })`. */
export function fill(text: string, values: Values): string {
  const tokens = Object.keys(values).map((token) => token.replace(/[^\w%]/g, '\\$&'));
  if (tokens.length === 0) return text;
  return text.replace(new RegExp(tokens.join('|'), 'g'), (token) => `${values[token] ?? ''}`);
}

/**
 * A text from the program's own tables, which may hold tags, with values put in as plain text.
 * What comes from the service or the user is a value, never the text.
 */
export function fillHtml(text: string, values: Values = {}): Html {
  const escaped = Object.entries(values).map(([token, value]) => [token, escapeHtml(`${value ?? ''}`)]);
  return fill(text, Object.fromEntries(escaped)) as Html;
}
