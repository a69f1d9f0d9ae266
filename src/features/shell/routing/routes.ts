import {
  DefaultFolder,
  ModuleAction,
  ModuleNames,
  NestedRoutes,
  type RouteChanges,
  type RouteRecord,
} from '#app/routing/route';

const compositions: unknown[] = [ModuleAction.Compose, ModuleAction.Reply, ModuleAction.ReplyAll, ModuleAction.Forward];

/** Whether the user writes something on this route. */
export const isComposition = ({ action }: RouteRecord): boolean => compositions.includes(action);

/** The asked parts over the current ones: a part that is given empty is cleared, one that is not given stays. */
export function mergeRoute(current: RouteRecord | null, asked: RouteRecord): RouteRecord {
  const { module, folder, action, guid, subAction, subItem } = { ...current, ...asked };
  return { module, folder: folder || DefaultFolder, action, guid, subAction, subItem };
}

/** Two pages of the documents have an address like a folder's. This is the route that they stand for. */
export function resolvePage(route: RouteRecord, isESignatureComposeEnabled: boolean): RouteRecord {
  if (route.module !== ModuleNames.ESignatures || route.action) return route;
  const pages: Record<string, string | false> = {
    [ModuleAction.Audit]: ModuleAction.Audit,
    [ModuleAction.ComposeD]: isESignatureComposeEnabled && ModuleAction.Compose,
  };
  const action = pages[route.folder ?? ''];
  return action ? { ...route, folder: 'a', action } : route;
}

/** Whether the folder is a list of another kind than its module's own. */
export const isNestedRoute = ({ module, folder }: RouteRecord): boolean => NestedRoutes.includes(`${module}/${folder}`);

/** What is new on a route. Where there was no folder or no action, there is one now, or a list to show afresh. */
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
