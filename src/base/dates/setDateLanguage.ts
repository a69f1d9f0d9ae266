const packs = new Map<string, () => Promise<{ default: { name: string } }>>([
  ['de', () => import('dayjs/locale/de')],
  ['es', () => import('dayjs/locale/es')],
  ['fr', () => import('dayjs/locale/fr')],
  ['ja', () => import('dayjs/locale/ja')],
  ['nl', () => import('dayjs/locale/nl')],
  ['zh', () => import('dayjs/locale/zh-cn')],
]);

let asked = 0;

/**
 * Writes dates in the language of this code from now on; in English when there are no names for it. Before the sign-in
 * nobody writes any, so that all of it is loaded at use.
 */
export async function setDateLanguage(code: string): Promise<void> {
  asked += 1;
  const turn = asked;
  const [{ default: dayjs }, pack] = await Promise.all([import('dayjs'), packs.get(code)?.()]);
  // The last language asked for stays, whichever loads first.
  if (turn === asked) dayjs.locale(pack?.default.name ?? 'en');
}
