import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { bareGuid, isSameGuid } from '#base/guid';

/**
 * Whether a requested route shows the same compose: module and action stay, and the guid stays or, for a new message,
 * becomes the draft's own.
 */
export function keepsScreen(
  current: RouteRecord,
  asked: RouteRecord,
  { forceChange }: RouteOptions,
  draftGuid: string,
): boolean {
  const next = { ...current, ...asked };
  const [guid, nextGuid] = [current.guid ?? '', next.guid ?? ''];
  const isSameItem = bareGuid(guid) === bareGuid(nextGuid) || (!guid && isSameGuid(nextGuid, draftGuid));
  return !forceChange && next.module === current.module && next.action === current.action && isSameItem;
}
