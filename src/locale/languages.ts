import { App, provide } from '#app/App';
import { vent } from '#base/bus';
import { dateLanguageLoaded } from '#base/dates/setDateLanguage';
import { putTexts, type Texts, type Translated } from './Locale';
import { type Language, languageNames } from './languageNames';

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Code of the language that the user chose, else of the browser's. */
    lang?: string;
  }
}

declare module '#app/App' {
  interface Application {
    /** The English texts once loaded: the fallback for every other language. */
    LocaleEn: Texts | false;
    /** Loads the texts of the preferred language. */
    languageChoice(callback?: () => void): void;
    loadLanguage(code: string, callback?: () => void): void;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** Saves the user's language choice, loads its texts, then calls back. */
    'load:language': [code: string, callback?: () => void];
    /** The language of `Locale` has changed. */
    'load:locale': [];
  }
}

/** The address of each language's script. */
declare const TEXT_TABLES: Record<Language, string>;

/** Maps unknown codes to English. Codes come from preferences or the service and end up in a script URL. */
const known = (code: string): Language => (Object.hasOwn(languageNames, code) ? (code as Language) : 'en');

function languageChoice(callback?: () => void): void {
  let { lang } = App.getPref();
  if (!lang) {
    lang = known(navigator.language.slice(0, 2).toLowerCase());
    App.setPref({ lang });
  }
  loadLanguage(lang, callback);
}

let lastLoad = Promise.resolve();

/** Loads run in sequence, so that the last request wins. The callback is called even on failure. */
function loadLanguage(code: string, callback?: () => void): void {
  lastLoad = lastLoad.then(() => load(known(code))).catch(console.error);
  if (callback) lastLoad.then(callback);
}

async function load(language: Language): Promise<void> {
  const [english, translation] = await Promise.all([
    App.LocaleEn || readTable<Texts>('en'),
    language === 'en' ? undefined : readTable<Translated<Texts>>(language),
    // the new texts re-render the lists, with their dates
    dateLanguageLoaded(),
  ]);
  // Without the English fallback, keep the current texts.
  if (!english) return;
  App.LocaleEn = english;
  putTexts(english, translation);
  document.documentElement.lang = translation ? language : 'en';
}

/** Loads a language's script, which sets the global `Locale`. Resolves to undefined if loading fails. */
function readTable<T>(language: Language): Promise<T | undefined> {
  const page = globalThis as { Locale?: T };
  return new Promise((resolve) => {
    const script = document.createElement('script');
    script.src = TEXT_TABLES[language];
    script.onload = () => {
      resolve(page.Locale);
      delete page.Locale;
      script.remove();
    };
    script.onerror = () => resolve(undefined);
    document.head.append(script);
  });
}

function changeLanguage(code: string, callback?: () => void): void {
  App.setPref({ lang: known(code) });
  loadLanguage(code, callback);
}

/** Adds the language loaders to `App` and handles "load:language". Returns a function that unsubscribes. */
export function startLanguages(): () => void {
  provide({ LocaleEn: false, languageChoice, loadLanguage });
  vent.on('load:language', changeLanguage);
  return () => vent.off('load:language', changeLanguage);
}
