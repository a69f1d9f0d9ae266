// Imports nothing, because the build reads this list too.

/** The native names of the supported languages. The texts of each are in the folder of its code. */
export const languageNames = { de: 'Deutsch', en: 'English', es: 'Español', fr: 'Français' };
export type Language = keyof typeof languageNames;
