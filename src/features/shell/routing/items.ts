import { ModuleAction, ModuleNames, type RouteOptions, type RouteRecord } from '#app/routing/route';
import { isAccountingView } from '#list/loading/ListFilter';
import type { ItemScreen } from '#view/modules';
import { isComposition } from './routes';

/** Whether a route opens an item. The home page shows some pages of the settings, the apps and the administration. */
export function hasItem(route: RouteRecord): boolean {
  const { module, action, guid } = route;
  if (!action || module === ModuleNames.Admin || isAccountingView(action)) return false;
  const isHomePage = { [ModuleNames.Settings]: 'password', [ModuleNames.Apps]: 'help' }[module ?? ''] === guid;
  return !(isHomePage && action === ModuleAction.View);
}

export interface ShownItem {
  screen: ItemScreen;
  /** What the screen was made for. */
  route: RouteRecord;
  /** Opened without a route, so that the current route tells nothing about it. */
  isDirect: boolean;
}

/** What a route that opens an item means for the screen that is shown: it stays, takes another item, or goes. */
export function fateOf(
  shown: ShownItem | undefined,
  last: RouteRecord,
  changes: RouteOptions,
): 'stay' | 'reload' | 'go' {
  if (!shown || shown.isDirect) return 'go';
  const { hasModuleChanged, hasFolderChanged, hasActionChanged, hasGuidChanged, hasSubActionChanged } = changes;
  const isOfSameKind = !hasModuleChanged && !hasActionChanged;
  if (isOfSameKind && !hasGuidChanged && !hasSubActionChanged && !changes.forceChange) return 'stay';
  if (isOfSameKind && !hasSubActionChanged && shown.screen.reload) return 'reload';
  // the sheet of an item opens beside it, also of a draft that has only now got its guid
  const isSameItem = !hasGuidChanged || last.guid === null || last.guid === undefined;
  const hasPlaceBeside = shown.route.action === ModuleAction.View || isComposition(shown.route);
  const isBeside = isOfSameKind && isSameItem && hasPlaceBeside && (hasFolderChanged || hasSubActionChanged);
  return isBeside ? 'stay' : 'go';
}
