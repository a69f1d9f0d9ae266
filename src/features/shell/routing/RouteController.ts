import { App, provide } from '#app/App';
import '#app/Globals';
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
import { recordOf } from '#base/recordOf';
import { ServiceUser } from '#service/user/ServiceUser';
import type { LabelController } from '../folders/LabelController';
import { isDraftOpen } from './isDraftOpen';
import { changesBetween, isNestedRoute, mergeRoute, resolvePage } from './routes';

declare module '#app/App' {
  interface Application {
    /** Opens what the empty address stands for. */
    navigateToDefaultRoute(): void;
  }
}

/** Turns addresses, and the routes that components ask for, into the current route, and tells everybody. */
export class RouteController {
  /** What listeners asked for while a route was being told: it follows once everybody has heard of that one. */
  private readonly queue: Array<() => void> = [];
  private isTelling = false;
  /** The address of the current route, as it was written or typed. */
  private address = '';

  constructor(private readonly labels: LabelController) {
    vent.on('app:set:route', this.setRoute, this);
    vent.on('app:switch:route', this.switchRoute, this);
    vent.on('app:clean:route', this.cleanRoute, this);
    vent.on('app:empty:route', this.handleEmpty, this);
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
    if (this.isTelling) this.queue.push(() => this.setRoute(asked, options));
    else this.ask(asked, options, true);
  }

  private switchRoute(module: string): void {
    this.setRoute({ module, folder: null, action: null, guid: null, subAction: null });
  }

  private cleanRoute(): void {
    if (App.Globals.route) this.setRoute({ action: null, guid: null, subAction: null });
    else this.handleEmpty();
  }

  /** Opens a route, unless somebody is writing: then the composition settles its draft first and asks again. */
  private ask(asked: RouteRecord, options?: RouteOptions, isToBeWritten = false): void {
    if (isDraftOpen()) {
      // the browser's Back button has changed it already
      write(this.address);
      vent.pub('view:compose:draft:popup:check', asked, options);
      return;
    }
    const route = mergeRoute(App.Globals.route, asked);
    const address = isToBeWritten ? routeText(route) : location.hash.slice(1);
    this.whenReady(route.module, () => this.open(route, options, address));
  }

  /** Messages wait for their first folder. A newer route takes the place of one that waits. */
  private whenReady(module: string | null | undefined, goOn: () => void): void {
    if (module === ModuleNames.Messages) this.labels.whenInboxIsKnown(goOn);
    else {
      this.labels.stopWaiting();
      goOn();
    }
  }

  private open(asked: RouteRecord, options: RouteOptions = {}, address: string): void {
    const route = resolvePage(asked, App.portalPermissionsManager?.isESignatureComposeEnabled ?? false);
    route.isNestedRoute = isNestedRoute(route);
    const last = App.Globals.route;
    const changes = { ...options, ...changesBetween(last, route), params: paramsOf(options) };
    // asked for again, such a page starts anew
    if (route !== asked) changes.forceChange = true;
    App.Globals.lastRoute = last ?? {};
    App.Globals.route = route;

    this.isTelling = true;
    try {
      tell(route, changes);
    } finally {
      this.isTelling = false;
      this.address = address;
      write(address);
      for (let next = this.queue.shift(); next; next = this.queue.shift()) next();
    }
  }

  /** The empty address stands for the route that the sign-in chose, or for the list of the first module. */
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

/** The links to mail addresses in messages lead to a composition: to whom and about what stands behind "?". */
function mailOf(query: string | null): RouteOptions | undefined {
  if (!query) return undefined;
  const { to, subject } = Object.fromEntries(new URLSearchParams(query));
  return { ...(to && { to }), ...(subject && { subject }) };
}

/** An address that is no route gives way to the one that it stands for, or Back would only lead here again. */
function write(address: string): void {
  if (parseHash(location.hash)) router.navigate(address);
  else history.replaceState(null, '', `#${address}`);
}

function tell(route: RouteRecord, changes: RouteOptions): void {
  const { hasModuleChanged, hasFolderChanged, hasActionChanged, hasGuidChanged, forceChange } = changes;
  const isSame = !(hasModuleChanged || hasFolderChanged || hasActionChanged || hasGuidChanged || forceChange);
  if (isSame && route.subAction !== ModuleSubAction.Trackleaf && route.action !== ModuleAction.Compose)
    vent.pub('refresh:module:view:item');
  vent.pub('list:checked:refresh');
  vent.pub('app:on:route', route, changes);
}

/** What a composition starts with. The address to write to may stand in the page's own address, for the first route. */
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

/** Whoever came with a connected mail account begins there; guests begin with their messages. */
function defaultModule(): ModuleLetter {
  const { isO365ConnectivityEnabled, isGoogleConnectivityEnabled } = App.portalPermissionsManager ?? {};
  const { ssouser, publicgetservicesingle } = App.getPref();
  if (!ssouser || !(isO365ConnectivityEnabled || isGoogleConnectivityEnabled)) return App.Globals.DefaultModule;
  if (isGuest(ServiceUser.Data.settings)) return ModuleNames.Messages;
  const isConnected: Record<string, boolean | undefined> = {
    O365: isO365ConnectivityEnabled,
    GSuite: isGoogleConnectivityEnabled,
  };
  const connectors = (recordOf(publicgetservicesingle).connectors ?? []) as Array<{ name: string }>;
  const first = connectors.find(({ name }) => isConnected[name])?.name;
  if (first === 'O365' && App.outlookController?.loggedIn) return ModuleNames.Outlook;
  if (first === 'GSuite' && App.googleController?.loggedIn) return ModuleNames.Google;
  return App.Globals.DefaultModule;
}
