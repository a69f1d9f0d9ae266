import { changeCss, unescapeKeywords } from './css';

const modifier = 'referrer-policy(no-referrer)';
/** An address as a string, whose end may be missing, or without quotes. */
const cssUrl = /url\([ \t\r\n\f]*(?:(["'])((?:(?!\1)[^\\\r\n\f]|\\.)*)\1?|((?:[^\s"'()\\]|\\.)+))/gis;
const tableParts = ':is(table, thead, tbody, tfoot, tr, td, th)[background]';

/**
 * Keeps the portal's address from the servers of the content's pictures. Call it before the content enters a page.
 * Chromium ignores a page's policy for the pictures in CSS, and is the only browser that knows the modifier.
 */
export function hideReferrer(content: ParentNode): void {
  for (const image of content.querySelectorAll('img')) image.referrerPolicy = 'no-referrer';
  if (!CSS.supports('background-image', `url("a" ${modifier})`)) return;
  for (const part of content.querySelectorAll<HTMLElement>(tableParts)) {
    part.style.backgroundImage ||= `url(${JSON.stringify(part.getAttribute('background'))})`;
    part.removeAttribute('background');
  }
  changeCss(content, withoutReferrer);
}

const withoutReferrer = (css: string) =>
  unescapeKeywords(css).replace(cssUrl, (found, quote = '"', text, plain) => {
    const address = text ?? plain;
    return /^(data:|#)/i.test(address) ? found : `url(${quote}${address}${quote} ${modifier}`;
  });
