let latestCall = 0;
let latestLoad = Promise.resolve();

/**
 * Sets the language of formatted dates, falling back to English. The date library is imported lazily because the
 * sign-in page does not need it.
 */
export function setDateLanguage(code: string): Promise<void> {
  latestLoad = load(code).catch(console.error);
  return latestLoad;
}

/** Resolves once the language set last is in use, or has failed to load. Await it before rendering dates. */
export const dateLanguageLoaded = (): Promise<void> => latestLoad;

async function load(code: string): Promise<void> {
  latestCall += 1;
  const thisCall = latestCall;
  // Both are modules of our own: an `import()` of the library itself would bring the helpers for CommonJS to this page.
  const [{ writeDatesIn }, others] = await Promise.all([
    import('./dateUtils'),
    code === 'en' ? undefined : import('./dateLanguages'),
  ]);
  // The most recent call wins, whichever loads first.
  if (thisCall === latestCall) writeDatesIn(others?.dateLanguages[code]?.name ?? 'en');
}
