import { App } from '#app/App';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { ListColumn } from './ListColumn';
import type { ListOptions, ListPresenterClass } from './ListOptions';
import { ModuleList } from './ModuleList';
import { currentListActions } from './rows/currentList';

declare module '#app/App' {
  interface Application {
    /** Provided by the main page, and valid for its lifetime. */
    listFactory: ListFactory;
  }
}

/** The folder selector above a list, implemented by the shell. */
interface FolderSelector {
  mount(): void;
  onFolderSet(route: RouteRecord, changes: RouteOptions): void;
  destroy(): void;
}

type FolderSelectorClass = new (root: HTMLElement, options: { supportFolderSelector: boolean }) => FolderSelector;

/**
 * Creates the list of the current module, destroying the previous one:
 *
 *     App.listFactory.create({
 *       cmd: 'search:attachments',
 *       ListPresenter: FileListView,
 *       refactorList: (page) => fileRows(page),
 *       supportFolderSelector: true,
 *       supportAutoRefreshPolling: true,
 *       supportAutoRefreshPollingTimer: 3,
 *     });
 */
export class ListFactory {
  readonly actions = currentListActions;
  private column: ListColumn | undefined;
  private list: ModuleList | undefined;
  private folders: FolderSelector | undefined;

  constructor(private readonly FolderSelector?: FolderSelectorClass) {}

  create<Options extends ListOptions>(options: Options & { ListPresenter: ListPresenterClass<Options> }): void {
    this.destroy();
    const { supportFolderSelector = false, supportFolderIndicator } = options;
    const selectorRoot = document.getElementById('folder-list-container');
    if (this.FolderSelector && selectorRoot && (supportFolderSelector || supportFolderIndicator))
      this.folders = new this.FolderSelector(selectorRoot, { supportFolderSelector });
    this.column = new ListColumn(options, (root) => new options.ListPresenter(root, options));
    this.list = new ModuleList(options, this.column);
  }

  /** Destroys the current list, its column and its folder selector. */
  destroy(): void {
    for (const part of [this.list, this.column, this.folders]) part?.destroy();
    this.list = undefined;
    this.column = undefined;
    this.folders = undefined;
  }

  /** Call it when the module's folders have changed. */
  updateFolders(): void {
    this.list?.readFolder();
    this.folders?.mount();
    this.folders?.onFolderSet(App.Globals.route ?? {}, { hasFolderChanged: true });
  }
}
