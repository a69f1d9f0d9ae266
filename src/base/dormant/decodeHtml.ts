/** Decodes "&lt;" and "&gt;" only. The result is plain text, not safe markup. */
export const decodeHtml = (text: unknown): string =>
  typeof text === 'string' ? text.replace(/&lt;/gi, '<').replace(/&gt;/gi, '>') : '';
