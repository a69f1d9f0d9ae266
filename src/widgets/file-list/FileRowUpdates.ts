import { store } from '#app/store';
import { vent } from '#base/bus';
import { bareGuid } from '#base/guid';
import { ChangedItems } from '#list/loading/ChangedItems';
import { currentListActions } from '#list/rows/currentList';
import type { FileTileRow } from '#model/files/fileListRow';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';

/** Replaces a row of the current list when its file or document changes at the service, or is unlocked. */
export class FileRowUpdates {
  private readonly changes = new ChangedItems<AttachmentRecord>(
    (attachmentGuids, done) => vent.pub(this.searchEvent, { filter: { attachmentGuids } }, done),
    (files) => this.apply([...files.values()].filter((file) => file !== undefined)),
  );

  constructor(
    private readonly searchEvent: 'api:search:attachments:single' | 'api:search:esignatures:single',
    private readonly rowOf: (record: AttachmentRecord) => FileTileRow,
  ) {
    vent.on('notification:payload:subscription', this.onItemChange, this);
    vent.on('file:item:unlock:update', (file) => this.apply([file]), this);
    // after a first sign-in the rows may arrive before the contacts, whose names they show
    vent.on('usercontacts:update', this.showNames, this);
  }

  destroy(): void {
    vent.destroy(this);
    this.changes.destroy();
  }

  private showNames(): void {
    const { list } = store.getState().currentList;
    const shown = list.flatMap(({ collection }) => collection as readonly FileTileRow[]);
    const rows = shown.map(({ originalData }) => this.rowOf(originalData));
    currentListActions.updateListItems(
      rows.filter(({ displayName }, place) => displayName !== shown[place]!.displayName),
    );
  }

  private onItemChange(guid: string): void {
    const key = bareGuid(guid);
    if (store.getState().currentList.find(key)) this.changes.add(key);
  }

  private apply(files: AttachmentRecord[]): void {
    currentListActions.updateListItems(files.filter(({ trackingSummary }) => trackingSummary).map(this.rowOf));
  }
}
