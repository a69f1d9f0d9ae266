/**
 * Whether a text holds one of the keywords as a whole word, in any case. A keyword joined to a following word by a dot
 * or a hyphen does not count: "attachment.pdf" is the name of a file.
 */
export function containKeyword(text: string, keywords: string[]): boolean {
  const letter = '[\\p{L}\\p{M}\\p{N}_]';
  return keywords.some((keyword) => {
    const literal = keyword.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&');
    return new RegExp(`(?<!${letter})${literal}(?!${letter})(?!\\S${letter})`, 'iu').test(text);
  });
}
