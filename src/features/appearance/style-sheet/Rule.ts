/** Declarations, and nested rules under keys in which "&" stands for the element. An undefined value writes nothing. */
export interface Style {
  [property: string]: string | undefined | Style;
}

export const widths = {
  wide: '(width > 1280px)',
  from1025: '(width > 1024px)',
  narrow: '(width <= 1280px)',
  middle: '(1024px < width <= 1280px)',
  small: '(width <= 1024px)',
};

export interface Rule {
  /** The rule is left out when this is false. */
  when?: boolean;
  width?: keyof typeof widths;
  on: string | string[];
  style: Style;
}

/** Selectors are written without specificity, so that of two rules for one element the later wins. */
export function ruleText({ when = true, width, on, style }: Rule): string {
  if (!when) return '';
  const selectors = [on].flat().map((selector) => `:where(${selector})`);
  const text = blockText(selectors, style);
  return width && text ? `@media ${widths[width]} {\n${text}}\n` : text;
}

function blockText(selectors: string[], style: Style): string {
  let declarations = '';
  let nested = '';
  for (const [key, value] of Object.entries(style)) {
    if (typeof value === 'string') declarations += ` ${key}: ${value};`;
    else if (value) {
      const inner = selectors.map((selector) => key.replace('&', selector));
      nested += blockText(inner, value);
    }
  }
  return (declarations && `${selectors.join(', ')} {${declarations} }\n`) + nested;
}
