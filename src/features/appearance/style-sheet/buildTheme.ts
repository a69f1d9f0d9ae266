import type { ThemeRecord } from '#app/portal/portalSettings';
import { baseAreas } from './baseAreas';
import { hiddenModules, hidingRules } from './hidingRules';
import { lookRules } from './lookRules';
import { ruleText } from './Rule';
import { ThemeValues } from './ThemeValues';

const fontFormats = { woff2: 'woff2', woff: 'woff', ttf: 'truetype', svg: 'svg' };

/** Turns a promoted record into a style sheet. Its rules stand outside the layers, and so override all of ours. */
export function buildTheme(record: ThemeRecord): { styleText: string; hiddenModules: string[] } {
  const theme = new ThemeValues(record);
  const rules = [...lookRules(theme, baseAreas(theme)), ...hidingRules(theme)];
  const fonts = fontFace(theme, 'font', 'normal') + fontFace(theme, 'font_bold', 'bold');
  // Printed pages keep the application's own colours.
  const styleText = `${fonts}@media screen {\n${rules.map(ruleText).join('')}}\n`;
  return { styleText, hiddenModules: hiddenModules(theme) };
}

function fontFace(theme: ThemeValues, name: string, weight: string): string {
  const file = (extension: string) => theme.url('DefaultFontPath', `/${name}.${extension}`);
  if (!file('eot')) return '';
  const sources = Object.entries(fontFormats).map(([extension, format]) => `${file(extension)} format("${format}")`);
  return `@font-face {
  font-family: theme_font; font-weight: ${weight}; font-display: swap;
  src: ${file('eot')};
  src: ${sources.join(', ')};
}\n`;
}
