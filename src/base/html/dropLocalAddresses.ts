import { changeCss, unescapeKeywords } from './css';

/** A relative address would resolve against the application's origin, and so would "https:path". */
const isRemote = (address: string) => /^[ \t\r\n\f]*https?:\/\//i.test(address);

const addressRules: Record<string, (address: string) => boolean> = {
  href: (address) => isRemote(address) || /^(mailto|tel):/i.test(address),
  src: (address) => isRemote(address) || /^(cid:|data:image\/)/i.test(address),
  srcset: (candidates) => candidates.split(',').every(isRemote),
  background: isRemote,
  poster: isRemote,
};

const localUrl = /url\((?![ \t\r\n\f]*["']?(?:https?:\/\/|data:))/gi;
/** These take an address as a plain string. */
const stringAddress = /(?:image-set|\bimage|\bsrc)\(/gi;

/** Removes what an outside mail would request from the application's origin, with the user's cookies. */
export function dropLocalAddresses(content: ParentNode): void {
  for (const [name, isAllowed] of Object.entries(addressRules))
    for (const element of content.querySelectorAll(`[${name}]`))
      if (!isAllowed(element.getAttribute(name)!)) element.removeAttribute(name);
  changeCss(content, disarmCss);
}

/** Invalidates every declaration and rule that could fetch a relative address, by renaming its keyword. */
const disarmCss = (css: string) =>
  unescapeKeywords(css)
    .replace(localUrl, 'blocked(')
    .replace(stringAddress, 'blocked(')
    .replace(/@import/gi, '@blocked');
