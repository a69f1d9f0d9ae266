/** A person's name without tags. It stays plain text, for parsed it would come back escaped. */
export function striptagsFromName(name: string): string {
  const tag = /<!--[\s\S]*?(?:(?<=--)>|$)|<(?![ <>]|$)(?:"[^"]*(?:"|$)|'[^']*(?:'|$)|[^"'>])*(?:>|$)/g;
  const stripped = name.replace(tag, '');
  // What stood around a tag may have become one.
  return stripped === name ? name.replaceAll('&amp;', '&') : striptagsFromName(stripped);
}
