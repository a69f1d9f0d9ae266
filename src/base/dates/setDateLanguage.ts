const packs = new Map<string, () => Promise<{ default: { name: string } }>>([
  ['de', () => import('dayjs/locale/de')],
  ['es', () => import('dayjs/locale/es')],
  ['fr', () => import('dayjs/locale/fr')],
  ['ja', () => import('dayjs/locale/ja')],
  ['nl', () => import('dayjs/locale/nl')],
  ['zh', () => import('dayjs/locale/zh-cn')],
]);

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
  const [{ default: dayjs }, pack] = await Promise.all([import('dayjs'), packs.get(code)?.()]);
  // The most recent call wins, whichever loads first.
  if (thisCall === latestCall) dayjs.locale(pack?.default.name ?? 'en');
}
