import { vent } from '#base/bus';
import { App } from '../App';
import { Globals } from '../Globals';
import { extension } from '../platform/extension';
import { ModuleAction, ModuleNames, type RouteOptions, type RouteRecord, routeText } from '../routing/route';

/** In single mode the page shows one item, without the lists. */
export interface SingleMode {
  enabled: boolean;
  /** Only the Trackleaf sheet of the item is shown. */
  tlOnly: boolean;
  hideTL: boolean;
}

declare module '../App' {
  interface Application {
    singleMode: SingleMode;
    hideTL: boolean;
  }
}

declare module '../Globals' {
  interface Globals {
    /** The root element of the signed-in UI. */
    mainPage?: HTMLElement;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** Opens an item in a new window when only the sheet is shown. */
    'single:set:route': [route: RouteRecord];
    /** Requests initialization of the Trackleaf sheet's controller. */
    'app:init:tl:controller': [];
    'init:trackleaf:view': [target?: HTMLElement];
    'view:trackleaf:single:message:compose': [item: Pick<RouteRecord, 'action' | 'guid'>];
    'view:trackleaf:single:message:view': [item: SheetItem];
    'view:trackleaf:single:attachment': [item: SheetItem];
    'view:trackleaf:single:campaign:compose': [item: Pick<RouteRecord, 'guid'>];
    'view:trackleaf:single:campaign:view': [item: Pick<RouteRecord, 'guid'>];
  }
}

interface SheetItem extends Pick<RouteRecord, 'guid'> {
  password: string | false;
}

const { Messages, Files, ESignatures, Campaigns } = ModuleNames;
const modulesWithSheet: unknown[] = [Messages, Files, ESignatures, Campaigns];

/** Decides whether the Trackleaf sheet is shown beside an item, instead of it, or not at all. */
export class SingleModeManager {
  /** `windowAddress` gives the address at which another window shows a route. */
  constructor(private readonly windowAddress: (route: string, query: Record<string, string>) => string) {
    const numberOf = (name: string) => Number(App.launchParameter?.(name) ?? Number.NaN);
    const [enabled, tlOnly, hideTL] = [numberOf('sm') === 1, numberOf('xo') === 1, numberOf('tl') === 0];
    App.singleMode = { enabled, tlOnly, hideTL };
    App.hideTL = hideTL;
    const { classList } = document.body;
    classList.add(...(App.launchParameter?.('mode')?.split(/\s+/).filter(Boolean) ?? []));
    classList.toggle('single-mode', enabled);
    classList.toggle('trackleaf-only', tlOnly);
    vent.on('app:on:route', this.onRouteChange, this);
    vent.on('single:set:route', this.setRouteSingle, this);
  }

  private onRouteChange(route: RouteRecord, { params }: RouteOptions): void {
    const { enabled, tlOnly, hideTL } = App.singleMode;
    const hasSheet = modulesWithSheet.includes(route.module) && !hideTL;
    if (enabled) {
      const page = Globals.mainPage?.classList;
      page?.add('single-mode');
      page?.toggle('no-tl', !hasSheet);
      page?.toggle('tl-only', hasSheet && tlOnly);
      if (!hasSheet) return;
    }
    vent.pub('app:init:tl:controller');
    if (!enabled || !tlOnly) return;
    vent.pub('init:trackleaf:view');
    showSheet(route, params?.pw || false);
  }

  private setRouteSingle(asked: RouteRecord): void {
    if (!App.singleMode.enabled || !App.singleMode.tlOnly) return;
    const part = (name: 'module' | 'folder' | 'action' | 'guid') => asked[name] || Globals.route?.[name];
    const [module, folder, action, guid] = [part('module'), part('folder'), part('action'), part('guid')];
    this.openRoute(routeText({ module, folder, action, guid, subAction: asked.subAction }));
  }

  /** Through the browser extension if there is one, otherwise in a new window. */
  private openRoute(route: string): void {
    const runtime = extension();
    if (!runtime) {
      window.open(this.windowAddress(route, { sm: '1' }), '_blank', 'noopener');
      return;
    }
    const url = `?sm=1#${route}`;
    window.parent.postMessage({ type: 'openUrl', url }, '*');
    runtime.sendMessage({ command: 'd.openMessage', url });
  }
}

function showSheet({ module, action, guid }: RouteRecord, password: string | false): void {
  const isViewed = action === ModuleAction.View;
  if (module === Files || module === ESignatures) vent.pub('view:trackleaf:single:attachment', { guid, password });
  else if (module === Campaigns)
    vent.pub(isViewed ? 'view:trackleaf:single:campaign:view' : 'view:trackleaf:single:campaign:compose', { guid });
  else if (isViewed) vent.pub('view:trackleaf:single:message:view', { guid, password });
  else vent.pub('view:trackleaf:single:message:compose', { action, guid });
}
