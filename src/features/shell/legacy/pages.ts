import { isComposition, ModuleAction, ModuleNames, ModuleSubAction, type RouteRecord } from '#app/routing/route';

const noItem = { action: '', guid: '', subAction: '', subItem: '' };
const moduleRoute = (module: string): RouteRecord => ({ module, folder: '', ...noItem });

/** The route of each legacy page. Omitted segments keep their current value; the login page has no route. */
export const pageRoutes = {
  mailbox: { module: ModuleNames.Messages, ...noItem },
  message: { module: ModuleNames.Messages, action: ModuleAction.View, subAction: '', subItem: '' },
  trackleaf: { subAction: ModuleSubAction.Trackleaf },
  compose: { module: ModuleNames.Messages, ...noItem, action: ModuleAction.Compose },
  file: moduleRoute(ModuleNames.Files),
  setting: moduleRoute(ModuleNames.Settings),
  account: { ...moduleRoute(ModuleNames.Settings), action: ModuleAction.View, guid: 'profile' },
  page: moduleRoute(ModuleNames.Apps),
  login: undefined,
} satisfies Record<string, RouteRecord | undefined>;

export type PageName = keyof typeof pageRoutes;

/** The legacy page that a route corresponds to. */
export function pageOf(route: RouteRecord | null): PageName {
  if (!route) return 'login';
  if (route.module === ModuleNames.Settings) return route.guid ? 'account' : 'setting';
  if (route.module === ModuleNames.Apps) return 'page';
  if (route.module === ModuleNames.Files) return 'file';
  if (isComposition(route)) return 'compose';
  if (route.subAction === ModuleSubAction.Trackleaf) return 'trackleaf';
  return route.guid ? 'message' : 'mailbox';
}
