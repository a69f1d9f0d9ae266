/** Strips tags from a person's name. Returns plain text; an HTML parser would return it escaped. */
export function striptagsFromName(name: string): string {
  const tag = /<!--[\s\S]*?(?:(?<=--)>|$)|<(?![ <>]|$)(?:"[^"]*(?:"|$)|'[^']*(?:'|$)|[^"'>])*(?:>|$)/g;
  const stripped = name.replace(tag, '');
  // Removing a tag can join the text around it into a new tag.
  return stripped === name ? name.replaceAll('&amp;', '&') : striptagsFromName(stripped);
}
