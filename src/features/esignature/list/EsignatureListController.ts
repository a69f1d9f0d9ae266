/*
 * Sets up the folder list of documents for signature and ends it again. The records of a list page
 * and those of single updates go through the same `itemRefactor`, so a row has the same shape
 * whichever way it arrived. While the list exists, it also tells other features which document the
 * user should sign next.
 */
import { App } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import type { ListPage } from '#list/ListOptions';
import type { ListRow } from '#list/rows/ListItem';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { ListController } from '#view/modules';
import { FileRowUpdates } from '#widgets/file-list/FileRowUpdates';
import { tileMenu } from '#widgets/tile-menu/tileMenu';
import { EsignatureListView } from './EsignatureListView';
import { type EsignatureListRow, findNextUnsigned, itemRefactor } from './esignatureRow';

/**
 * An answer without `results` becomes an empty list.
 */
const refactorList = ({ results = [] }: ListPage) => (results as AttachmentRecord[]).map(itemRefactor);

/** Creates the list of documents for signature and keeps its rows in sync with the service. */
export class EsignatureListController implements ListController {
  private readonly updates = new FileRowUpdates('api:search:esignatures:single', itemRefactor);

  constructor() {
    // `moduleDisabled` is read once, when the list is created. The list is shown all the same, but
    // EsignatureListView then answers a click on a tile with a notice instead of opening the
    // document.
    App.listFactory.create({
      cmd: 'search:esignatures',
      ListPresenter: EsignatureListView,
      refactorList,
      tileMenu,
      moduleDisabled: !App.portalPermissionsManager.isESignatureEnabled,
      supportFolderSelector: true,
      supportCheckboxSelect: true,
      supportPullDown: true,
      supportAutoRefreshPolling: true,
      supportAutoRefreshPollingTimer: 3,
      supportRefreshByNotification: true,
      notificationTypeName: 'attachment',
    });
    vent.on('esignature:list:find:next:unsign', this.onFindNextUnsign, this);
  }

  /**
   * Undoes what the constructor and the field initialiser have set up: the bus listener, the row
   * updates and the list itself.
   */
  destroy(): void {
    vent.destroy(this);
    this.updates.destroy();
    App.listFactory.destroy();
  }

  /**
   * Reads the rows from the store at the moment of the question, so the answer follows the current
   * order and state of the list. `answer` is called before this returns, as the publisher expects,
   * and gets false if no document is left.
   */
  private onFindNextUnsign(guid: string, answer: (next: string | false) => void): void {
    const rows = store.getState().currentList.flatList as ReadonlyArray<ListRow<EsignatureListRow>>;
    answer(findNextUnsigned(rows, guid));
  }
}
