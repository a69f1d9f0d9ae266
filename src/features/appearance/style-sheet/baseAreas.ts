import { flatten, isReadable, ownToken, readable } from '#view/colours';
import { Area, type Palette } from './Area';
import type { ThemeValues } from './ThemeValues';

/** The areas that all others lie in. */
export interface BaseAreas {
  page: Area;
  /** Everything drawn on `--surface`: the item column, windows, menus and fields. */
  panel: Area;
  /** Message bodies and document pages, whose content brings its own colours and expects white behind them. */
  paper: Area;
}

/** The buttons whose colours can serve as the accent, in order of preference. */
const accentKeys = [
  ['PrimaryButtonBackgrondColor', 'PrimaryButtonForeColor'],
  ['WebAppComposeButtonBackgroundColor', 'WebAppComposeButtonForeColor'],
  ['ButtonBackgroundColor', 'ButtonForeColor'],
] as const;

function accentOf(theme: ThemeValues, surface: string): Pick<Palette, 'accent' | 'onAccent'> {
  for (const [backgroundKey, textKey] of accentKeys) {
    const accent = theme.colour(backgroundKey);
    if (accent && isReadable(accent, surface))
      return { accent, onAccent: theme.colour(textKey) ?? readable('white', flatten(accent, surface)) };
  }
  return { accent: ownToken('--accent'), onAccent: ownToken('--on-accent') };
}

export function baseAreas(theme: ThemeValues): BaseAreas {
  const ground = theme.colour('DefaultBackgroundColor') ?? ownToken('--ground');
  const surface = theme.colour('PanelBackgroundColor') ?? ownToken('--surface');
  const text = theme.colour('DefaultForeColor');
  const background = flatten(ground, 'white');
  const accents = accentOf(theme, flatten(surface, background));
  const own = { background, ink: ownToken('--ink'), inkSoft: ownToken('--ink-soft'), link: accents.accent, ...accents };
  const themed = text ? { ...own, ink: text, inkSoft: text, link: text } : own;
  return {
    page: new Area({ ...themed, background: 'white' }, ground, text),
    panel: new Area(themed, surface, theme.colour('PanelForeColor')),
    paper: new Area(own, 'white'),
  };
}
