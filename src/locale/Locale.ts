import { type Reducer, store } from '#app/store';
import type { texts } from './en/index';

export type Texts = typeof texts;

/** The shape of `T` with every key optional. */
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

/** The store's copy of `Locale`, for presenters that re-render when the language changes. */
export const localeSlice: Reducer<'locale'> = (state = Locale ?? ({} as Texts), action) =>
  action.type === 'LOAD_LOCALE' ? { ...state, ...action.data } : state;

/** Sets the current texts: the translation, with English where it has none. */
export function putTexts(english: Texts, translation?: Translated<Texts>): void {
  Locale = translation ? fillIn(english, translation) : english;
  store.dispatch({ type: 'LOAD_LOCALE', data: Locale });
}

/** Merges a translation over English. An empty string counts as translated, and texts that English lacks are kept. */
function fillIn<T>(english: T, translation?: Translated<NoInfer<T>>): T {
  if (typeof english === 'string') return (translation ?? english) as T;
  const filled = Object.assign(Array.isArray(english) ? [] : {}, translation) as T;
  for (const key in english) filled[key] = fillIn(english[key], translation?.[key as never]);
  return filled;
}
