import type { RouteRecord } from '#app/routing/route';
import { isSameGuid } from '#base/guid';

/** Whether a change between these routes leaves the open item. A new draft takes its guid while it is open. */
export function isOtherItem(from: RouteRecord | null, to: RouteRecord | null): boolean {
  const differs = (part: 'module' | 'action') => (from?.[part] ?? null) !== (to?.[part] ?? null);
  return differs('module') || differs('action') || Boolean(from?.guid && !isSameGuid(from.guid, to?.guid ?? ''));
}
