/** Without quotes and parentheses, so that it neither ends the attribute nor loads anything. */
const declaration =
  /(?<![\w-])(?:background|border(?:-\w+)?|color|font-(?:style|weight)|text-align):[^;"'()<>]+(?=;|$)/g;

/** Writes into Excel's cells the formats that it puts into a style element, which a text cannot have. */
export function withCellFormats(html: string): string {
  const rows = /<!--StartFragment-->(\s*<(?:col|tr).*)<!--EndFragment-->/s.exec(html)?.[1];
  const rules = html.matchAll(/\.(xl\d+)\s*\{([^}]*)\}/g);
  const formats = new Map(Array.from(rules, ([, name, css]) => [name, css!.match(declaration)?.join(';') ?? '']));
  if (!rows || formats.size === 0) return html;
  const cells = rows.replace(/<td\s[^<>]*class=(xl\d+)[^<>]*>/g, (cell, name) =>
    cell.replace(/\sstyle='|>$/, (place) => ` style='${formats.get(name) ?? ''};${place === '>' ? "'>" : ''}`),
  );
  return `<table style="border-collapse: collapse">${cells}</table>`;
}
