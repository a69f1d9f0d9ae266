import type { ThemeRecord } from '#app/portal/portalSettings';
import { isSettingTrue } from '../themeRecord';

const plainValue = /^[a-z\d #%.,/()+-]{1,100}$/i;
const allowedFunction = /^(rgba?|hsla?|hwb|(ok)?(lab|lch)|color|calc|)\($/i;
const borrowedValue = /inherit|initial|unset|revert|currentcolor/i;

/**
 * The only way from a theme record into the style sheet. The record is outside input, so each method returns text that
 * can do nothing but set one property, or undefined.
 */
export class ThemeValues {
  constructor(private readonly record: ThemeRecord) {}

  /** Whether the key has a value, even an invalid one. */
  isSet(key: string): boolean {
    return (this.record[key] ?? '') !== '';
  }

  isTrue(key: string): boolean {
    return isSettingTrue(this.record[key]);
  }

  /** For the flags that any value but "false" switches on. */
  isOn(key: string): boolean {
    const value = this.record[key];
    return this.isSet(key) && value !== false && !(typeof value === 'string' && value.toLowerCase() === 'false');
  }

  is(key: string, keyword: string): boolean {
    return this.record[key] === keyword;
  }

  colour(key: string): string | undefined {
    return this.value(key, 'color');
  }

  /** The browser's own serialisation of the value under `property`. `CSS.supports` would let an open bracket pass. */
  value(key: string, property: string): string | undefined {
    const value = this.record[key];
    if (typeof value !== 'string' && typeof value !== 'number') return undefined;
    const text = String(value);
    if (!plainValue.test(text) || borrowedValue.test(text)) return undefined;
    if (text.match(/[\w-]*\(/g)?.some((name) => !allowedFunction.test(name))) return undefined;
    const { style } = document.createElement('div');
    style.setProperty(property, text);
    return style.getPropertyValue(property) || undefined;
  }

  /** The key's web address followed by `suffix`, as a CSS `url()`. */
  url(key: string, suffix = ''): string | undefined {
    const value = this.record[key];
    if (typeof value !== 'string' || value === '') return undefined;
    try {
      if (!/^https?:$/.test(new URL(value, document.baseURI).protocol)) return undefined;
      const { href } = new URL(value + suffix, document.baseURI);
      return `url("${href.replace(/["\\]/g, '\\$&')}")`;
    } catch {
      return undefined;
    }
  }
}
