/** A part of a MIME text or, after further headers, all of it. */
export const part = (type: string, content: string, ...headers: string[]): string =>
  [`Content-Type: ${type}`, ...headers, '', content].join('\r\n');

/**
 * Each part has to bring its own headers, as `part` builds them. The result goes through `part`
 * too, so one multipart can be nested in another.
 */
export function multipart(kind: 'mixed' | 'alternative' | 'related', ...parts: string[]): string {
  const boundary = crypto.randomUUID();
  // Two parts with boundary `b` give three entries: two that begin `--b`, then the closing
  // `--b--`.
  const lines = [...parts.map((text) => `--${boundary}\r\n${text}`), `--${boundary}--`];
  return part(`multipart/${kind}; boundary=${boundary}`, lines.join('\r\n'));
}

export const attached = (type: string, name: string, disposition: 'attachment' | 'inline' = 'attachment'): string =>
  part(type, 'Data', `Content-Disposition: ${disposition}; filename="${name}"`);
