import { ModuleSubAction, type RouteOptions, type RouteRecord } from '#app/routing/route';
import { bareGuid, isSameGuid } from '#base/guid';

/**
 * Whether a requested route shows the same compose: module and action stay, and so does the guid. The route of a new
 * message takes the draft's guid together with the sheet, and Back takes both away.
 */
export function keepsScreen(
  current: RouteRecord,
  asked: RouteRecord,
  { forceChange }: RouteOptions,
  draftGuid: string,
): boolean {
  const next = { ...current, ...asked };
  const [guid, nextGuid] = [current.guid ?? '', next.guid ?? ''];
  const opensSheet = !guid && isSameGuid(nextGuid, draftGuid);
  const closesSheet = current.subAction === ModuleSubAction.Trackleaf && !nextGuid && isSameGuid(guid, draftGuid);
  const isSameItem = bareGuid(guid) === bareGuid(nextGuid) || opensSheet || closesSheet;
  return !forceChange && next.module === current.module && next.action === current.action && isSameItem;
}
