/*
 * Tests how a language is chosen, loaded, merged with English and announced, going through `App`
 * and the event bus as the screens do. A fake document answers each appended script from `files`
 * and records its address in `asked`, so a test sets up its case by changing `files`, the stored
 * preference or the browser language. The setup before each test resets these, but the current
 * texts, the fake page's language and the queue of loads carry over from one test to the next.
 * Tests therefore wait for their loads to finish before they check anything.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { addSlices, store } from '#app/store';
import { Locale, localeSlice } from './Locale';
import { languageLoaded, startLanguages } from './languages';
import { useEnglish } from './testing/useEnglish';

// Must run before the tests, because it puts `languageChoice` and `loadLanguage` on `App` and
// subscribes to the events published below. It runs once, so its listeners serve all the tests.
startLanguages();

/**
 * Maps a script address to the table that the script would set. An address without an entry acts
 * as a file that fails to load.
 */
const files: Record<string, object | undefined> = {};
const asked: string[] = [];

/**
 * The loader replaces both handlers and the address before it appends the script, and calls
 * `remove` after a successful load, so the stub needs all four members.
 */
const newScript = () => ({ src: '', onload() {}, onerror() {}, remove() {} });

/** A fake document whose scripts set the global `Locale`, or fail for a missing file. */
const page = {
  documentElement: { lang: '' },
  createElement: newScript,
  head: {
    async append(script: ReturnType<typeof newScript>) {
      asked.push(script.src);
      // Defers the result until after `append` has returned, as a real script load would.
      await null;
      const table = files[script.src];
      if (!table) return script.onerror();
      // Setting the global and calling `onload` must stay together with no await between them.
      // English and French are requested at the same time and share this one global, and `onload`
      // reads and deletes it at once, so neither table can be taken for the other.
      Object.assign(globalThis, { Locale: table });
      script.onload();
    },
  },
};

beforeEach(() => {
  asked.length = 0;
  // The two tables differ on purpose: French has an empty `HELP` and no `TERMS`, which lets a test
  // tell an empty translation from a missing one.
  files['/lang/locale_en.js'] = { Login: { LOGIN: 'Log in', HELP: 'Help', TERMS: 'Terms of %portal%' } };
  files['/lang/locale_fr.js'] = { Login: { LOGIN: 'Connexion', HELP: '' } };
  delete files['/lang/locale_de.js'];
  vi.stubGlobal('document', page);
  // The loader takes the first two letters in lower case, so 'FR-ca' becomes 'fr'.
  vi.stubGlobal('navigator', { language: 'FR-ca' });
  // Without a stored preference, `languageChoice` turns to the browser language.
  App.setPref({ lang: undefined });
  // Forces the next load to read the files again. The fake page keeps its `lang` between tests,
  // and with the English texts still present a load of that same language would return early.
  App.LocaleEn = false;
});

afterAll(() => {
  vi.unstubAllGlobals();
  App.LocaleEn = false;
  useEnglish();
});

/**
 * Both helpers turn the callback into a promise. The callback also runs after a failed load, so
 * awaiting them does not hang when a file is missing.
 */
const choose = () => new Promise<void>((done) => App.languageChoice(done));
const load = (code: string) => new Promise<void>((done) => App.vent.pub('load:language', code, done));

// A browser language without texts, 'ja', is mapped to 'en' before it is saved. A stored code is
// left as it is: '../../x' loads English but stays in the preference, and 'de' stays although its
// file is missing and English is shown instead.
test.each([
  { stored: undefined, browser: 'FR-ca', login: 'Connexion', keeps: 'fr' },
  { stored: undefined, browser: 'ja', login: 'Log in', keeps: 'en' },
  { stored: 'en', browser: 'fr', login: 'Log in', keeps: 'en' },
  { stored: '../../x', browser: 'fr', login: 'Log in', keeps: '../../x' },
  { stored: 'de', browser: 'fr', login: 'Log in', keeps: 'de' },
])('preference $stored and browser $browser give $login', async ({ stored, browser, login, keeps }) => {
  vi.stubGlobal('navigator', { language: browser });
  App.setPref({ lang: stored });
  await choose();
  expect(Locale.Login.LOGIN).toBe(login);
  expect(App.getPref().lang).toBe(keeps);
  // Only addresses of supported languages may be requested, so the stored '../../x' must not find
  // its way into one.
  expect(asked.every((address) => /^.lang.locale_(en|fr|de).js$/.test(address))).toBe(true);
});

test('falls back to English for missing keys but not for empty strings', async () => {
  await choose();
  expect(Locale.Login).toEqual({ LOGIN: 'Connexion', HELP: '', TERMS: 'Terms of %portal%' });
});

test('keeps texts that only the translation has', async () => {
  files['/lang/locale_en.js'] = { ViewCompose: { AttachmentKeywords: ['file'] } };
  files['/lang/locale_fr.js'] = {
    Region: { NAME: 'Bretagne' },
    ViewCompose: { AttachmentKeywords: ['fichier', 'ci-joint'] },
  };
  await choose();
  // The equality covers three rules: `Region`, which English lacks, is kept; the French array
  // replaces the English one as a whole instead of being merged by index; and no `Login` texts
  // from an earlier load remain.
  expect(Locale).toEqual(files['/lang/locale_fr.js']);
});

test('saves the chosen language and updates the store before calling back', async () => {
  addSlices({ locale: localeSlice });
  await choose();
  // English is already in memory as the fallback after `choose`, so this switch reads no further
  // file.
  await load('en');
  expect(App.getPref().lang).toBe('en');
  expect(store.getState().locale.Login.LOGIN).toBe('Log in');
  // Dispatches a table with only `Date` in it. `Login` must survive, which shows that the slice
  // merges new texts into the old ones.
  store.dispatch({ type: 'LOAD_LOCALE', data: { Date: { TODAY: 'Today' } } as typeof Locale });
  expect(store.getState().locale).toMatchObject({ Login: { LOGIN: 'Log in' }, Date: { TODAY: 'Today' } });
});

test('applies the most recently requested language, even if its file loads first', async () => {
  // French is requested without waiting, so the English request queues behind it. English is
  // applied second and wins, however long either file takes.
  App.loadLanguage('fr');
  await load('en');
  expect(Locale.Login.LOGIN).toBe('Log in');
});

test('calls back and keeps the current texts when no file loads', async () => {
  await choose();
  // With the fallback cleared, the English file has to be read again, and that read now fails. The
  // load then stops before it touches the texts, so the French ones remain.
  App.LocaleEn = false;
  delete files['/lang/locale_en.js'];
  await load('en');
  expect(Locale.Login.LOGIN).toBe('Connexion');
});

test("takes the account's language when it was changed on another page, and tells the screens", async () => {
  // Starts from English so that the change to French is a real one.
  await load('en');
  const onChange = vi.fn();
  // The function serves as its own context, so `destroy` below removes just this listener and
  // leaves those of `startLanguages` in place.
  App.vent.on('load:locale', onChange, onChange);
  // Sets the same language twice but expects one event. Once French is in use, a further request
  // for it returns early, because the fallback is loaded and the page is already marked 'fr'.
  for (const _answer of [1, 2]) Service.setData('usersettings', { language: 'fr' });
  // Loads started by the account settings have no callback to wait for. Ask for this promise after
  // `setData`, since each new request replaces it.
  await languageLoaded();
  App.vent.destroy(onChange);
  expect([Locale.Login.LOGIN, onChange.mock.calls.length]).toEqual(['Connexion', 1]);
});
