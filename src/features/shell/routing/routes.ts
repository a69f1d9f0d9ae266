import {
  DefaultFolder,
  isComposition,
  ModuleAction,
  ModuleNames,
  ModuleSubAction,
  NestedRoutes,
  type RouteChanges,
  type RouteOptions,
  type RouteRecord,
} from '#app/routing/route';
import { parseHash } from '#app/routing/router';

/** Merges the requested parts into the current route: an empty part is cleared, an omitted one is kept. */
export function mergeRoute(current: RouteRecord | null, asked: RouteRecord): RouteRecord {
  const { module, folder, action, guid, subAction, subItem } = { ...current, ...asked };
  return { module, folder: folder || DefaultFolder, action, guid, subAction, subItem };
}

/** The e-signature audit and compose pages use the URL's folder segment. Converts such a route to folder and action. */
export function resolvePage(route: RouteRecord, isESignatureComposeEnabled: boolean): RouteRecord {
  if (route.module !== ModuleNames.ESignatures || route.action) return route;
  const pages: Record<string, string | false> = {
    [ModuleAction.Audit]: ModuleAction.Audit,
    [ModuleAction.ComposeD]: isESignatureComposeEnabled && ModuleAction.Compose,
  };
  const action = pages[route.folder ?? ''];
  return action ? { ...route, folder: 'a', action } : route;
}

/** Whether the folder has its own list controller instead of its module's. */
export const isNestedRoute = ({ module, folder }: RouteRecord): boolean => NestedRoutes.includes(`${module}/${folder}`);

/** Which parts differ between two routes. Folder and action always count as changed if `last` had none. */
export function changesBetween(last: RouteRecord | null, next: RouteRecord): RouteChanges {
  const differs = (part: 'guid' | 'subAction' | 'subItem') =>
    last?.[part] === '' || (last?.[part] ?? null) !== (next[part] ?? null);
  return {
    hasModuleChanged: last?.module !== next.module,
    hasFolderChanged: !last?.folder || last.folder !== next.folder,
    hasActionChanged: !last?.action || last.action !== next.action,
    hasGuidChanged: !last || differs('guid'),
    hasSubActionChanged: !last || differs('subAction'),
    hasSubItemChanged: !last || differs('subItem'),
  };
}

const isWithSheet = ({ subAction }: RouteRecord): boolean => subAction === ModuleSubAction.Trackleaf;

/** Whether two routes show the same screen. The route of a new message takes the draft's guid together with the sheet. */
function isSameScreen(last: RouteRecord, next: RouteRecord): boolean {
  const { hasModuleChanged, hasActionChanged, hasGuidChanged } = changesBetween(last, next);
  const isWithGuidOfDraft = isComposition(last) && isWithSheet(last.guid ? last : next) && !(last.guid && next.guid);
  return !hasModuleChanged && !hasActionChanged && (!hasGuidChanged || isWithGuidOfDraft);
}

/** Whether the route opens the same again. Without a draft's guid, a composition would begin anew. */
const canReopen = ({ action, guid }: RouteRecord): boolean =>
  !isComposition({ action }) || (action === ModuleAction.Compose && Boolean(guid));

/** Whether what `last` showed has ended with the change to `next`, so that Back must not lead there. */
export function hasEnded(last: RouteRecord, next: RouteRecord, { isItemGone = false }: RouteOptions): boolean {
  if (!last.action) return false;
  return isSameScreen(last, next) ? isWithSheet(last) && !isWithSheet(next) : isItemGone || !canReopen(last);
}

/** Whether an address shows the same item, with or without its sheet. */
export const showsItem =
  ({ module, action, guid }: RouteRecord) =>
  (address: string): boolean => {
    const [itsModule, , itsAction, itsGuid] = parseHash(address) ?? [];
    return itsModule === module && itsAction === action && (!itsGuid || itsGuid === guid);
  };
