import { App } from '#app/App';

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** The text size that the user chose, such as "18px". */
    fontSize?: string;
  }
}

export const savedFontSize = (): string => App.getPref().fontSize || '14px';

/** Applies the stored text size. The root element's font size, which every `rem` follows, is made of it. */
export const setSavedFont = (): void => document.documentElement.style.setProperty('--text-size', savedFontSize());
