const urlAttributes = ['background', 'cite', 'href', 'poster', 'src', 'srcset'];

/**
 * Replaces every URL that could run a script with "#". Call it last: any later change to an attribute, even removing a
 * character, can turn a harmless URL into a script.
 */
export function disarmUrls(root: ParentNode): void {
  for (const name of urlAttributes)
    for (const element of root.querySelectorAll(`[${name}]`))
      if (!isHarmless(element.getAttribute(name)!, name)) element.setAttribute(name, '#');
}

/** Checks the scheme as the browser parses it, ignoring whitespace and line breaks. */
function isHarmless(address: string, attribute: string): boolean {
  let url: URL;
  try {
    url = new URL(address, document.baseURI);
  } catch {
    return true;
  }
  const { protocol, pathname } = url;
  if (protocol === 'data:') return attribute === 'src' && /^image\//i.test(pathname);
  return !['javascript:', 'jscript:', 'vbscript:'].includes(protocol);
}
