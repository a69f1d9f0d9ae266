const packs = new Map<string, () => Promise<{ default: { name: string } }>>([
  ['de', () => import('dayjs/locale/de')],
  ['es', () => import('dayjs/locale/es')],
  ['fr', () => import('dayjs/locale/fr')],
  ['ja', () => import('dayjs/locale/ja')],
  ['nl', () => import('dayjs/locale/nl')],
  ['zh', () => import('dayjs/locale/zh-cn')],
]);

let latestCall = 0;

/**
 * Sets the language of formatted dates, falling back to English. The date library is imported lazily because the
 * sign-in page does not need it.
 */
export async function setDateLanguage(code: string): Promise<void> {
  latestCall += 1;
  const thisCall = latestCall;
  const [{ default: dayjs }, pack] = await Promise.all([import('dayjs'), packs.get(code)?.()]);
  // The most recent call wins, whichever loads first.
  if (thisCall === latestCall) dayjs.locale(pack?.default.name ?? 'en');
}
