import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import type { ListOptions, ListPage } from '#list/ListOptions';
import type { ListController } from '#view/modules';
import { tileMenu } from '#widgets/tile-menu/tileMenu';
import { ConnectionWatch } from '../accounts';
import { DriveListView } from './DriveListView';
import { type DriveEntry, type DriveType, driveRows } from './driveRows';

function searchKeyword(): string | undefined {
  let keyword: string | undefined;
  vent.pub('get:search:module:list:filter', (filter) => {
    keyword = filter.searchCriteria;
  });
  return keyword;
}

/** What the lists of OneDrive and SharePoint share. */
abstract class DriveListController implements ListController {
  private readonly connection = new ConnectionWatch('outlook');

  constructor(type: DriveType, options: ListOptions) {
    const refactorList = ({ results = [] }: ListPage) =>
      options.moduleDisabled ? [] : driveRows(results as DriveEntry[], type, searchKeyword());
    App.listFactory.create({
      ...options,
      ListPresenter: DriveListView,
      refactorList,
      tileMenu,
      supportFolderSelector: true,
      supportAutoRefreshPolling: true,
      // The first page holds every file, so one that it lacks is gone.
      shouldNotAppend: true,
    });
    vent.pub('outlook:status:check');
  }

  destroy(): void {
    vent.destroy(this);
    this.connection.destroy();
    App.listFactory.destroy();
  }
}

export class OneDriveListController extends DriveListController {
  constructor() {
    const { isO365ConnectivityEnabled, isResourceDisabled } = App.portalPermissionsManager;
    super('onedrive', {
      cmd: 'search:outlook:drive',
      className: 'OneDriveListController',
      moduleDisabled: !isO365ConnectivityEnabled || isResourceDisabled,
    });
  }
}

/** The site's folders become known with the first search, so the folder selector is updated after each. */
export class SharePointListController extends DriveListController {
  constructor() {
    const updateFolders = () => App.listFactory.updateFolders();
    const isInFiles = App.Globals.route?.module === ModuleNames.Files;
    super('sharepoint', {
      cmd: 'search:outlook:sharepoint',
      className: 'SharePointListController',
      moduleDisabled: !App.portalPermissionsManager.isO365ConnectivityEnabled,
      // In the Files module the route's folder is SharePoint itself, which stands for all its files.
      defaultFilter: isInFiles ? { types: 'a' } : undefined,
      emptyReturnCall: updateFolders,
    });
    vent.on('get:list:complete', updateFolders, this);
    vent.on('outlook:list:folder:update', updateFolders, this);
  }
}
