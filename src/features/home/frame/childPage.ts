import { ModuleAction, ModuleNames, type RouteRecord } from '#app/routing/route';
import type { HomePageName } from '#view/modules';

export type ChildName = HomePageName | 'feed';

/** The page that the home screen shows for a route that opens no item. */
export function childPageOf({ module, action, guid }: RouteRecord): ChildName {
  if (module === ModuleNames.Campaigns) return 'campaign';
  if (module === ModuleNames.Apps) return 'help-me-choose';
  if (module === ModuleNames.Admin) return 'admin';
  const isPassword = module === ModuleNames.Settings && action === ModuleAction.View && guid === 'password';
  return isPassword ? 'password-management' : 'feed';
}
