import { App, provide } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { isGuest } from '#app/permissions/userLevel';
import {
  DefaultFolder,
  Folders,
  guidConstants,
  ModuleAction,
  type ModuleLetter,
  ModuleNames,
  ModuleSubAction,
  type RouteOptions,
  type RouteRecord,
  routeText,
} from '#app/routing/route';
import { parseHash, router } from '#app/routing/router';
import { vent } from '#base/bus';
import { portalLookup } from '#service/portal/portalLookup';
import { ServiceUser } from '#service/user/ServiceUser';
import { activeLeaveGuard } from '#view/leaving/leaveGuard';
import type { LabelController } from '../folders/LabelController';
import { isDraftOpen } from './isDraftOpen';
import { changesBetween, hasEnded, isNestedRoute, mergeRoute, resolvePage, showsItem } from './routes';

declare module '#app/App' {
  interface Application {
    /** Opens the default route, as for an empty URL hash. */
    navigateToDefaultRoute(): void;
  }
}

/** Turns URL changes and route requests into the current route, and publishes it as "app:on:route". */
export class RouteController {
  /** Routes requested during publishing. They run after all subscribers have received the current route. */
  private readonly queue: Array<() => void> = [];
  private isPublishing = false;
  /** Resolves once the browser history is back at the route that the user was kept on. */
  private returned: Promise<void> | undefined;

  constructor(private readonly labels: LabelController) {
    vent.on('app:set:route', this.setRoute, this);
    vent.on('app:switch:route', this.switchRoute, this);
    vent.on('app:clean:route', this.cleanRoute, this);
    vent.on('app:empty:route', this.handleEmpty, this);
    vent.on('outlook:mailbox:missing', this.leaveMailbox, this);
    router.handleInitRoute = (module, folder, action, guid, subAction, subItem, query) =>
      this.ask({ module, folder, action, guid, subAction, subItem }, mailOf(query));
    router.handleEmpty = () => this.handleEmpty();
    provide({ navigateToDefaultRoute: () => this.handleEmpty() });
  }

  destroy(): void {
    vent.destroy(this);
    this.labels.stopWaiting();
    router.handleInitRoute = undefined;
    router.handleEmpty = undefined;
  }

  private setRoute(asked: RouteRecord, options?: RouteOptions): void {
    if (this.isPublishing) this.queue.push(() => this.setRoute(asked, options));
    else if (options?.steps && this.returned) void this.returned.then(() => this.repeatStep(asked, options));
    else this.ask(asked, options, true);
  }

  /** Opens the route in place of an item that has ended, since a step back would leave that item ahead, for Forward. */
  private repeatStep(asked: RouteRecord, options: RouteOptions): void {
    const { route } = App.Globals;
    if (route && hasEnded(route, mergeRoute(route, asked), options)) this.ask(asked, options, true);
    // the hash change asks for the route again
    else void router.go(options.steps!);
  }

  private switchRoute(module: string): void {
    this.setRoute({ module, folder: null, action: null, guid: null, subAction: null });
  }

  private cleanRoute(): void {
    const isItemGone = true;
    if (App.Globals.route) this.setRoute({ action: null, guid: null, subAction: null }, { isItemGone });
    else this.handleEmpty();
  }

  /**
   * Opens a route. Unsaved work is saved or discarded first, and the request then repeated. A guarded page comes before
   * the draft, because it may lie on top of it.
   */
  private ask(asked: RouteRecord, options?: RouteOptions, shouldUpdateUrl = false): void {
    const route = mergeRoute(App.Globals.route, asked);
    const guard = activeLeaveGuard();
    if (guard && (options?.forceChange || !isSameItem(App.Globals.route, route))) {
      this.hold(options, (held) => guard.confirmLeave(() => this.setRoute(asked, held)));
      return;
    }
    if (isDraftOpen()) {
      this.hold(options, (held) => vent.pub('view:compose:draft:popup:check', asked, held));
      return;
    }
    const current = location.hash.slice(1);
    // the user has got there, even if the page has to wait: a step back from here must count as one
    if (router.steps !== 0) router.navigate(current);
    const address = shouldUpdateUrl ? routeText(route) : current;
    this.whenReady(route.module, () => this.open(route, options, address));
  }

  /**
   * Lets `check` decide whether the user may leave. If that takes longer, undoes a step through the browser history, such
   * as Back, which the request then repeats.
   */
  private hold(options: RouteOptions | undefined, check: (options?: RouteOptions) => void): void {
    const { steps } = router;
    this.returned = undefined;
    check(steps ? { ...options, steps } : options);
    if (router.steps !== 0) this.returned = router.go(-steps);
  }

  /** Message routes wait until the inbox label is known. A newer route replaces a waiting one. */
  private whenReady(module: string | null | undefined, goOn: () => void): void {
    if (module === ModuleNames.Messages) this.labels.whenInboxIsKnown(goOn);
    else {
      this.labels.stopWaiting();
      goOn();
    }
  }

