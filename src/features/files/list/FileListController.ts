import { App } from '#app/App';
import { vent } from '#base/bus';
import type { ListPage } from '#list/ListOptions';
import { fileListRow } from '#model/files/fileListRow';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { ListController } from '#view/modules';
import { FileRowUpdates } from '#widgets/file-list/FileRowUpdates';
import { tileMenu } from '#widgets/tile-menu/tileMenu';
import { FileListView } from './FileListView';

const refactorList = ({ results = [] }: ListPage) => (results as AttachmentRecord[]).map(fileListRow);

/** Creates the list of secure files and keeps its rows in sync with the service. */
export class FileListController implements ListController {
  private readonly updates = new FileRowUpdates('api:search:attachments:single', fileListRow);

  constructor() {
    App.listFactory.create({
      cmd: 'search:attachments',
      className: 'FileListController',
      ListPresenter: FileListView,
      refactorList,
      tileMenu,
      moduleDisabled: !App.portalPermissionsManager.isSecureLargeFilesEnabled,
      supportFolderSelector: true,
      supportCheckboxSelect: true,
      supportPullDown: true,
      supportAutoRefreshPolling: true,
      supportAutoRefreshPollingTimer: 3,
      supportRefreshByNotification: true,
      notificationTypeName: 'attachment',
    });
    // the folder selector lists the drives of connected accounts
    vent.pub('outlook:status:check');
    vent.pub('google:status:check');
  }

  destroy(): void {
    this.updates.destroy();
    App.listFactory.destroy();
  }
}
