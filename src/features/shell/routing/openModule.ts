import { App } from '#app/App';
import type { ModuleLetter, RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';

declare module '#base/bus' {
  interface AppEvents {
    /** Closes the dropdown of connected accounts. */
    'to:hide:resource:view': [];
    /** Leads back from the label list to the item list. */
    'to:hide:label:list': [];
  }
}

/** Switches modules. For the current module, refreshes the list if the target folder is already open. */
export function openModule(target: RouteRecord & { module: ModuleLetter }): void {
  const { route } = App.Globals;
  if (route?.module === target.module) {
    vent.pub('to:hide:label:list');
    if (route.folder === target.folder) vent.pub('click:same:module:list');
    return;
  }
  vent.pub('to:hide:resource:view');
  App.setRoute({ action: null, guid: null, subAction: null, ...target });
}
