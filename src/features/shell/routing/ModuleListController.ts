import { App } from '#app/App';
import { ModuleNames, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { FakeListView } from '#list/states/FakeListView';
import { failedPanel } from '#view/failedPanel';
import { type ListController, type ListControllerClass, listFor } from '#view/modules';
import { FolderSelectorPresenter } from '../folders/FolderSelectorPresenter';
import { NoticePanel } from './NoticePanel';

/** The module's title and skeleton rows, shown while the code of its list is loading. */
class LoadingList implements ListController {
  private readonly parts = [
    new FolderSelectorPresenter(document.getElementById('folder-list-container')!, { supportFolderSelector: false }),
    new FakeListView(document.getElementById('moduleListHeader')!),
  ];

  destroy(): void {
    for (const part of this.parts) part.destroy();
  }
}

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

  /** Asynchronous, so all route subscribers have run before the lists change. */
  private async replace(load: () => Promise<ListControllerClass>): Promise<void> {
    const requestId = ++this.requestId;
    const loading = load().catch(console.warn);
    await undefined;
    if (requestId !== this.requestId) return;
    // while the new list's code loads, a click on an old row would open it as an item of the new module
    this.list?.destroy();
    this.list = new LoadingList();
    const List = await loading;
    if (requestId !== this.requestId) return;
    this.list.destroy();
    const place = document.getElementById('moduleListEmptyListContainer')!;
    const retry = () => void this.replace(load);
    this.list = List ? new List() : new NoticePanel(place, () => failedPanel(retry));
  }
}
