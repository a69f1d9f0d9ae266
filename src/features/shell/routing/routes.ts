import {
  DefaultFolder,
  ModuleAction,
  ModuleNames,
  NestedRoutes,
  type RouteChanges,
  type RouteRecord,
} from '#app/routing/route';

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
