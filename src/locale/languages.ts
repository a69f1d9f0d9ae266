import { App, provide } from '#app/App';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { dateLanguageLoaded } from '#base/dates/setDateLanguage';
import { fetchFile } from '#base/loadCode';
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

/** Resolves once the language asked for last is in use, or has failed to load. */
export const languageLoaded = (): Promise<void> => lastLoad;

/** Loads run in sequence, so that the last request wins. The callback is called even on failure. */
function loadLanguage(code: string, callback?: () => void): void {
  lastLoad = lastLoad.then(() => load(known(code))).catch(console.error);
  if (callback) lastLoad.then(callback);
}

async function load(language: Language): Promise<void> {
  if (App.LocaleEn && document.documentElement.lang === language) return;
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
  vent.pub('load:locale');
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
    script.onerror = () => {
      // the element does not tell whether the file is gone
      fetchFile(TEXT_TABLES[language]).catch(console.warn);
      resolve(undefined);
    };
    document.head.append(script);
  });
}

function changeLanguage(code: string, callback?: () => void): void {
  App.setPref({ lang: known(code) });
  loadLanguage(code, callback);
}

/** The user may have changed the account's language on another page. */
function followAccount(): void {
  const language = Service.getData('usersettings', 'language');
  if (language) loadLanguage(language);
}

/** Adds the language loaders to `App`, and shows each account in its own language. Returns a function that stops it. */
export function startLanguages(): () => void {
  const context = {};
  provide({ LocaleEn: false, languageChoice, loadLanguage });
  vent.on('load:language', changeLanguage, context);
  vent.on('usersettings', followAccount, context);
  return () => vent.destroy(context);
}
