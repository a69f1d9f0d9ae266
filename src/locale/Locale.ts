import type { texts } from './en';

export type Texts = typeof texts;

/** The texts of the current language. Read them at use, since the language can change. */
export let Locale: Texts;
