import { allowedTags, fragmentForFrame } from '#base/html/striptags';

const mailTags = [...allowedTags, ...'big blockquote center font main s strike tt wbr'.split(' ')];

/** A relative address would resolve against the application's origin, and so would "https:path". */
const isRemote = (address: string) => /^[ \t\r\n\f]*https?:\/\//i.test(address);

const addressRules: Record<string, (address: string) => boolean> = {
  href: (address) => isRemote(address) || /^(mailto|tel):/i.test(address),
  src: (address) => isRemote(address) || /^(cid:|data:image\/)/i.test(address),
  srcset: (candidates) => candidates.split(',').every(isRemote),
  background: isRemote,
  poster: isRemote,
};

/** Sanitizes a mail's HTML for its frame. The nodes belong to an inert document, so nothing has been fetched yet. */
export function mailContent(html: string, tags: readonly string[] = mailTags): DocumentFragment {
  const content = fragmentForFrame(html, tags);
  for (const [name, isAllowed] of Object.entries(addressRules))
    for (const element of content.querySelectorAll(`[${name}]`))
      if (!isAllowed(element.getAttribute(name)!)) element.removeAttribute(name);
  for (const link of content.querySelectorAll('a, area')) {
    link.setAttribute('target', '_blank');
    link.setAttribute('rel', 'external noopener noreferrer');
    link.removeAttribute('download');
  }
  for (const element of content.querySelectorAll('[style]')) {
    const css = element.getAttribute('style')!;
    const disarmed = disarmCss(css);
    if (disarmed !== css) element.setAttribute('style', disarmed);
  }
  for (const style of content.querySelectorAll('style')) style.textContent = disarmCss(style.textContent);
  return content;
}

const cssEscape = /\\(?:([\da-f]{1,6})(?:\r\n|[ \t\r\n\f])?|(.))/gis;
const localUrl = /url\((?![ \t\r\n\f]*["']?(?:https?:\/\/|data:))/gi;
/** These take an address as a plain string. */
const stringAddress = /(?:image-set|\bimage|\bsrc)\(/gi;
const viewportHeight = /(?<=[\s:(,])(\d*\.\d+|\d+)[dls]?vh\b/gi;
/** The height in pixels that stands in for the viewport's, because the frame's own depends on its content. */
const nominalHeight = 600;

/** Invalidates every declaration and rule that could fetch a relative address, by renaming its keyword. */
function disarmCss(css: string): string {
  return css
    .replace(cssEscape, unescapeKeyword)
    .replace(localUrl, 'blocked(')
    .replace(stringAddress, 'blocked(')
    .replace(/@import/gi, '@blocked')
    .replace(viewportHeight, (_, percent) => `${(percent * nominalHeight) / 100}px`);
}

/** Resolves the escapes that could hide a keyword. Other hex escapes are terminated, so that no letter extends them. */
function unescapeKeyword(sequence: string, hex: string | undefined, literal: string): string {
  const character = hex ? String.fromCharCode(Math.min(Number.parseInt(hex, 16), 0xffff)) : literal;
  if (/[a-z-]/i.test(character)) return character;
  return hex ? `\\${hex} ` : sequence;
}
