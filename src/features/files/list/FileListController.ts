import { App } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { bareGuid } from '#base/guid';
import type { ListPage } from '#list/ListOptions';
import { ChangeNotices } from '#list/loading/ChangeNotices';
import { currentListActions } from '#list/rows/currentList';
import { fileListRow } from '#model/files/fileListRow';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { ListController } from '#view/modules';
import { tileMenu } from '#widgets/tile-menu/tileMenu';
import { FileListView } from './FileListView';

const refactorList = ({ results = [] }: ListPage) => (results as AttachmentRecord[]).map(fileListRow);

/** Creates the list of secure files and keeps its rows in sync with the service. */
export class FileListController implements ListController {
  private readonly notices = new ChangeNotices((guids) => {
    for (const guid of guids) this.lookUp(guid);
  });
  private isDestroyed = false;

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
    vent.on('notification:payload:subscription', this.onItemChange, this);
    vent.on('file:item:unlock:update', this.applyItemChange, this);
    // the folder selector lists the drives of connected accounts
    vent.pub('outlook:status:check');
    vent.pub('google:status:check');
  }

  destroy(): void {
    this.isDestroyed = true;
    vent.destroy(this);
    this.notices.destroy();
    App.listFactory.destroy();
  }

  private onItemChange(guid: string): void {
    const key = bareGuid(guid);
    if (store.getState().currentList.find(key)) this.notices.add(key);
  }

  /** A failure is not reported: the user did not ask, and the row keeps its values. */
  private lookUp(guid: string): void {
    if (this.isDestroyed) return;
    vent.pub('api:search:attachments:single', { filter: { attachmentGuids: [guid] } }, (answer) => {
      if (this.isDestroyed) return;
      if (answer.responseStatus) App.checkSessionExpiredAPI(answer, () => this.lookUp(guid));
      else if (answer.results[0]) this.applyItemChange(answer.results[0]);
    });
  }

  private applyItemChange(record: AttachmentRecord): void {
    if (!record.trackingSummary) return;
    const row = fileListRow(record);
    currentListActions.updateListItem(row.guid, row);
  }
}
