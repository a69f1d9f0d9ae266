import { App } from '#app/App';
import { vent } from '#base/bus';
import type { ListOptions } from '#list/ListOptions';
import type { FileListRow } from '#model/files/fileListRow';
import { cancelEvent } from '#view/cancelEvent';
import { FileTilesPresenter } from '#widgets/file-list/FileTilesPresenter';
import { viewInSingleMode } from '#widgets/files/preview/otherWindows';
import type { TrackingDetail } from '#widgets/message-tile/trackingDetails';
import { getTrackingDetailsList, openRefusal } from './fileRowRules';

/** Renders the secure files of a folder. */
export class FileListView extends FileTilesPresenter<FileListRow> {
  constructor(root: HTMLElement, options: ListOptions) {
    super(root, options, 'FileListView');
  }

  override onClickTile(row: FileListRow, event?: Event): void {
    cancelEvent(event);
    const refusal = openRefusal(row);
    if (refusal) vent.pub('alert:event', refusal);
    else if (App.portalPermissionsManager.isFileViewInAppDisabled) viewInSingleMode(row);
    else {
      vent.pub('folder:selector:counts:updated', { attachment: 0 });
      super.onClickTile(row);
    }
  }

  protected override tileClass(row: FileListRow): string {
    return `FileListItemView ${super.tileClass(row)}`;
  }

  protected getTrackingDetailsList(row: FileListRow): TrackingDetail[] {
    return getTrackingDetailsList(row);
  }
}
