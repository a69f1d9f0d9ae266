import { App } from '#app/App';
import { ModuleNames, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { failedPanel } from '#view/failedPanel';
import { type ListController, type ListControllerClass, listFor } from '#view/modules';
import { NoticePanel } from './NoticePanel';

/** Creates the current module's list, and replaces it when the module changes. */
export class ModuleListController {
  private module: string | undefined;
  private list: ListController | undefined;
  /** Incremented per request, so that a list that is still loading can be discarded. */
  private requestId = 0;

  constructor() {
    vent.on('app:on:route', this.onRoute, this);
  }

  destroy(): void {
    vent.destroy(this);
    this.requestId++;
    this.list?.destroy();
  }

  private onRoute(route: RouteRecord): void {
    const isOtherKind = route.isNestedRoute || App.Globals.lastRoute?.isNestedRoute;
    if (!route.module || (route.module === this.module && !isOtherKind)) return;
    this.module = route.module;
    const load = listFor(route);
    if (route.module === ModuleNames.Admin && !App.isAdmin) vent.pub('app:switch:route', ModuleNames.Settings);
    else if (load) void this.replace(load);
    else App.navigateToDefaultRoute();
  }

  /** Asynchronous, so all route subscribers have run before the new list is created. */
  private async replace(load: () => Promise<ListControllerClass>): Promise<void> {
    const requestId = ++this.requestId;
    const List = await load().catch(console.error);
    if (requestId !== this.requestId) return;
    this.list?.destroy();
    const place = document.getElementById('moduleListEmptyListContainer')!;
    const retry = () => void this.replace(load);
    this.list = List ? new List() : new NoticePanel(place, () => failedPanel(retry));
  }
}
