declare const safe: unique symbol;

/** HTML that is safe to render: the application's own, escaped or sanitized. */
export type Html = string & { readonly [safe]: true };

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

export const escapeHtml = (text: string): Html => text.replace(/[&<>"']/g, (sign) => entities[sign]!) as Html;

/** Escapes each "&" that begins no entity with a ";". Of "&ethics", a parser would take "&eth" for one. */
export const escapeAmpersands = (text: string): string => text.replace(/&(?!#?\w+;)/g, '&amp;');

/** Escapes a plain-text message body. Entities are kept, so that those from the sender's mail client still render. */
export const escapeTags = (text: string): Html =>
  escapeAmpersands(text).replaceAll('<', '&lt;').replaceAll('>', '&gt;') as Html;

type Values = Record<string, string | number | undefined>;

/** Replaces tokens with values, literally: `fill('Hello {name}', { '{name}': name })`. */
export function fill(text: string, values: Values): string {
  const tokens = Object.keys(values).map((token) => token.replace(/[^\w%]/g, '\\$&'));
  if (tokens.length === 0) return text;
  return text.replace(new RegExp(tokens.join('|'), 'g'), (token) => `${values[token] ?? ''}`);
}

/**
 * Fills a trusted locale text, which may contain tags, with escaped values. Never pass input from the service or a user
 * as `text`.
 */
export function fillHtml(text: string, values: Values = {}): Html {
  const escaped = Object.entries(values).map(([token, value]) => [token, escapeHtml(`${value ?? ''}`)]);
  return fill(text, Object.fromEntries(escaped)) as Html;
}
