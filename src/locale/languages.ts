import { App, provide } from '#app/App';
import '#app/preferences/preferences';
import { vent } from '#base/bus';
import { putTexts, type Texts, type Translated } from './Locale';

/** The languages that have a table, as their speakers call them. */
export const languages = { de: 'Deutsch', en: 'English', es: 'Español', fr: 'Français' };
export type Language = keyof typeof languages;

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Code of the language that the user chose, else of the browser's. */
    lang?: string;
  }
}

declare module '#app/App' {
  interface Application {
    /** The English texts, once they are loaded; they fill the gaps of every other language. */
    LocaleEn: Texts | false;
    /** Loads the texts of the preferred language. */
    languageChoice(callback?: () => void): void;
    loadLanguage(code: string, callback?: () => void): void;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** The user chose a language: keep the choice, load its texts, then call back. */
    'load:language': [code: string, callback?: () => void];
    /** `Locale` holds another language: read the texts again. */
    'load:locale': [];
  }
}

/** Codes come from preferences and from the service, and become part of an address: English stands for any other. */
const known = (code: string): Language => (Object.hasOwn(languages, code) ? (code as Language) : 'en');

function languageChoice(callback?: () => void): void {
  let { lang } = App.getPref();
  if (!lang) {
    lang = known(navigator.language.slice(0, 2).toLowerCase());
    App.setPref({ lang });
  }
  loadLanguage(lang, callback);
}

let lastLoad = Promise.resolve();

/** Loads run one after another, so that the last one asked for stays. The callback always comes. */
function loadLanguage(code: string, callback?: () => void): void {
  lastLoad = lastLoad.then(() => load(known(code))).catch(console.error);
  if (callback) lastLoad.then(callback);
}

async function load(language: Language): Promise<void> {
  const [english, translation] = await Promise.all([
    App.LocaleEn || readTable<Texts>('en'),
    language === 'en' ? undefined : readTable<Translated<Texts>>(language),
  ]);
  // Without English nothing can be filled in, so the texts in place stay.
  if (!english) return;
  App.LocaleEn = english;
  putTexts(english, translation);
  document.documentElement.lang = translation ? language : 'en';
}

/** Runs the language's file, which leaves its table in the global `Locale`; undefined when it could not be loaded. */
function readTable<T>(language: Language): Promise<T | undefined> {
  const page = globalThis as { Locale?: T };
  return new Promise((resolve) => {
    const script = document.createElement('script');
    script.src = `/lang/locale_${language}.js`;
    script.onload = () => {
      resolve(page.Locale);
      delete page.Locale;
      script.remove();
    };
    script.onerror = () => resolve(undefined);
    document.head.append(script);
  });
}

provide({ LocaleEn: false, languageChoice, loadLanguage });

vent.on('load:language', (code, callback) => {
  App.setPref({ lang: known(code) });
  loadLanguage(code, callback);
});
