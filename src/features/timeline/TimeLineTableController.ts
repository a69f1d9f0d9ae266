import { ModuleNames, type RouteRecord } from '#app/routing/route';
import { store } from '#app/store';
import { Latest } from '#base/Latest';
import type { TrackedItem } from '#model/tracking/timelineRows';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { MessageRecord } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import type { ResponseStatus } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { ItemOptions, ItemScreen } from '#view/modules';
import { readHistory } from '#widgets/tracking/readHistory';
import { type History, TimeLineTablePresenter } from './TimeLineTablePresenter';

/** These refusals withhold only the content, for example of a locked or expired item. Its history can still be read. */
const contentRefusals = [36, 37, 38, 53, 69, 915];

const isFailure = (status?: ResponseStatus) =>
  status !== undefined && !contentRefusals.includes(Number(status.errorCode));

/** Loads the history of the route's message, file or document. */
export class TimeLineTableController implements ItemScreen {
  private readonly presenter: TimeLineTablePresenter;
  private readonly loading = new Latest();

  constructor(root: HTMLElement, options: ItemOptions) {
    this.presenter = new TimeLineTablePresenter(root, (known) => void this.load(known));
    this.reload(options);
  }

  reload({ route }: ItemOptions): void {
    void this.load({ item: itemOf(route) });
  }

  destroy(done?: () => void): void {
    this.loading.stop();
    this.presenter.destroy(done);
  }

  /** Whatever fails to load is taken from `known`. */
  private async load(known: History): Promise<void> {
    const signal = this.loading.begin();
    this.presenter.showLoading();
    const { item, status } = await withRecord(known.item, signal);
    const records = await readHistory(item, signal);
    this.presenter.beginUpdate({ item, records: records ?? known.records, hasFailed: isFailure(status) || !records });
  }
}

function itemOf({ module, guid }: RouteRecord): TrackedItem {
  if (module === ModuleNames.Files) return { kind: 'file', guid: guid ?? '' };
  if (module === ModuleNames.ESignatures) return { kind: 'document', guid: guid ?? '' };
  // in a mailbox, the route may name the mail that announces the secure message
  const row = store.getState().currentList?.find(guid) as { secureGuid?: string } | undefined;
  return { kind: 'message', guid: row?.secureGuid || (guid ?? '') };
}

async function withRecord(
  item: TrackedItem,
  signal: AbortSignal,
): Promise<{ item: TrackedItem; status?: ResponseStatus }> {
  if (item.kind === 'message') {
    const record = await askRenewing<MessageRecord>(
      (callback) => ServiceMessage.getMessage({ messageGuid: item.guid, retrieveBody: false }, callback),
      signal,
    );
    const status = record.responseStatus;
    return { item: isFailure(status) ? item : { ...item, record }, status };
  }
  const record = await askRenewing<AttachmentRecord>(
    (callback) => ServiceAttachment.getAttachmentDetails(item.guid, callback),
    signal,
  );
  return record.responseStatus ? { item, status: record.responseStatus } : { item: { ...item, record } };
}
