import { flatten, isDark, isReadable, mix, ownToken, readable } from '#view/colours';
import type { Style } from './Rule';

/** The colours in force in a part of the screen. */
export interface Palette {
  /** Always opaque. */
  background: string;
  ink: string;
  inkSoft: string;
  link: string;
  accent: string;
  onAccent: string;
}

const statusOnDark = {
  '--danger': '#ffc9c4',
  '--danger-soft': '#5c1a15',
  '--caution': '#ffdf9e',
  '--caution-soft': '#4a3200',
};

/**
 * A part of the screen for which a theme may give a background and a text colour. A given text colour is always used.
 * All other colours are inherited from the surrounding area, unless they could not be read on the background.
 */
export class Area {
  readonly palette: Palette;

  constructor(
    around: Palette,
    readonly background?: string,
    private readonly text?: string,
  ) {
    const behind = background ? flatten(background, around.background) : around.background;
    const inherit = (colour: string) => (background ? readable(colour, behind) : colour);
    const ink = text ?? inherit(around.ink);
    const accent = inherit(around.accent);
    this.palette = {
      background: behind,
      ink,
      inkSoft: text ?? (ink === around.ink && isReadable(around.inkSoft, behind) ? around.inkSoft : ink),
      link: inherit(around.link),
      accent,
      onAccent: accent === around.accent ? around.onAccent : readable(behind, accent),
    };
  }

  inner(background: string | undefined, text?: string): Area {
    return new Area(this.palette, background, text);
  }

  /** The area's style as a container of other things. Empty if the theme gives it no colour. */
  get style(): Style {
    if (this.background) return { 'background-color': this.background, ...this.tokens };
    return this.text ? this.textTokens : {};
  }

  /** The area's style as a button or link. It keeps the surrounding accent, on which its focus ring is drawn. */
  get controlStyle(): Style {
    if (!this.background) return this.style;
    return {
      'background-color': this.background,
      ...this.textTokens,
      '&:where(:hover)': { 'background-color': this.shade(10) },
      '&:where(:active)': { 'background-color': this.shade(18) },
    };
  }

  /** The background with a share of the text colour, for hovered and pressed states. */
  shade(percent: number): string {
    return mix(this.palette.ink, percent, this.palette.background);
  }

  /** Every colour token, so that nothing is inherited from an area that happens to lie around this one. */
  get tokens(): Style {
    const { background, ink, link, accent, onAccent } = this.palette;
    const isOnDark = isDark(background);
    const status = Object.entries(statusOnDark).map(([name, light]) => [name, isOnDark ? light : ownToken(name)]);
    return {
      ...this.textTokens,
      ...Object.fromEntries(status),
      'color-scheme': isOnDark ? 'dark' : 'light',
      '--line': isOnDark ? mix(ink, 25) : ownToken('--line'),
      '--edge': ink === ownToken('--ink') ? ownToken('--edge') : mix(ink, 80, background),
      '--link': link,
      '--accent': accent,
      '--on-accent': onAccent,
      '--accent-pressed': mix('black', 18, accent),
      '--accent-soft': mix(accent, 12, background),
    };
  }

  private get textTokens(): Style {
    const { ink, inkSoft } = this.palette;
    return { color: ink, '--ink': ink, '--ink-soft': inkSoft, '--tint': mix(ink, 6), '--tint-pressed': mix(ink, 12) };
  }
}
