import { type Reducer, store } from '#app/store';
import type { texts } from './en/index';

export type Texts = typeof texts;

/** A translation of such texts: the same shape, but a key may be missing. */
export type Translated<T> = T extends string | unknown[] ? T : { [K in keyof T]?: Translated<T[K]> };

declare module '#app/store' {
  interface State {
    locale: Texts;
  }
  interface Actions {
    LOAD_LOCALE: { data: Texts };
  }
}

/** The texts of the current language. Read them at use, since the language can change. */
export let Locale: Texts;

/** The store's copy of `Locale`, for presenters that draw again when the language changes. */
export const localeSlice: Reducer<'locale'> = (state = Locale ?? ({} as Texts), action) =>
  action.type === 'LOAD_LOCALE' ? action.data : state;

let sources: { english: Texts; translation: Translated<Texts> } | undefined;
const adjustments = new Set<(texts: Texts) => void>();

/** Makes these the current texts, as a fresh copy: what is written into them later never reaches the sources. */
export function putTexts(english: Texts, translation: Translated<Texts> = {}): void {
  sources = { english, translation };
  Locale = fillIn(english, translation);
  for (const adjust of adjustments) adjust(Locale);
  store.dispatch({ type: 'LOAD_LOCALE', data: Locale });
}

/**
 * Writes into the current texts and, after every change of language, into the new ones.
 * Called again with the same function, it starts from the unchanged texts.
 */
export function adjustTexts(adjust: (texts: Texts) => void): void {
  adjustments.add(adjust);
  if (sources) putTexts(sources.english, sources.translation);
}

/** The translation, with English wherever it lacks a key. An empty text is a text. */
function fillIn<T>(english: T, translation?: Translated<NoInfer<T>>): T {
  if (typeof english === 'string') return (translation ?? english) as T;
  const filled = (Array.isArray(english) ? [] : {}) as T;
  for (const key in english) filled[key] = fillIn(english[key], translation?.[key as never]);
  return filled;
}
