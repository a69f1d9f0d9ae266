import type { ThemeRecord } from '#app/portal/portalSettings';

const prefix = 'v6-';

export const isSettingTrue = (value: unknown): boolean =>
  value === true || (typeof value === 'string' && /true/i.test(value));

/** A copy in which each "v6-" key replaces its plain one. Undefined without such a key: the record is for older clients. */
export function promote(theme: ThemeRecord): ThemeRecord | undefined {
  const promoted = Object.entries(theme)
    .filter(([key]) => key.startsWith(prefix))
    .map(([key, value]) => [key.slice(prefix.length), value]);
  return promoted.length > 0 ? { ...theme, ...Object.fromEntries(promoted) } : undefined;
}
