import { App } from '#app/App';

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** The text size that the user chose, such as "18px". */
    fontSize?: string;
  }
}

export const savedFontSize = (): string => App.getPref().fontSize || '14px';

/** Applies the stored text size to the root element, which every `rem` follows. */
export function setSavedFont(): void {
  const { style } = document.documentElement;
  style.fontSize = savedFontSize();
  style.setProperty('--text-size', style.fontSize);
}
