import { isComposition, ModuleAction, ModuleNames, type RouteOptions, type RouteRecord } from '#app/routing/route';
import { isAccountingView } from '#list/loading/ListFilter';
import type { ItemScreen } from '#view/modules';

/** Whether a route opens an item screen. Some settings, apps and admin pages are shown by the home page instead. */
export function hasItem(route: RouteRecord): boolean {
  const { module, action } = route;
  if (!action || module === ModuleNames.Admin || isAccountingView(action)) return false;
  return !isHomePage(route);
}

/** The password page and the app chooser, which the home screen shows on every platform. */
export function isHomePage({ module, action, guid }: RouteRecord): boolean {
  if (action !== ModuleAction.View) return false;
  return (module === ModuleNames.Settings && guid === 'password') || (module === ModuleNames.Apps && guid === 'help');
}

export interface ShownItem {
  screen: ItemScreen;
  /** The route that the screen was created for. */
  route: RouteRecord;
  /** Opened without a route change, so the current route does not describe it. */
  isDirect: boolean;
}

/** Decides whether an item route keeps the current screen ('stay'), reuses it ('reload') or replaces it ('go'). */
export function screenTransition(
  shown: ShownItem | undefined,
  last: RouteRecord,
  next: RouteRecord,
  changes: RouteOptions,
): 'stay' | 'reload' | 'go' {
  if (!shown) return 'go';
  const { hasModuleChanged, hasFolderChanged, hasActionChanged, hasGuidChanged, hasSubActionChanged } = changes;
  const isOfSameKind = !hasModuleChanged && !hasActionChanged;
  // the sheet of a message that a mail has opened belongs to that message
  if (shown.isDirect) return isOfSameKind && !hasGuidChanged && hasSubActionChanged ? 'stay' : 'go';
  if (isOfSameKind && !hasGuidChanged && !hasSubActionChanged && !changes.forceChange) return 'stay';
  if (isOfSameKind && !hasSubActionChanged && shown.screen.reload) return 'reload';
  // the route of a new message takes the draft's guid together with the sheet, and Back takes both away
  const takesGuid = last.guid === null || last.guid === undefined;
  const losesGuid = !shown.route.guid && !next.guid && !changes.forceChange;
  const isSameItem = !hasGuidChanged || takesGuid || losesGuid;
  const hasPlaceBeside = shown.route.action === ModuleAction.View || isComposition(shown.route);
  const isBeside = isOfSameKind && isSameItem && hasPlaceBeside && (hasFolderChanged || hasSubActionChanged);
  return isBeside ? 'stay' : 'go';
}