  private open(asked: RouteRecord, options: RouteOptions = {}, address: string): void {
    const route = resolvePage(asked, App.portalPermissionsManager.isESignatureComposeEnabled);
    route.isNestedRoute = isNestedRoute(route);
    const last = App.Globals.route;
    const changes = { ...options, ...changesBetween(last, route), params: paramsOf(options) };
    // the audit and new-document pages restart when requested again
    if (route !== asked) changes.forceChange = true;
    App.Globals.lastRoute = last ?? {};
    App.Globals.route = route;

    this.isPublishing = true;
    try {
      publishRoute(route, changes);
    } finally {
      this.isPublishing = false;
      const ended = last && hasEnded(last, route, changes) ? [showsItem(last)] : undefined;
      // a card or a mailed link has opened it with a placeholder for its folder
      if (route.guid) ended?.push(showsItem(route));
      write(address, ended && ((one) => ended.some((shows) => shows(one))));
      for (let next = this.queue.shift(); next; next = this.queue.shift()) next();
    }
  }

  /** Single sign-on users start in their mailbox, before it is known whether they have one. */
  private leaveMailbox(): void {
    const { route } = App.Globals;
    if (route?.module === ModuleNames.Outlook && !route.action) this.handleEmpty();
  }

  /** Opens the initial route set at sign-in, or else the default module's list. */
  private handleEmpty(): void {
    if (App.isAdmin) {
      const { Admin } = ModuleNames;
      const guid = guidConstants[Admin].DASHBOARD;
      this.setRoute({ module: Admin, folder: DefaultFolder, action: ModuleAction.View, guid, subAction: null });
      return;
    }
    const { initRoute = {} } = App.Globals;
    App.Globals.DefaultModule = defaultModule();
    const module = initRoute.module || App.Globals.DefaultModule;
    this.whenReady(module, () => {
      const { folder, action, guid, subAction } = initRoute;
      this.setRoute({ module, folder: folder || firstFolder(module), action, guid, subAction });
    });
  }
}

function isSameItem(last: RouteRecord | null, route: RouteRecord): boolean {
  const { hasModuleChanged, hasActionChanged, hasGuidChanged } = changesBetween(last, route);
  return !hasModuleChanged && !hasActionChanged && !hasGuidChanged;
}

/** Reads the recipient and subject from the query of a compose route, as used by mail links in messages. */
function mailOf(query: string | null): RouteOptions | undefined {
  if (!query) return undefined;
  const { to, subject } = Object.fromEntries(new URLSearchParams(query));
  return { ...(to && { to }), ...(subject && { subject }) };
}

/** Updates the URL hash. The entries of an item that has ended are replaced, and so is a hash that isn't a route. */
function write(address: string, isOver?: (address: string) => boolean): void {
  router.navigate(address, isOver ?? (parseHash(location.hash) ? undefined : () => false));
}

function publishRoute(route: RouteRecord, changes: RouteOptions): void {
  const { hasModuleChanged, hasFolderChanged, hasActionChanged, hasGuidChanged, forceChange } = changes;
  const isSame = !(hasModuleChanged || hasFolderChanged || hasActionChanged || hasGuidChanged || forceChange);
  const { Trackleaf } = ModuleSubAction;
  // opening or closing the tracking sheet leaves the item as it is
  const isForSheet = route.subAction === Trackleaf || App.Globals.lastRoute?.subAction === Trackleaf;
  if (isSame && !isForSheet && route.action !== ModuleAction.Compose) vent.pub('refresh:module:view:item');
  vent.pub('list:checked:refresh');
  vent.pub('app:on:route', route, changes);
}

/** The initial values for compose. The page's "to" query parameter applies to the first route only. */
function paramsOf({ to, subject, body, params }: RouteOptions): RouteOptions['params'] {
  const launchedTo = QueryString.get('to');
  QueryString.cleanItem('to');
  const given = Object.entries({ to, subject, body }).filter(([, value]) => value);
  return { ...(launchedTo && { to: launchedTo }), ...params, ...Object.fromEntries(given) };
}

const firstFolder = (module: string): string | undefined => {
  const table = Folders[module as ModuleLetter];
  return table?.byName[table.default];
};

/** Single sign-on users with a connected mail account start in that mailbox. Guests start in secure messages. */
function defaultModule(): ModuleLetter {
  const { isO365ConnectivityEnabled, isGoogleConnectivityEnabled } = App.portalPermissionsManager;
  if (!App.getPref().ssouser || !(isO365ConnectivityEnabled || isGoogleConnectivityEnabled))
    return App.Globals.DefaultModule;
  if (isGuest(ServiceUser.Data.settings)) return ModuleNames.Messages;
  const isConnected: Record<string, boolean | undefined> = {
    O365: isO365ConnectivityEnabled,
    GSuite: isGoogleConnectivityEnabled,
  };
  const { connectors = [] } = portalLookup.localGetSingle() || {};
  const first = connectors.find(({ name }) => isConnected[name])?.name;
  if (first === 'O365' && App.outlookController?.loggedIn)
    return App.outlookController.hasMailbox === false ? ModuleNames.Messages : ModuleNames.Outlook;
  if (first === 'GSuite' && App.googleController?.loggedIn) return ModuleNames.Google;
  return App.Globals.DefaultModule;
}
