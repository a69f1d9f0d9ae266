import type { ThemeRecord } from '#app/portal/portalSettings';
import { builtInThemes, withV6Keys } from '../src/features/appearance/themes.ts';
import { sampleFontPath, shippedSetting } from './deployment.ts';
import type { Portal } from './portals.ts';

/** The built-in theme that the environment variable `THEME` names for `/acme/`, as a member of its settings. */
export function themeSetting({ code }: Portal): { theme?: ThemeRecord } {
  const name = process.env.THEME;
  if (!name || code !== 'acme') return {};
  const themes: Record<string, ThemeRecord> = builtInThemes(sampleFontPath, shippedSetting('THEME_LOADING_IMAGE'));
  const theme = themes[name];
  return theme ? { theme: withV6Keys(theme) } : {};
}
