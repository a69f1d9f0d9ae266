/** Changes the CSS of all style attributes and style elements. */
export function changeCss(content: ParentNode, change: (css: string) => string): void {
  for (const element of content.querySelectorAll('[style]')) {
    const css = element.getAttribute('style')!;
    const changed = change(css);
    if (changed !== css) element.setAttribute('style', changed);
  }
  for (const style of content.querySelectorAll('style')) style.textContent = change(style.textContent);
}

const cssEscape = /\\(?:([\da-f]{1,6})(?:\r\n|[ \t\r\n\f])?|(.))/gis;

/** Resolves the escapes that could hide a keyword. Other hex escapes are terminated, so that no letter extends them. */
export const unescapeKeywords = (css: string): string =>
  css.replace(cssEscape, (sequence, hex: string | undefined, literal: string) => {
    const character = hex ? String.fromCharCode(Math.min(Number.parseInt(hex, 16), 0xffff)) : literal;
    if (/[a-z-]/i.test(character)) return character;
    return hex ? `\\${hex} ` : sequence;
  });
