import { App } from '#app/App';
import { DefaultFolder, Folders, ModuleNames } from '#app/routing/route';
import { store } from '#app/store';
import { type AppEvents, type EventName, vent } from '#base/bus';
import { bareGuid, convertGuid, isGuid } from '#base/guid';
import type { Args } from '#base/Vent';
import { legacyFailure } from '#service/legacy/K7RequestHandler';
import { type Failure, failure } from '#service/transport/answer';
import { onRefusal } from '#view/onRefusal';
import type { ListOptions } from '../ListOptions';
import { currentFolder, folderOf } from '../loading/folderFilter';
import type { TickedRows } from '../selection/TickedRows';
import { currentListActions } from './currentList';
import { rowKey } from './ListItem';

/** The result of a delete. The legacy API, the portal and connected accounts each report errors in different fields. */
interface DeleteResult {
  success?: boolean;
  errCode?: number | string;
  errDesc?: string;
  responseStatus?: { errorCode: number | string; message: string } | undefined;
  error?: { message?: string };
}

declare module '#base/bus' {
  interface AppEvents {
    /** Removes rows from the list without deleting the items. */
    'list:remove:items': [guids: string[]];
    /** Confirms that removed rows were deleted, so that the paging totals are reduced. */
    'list:check:remove:items': [guids: string[]];
    'list:delete:items': [guids: string[], isForever?: boolean, callback?: (result?: DeleteResult) => void];
    'list:delete:checked:items:complete': [];
    'list:move:checked:items:complete': [];
    'list:copy:checked:items:complete': [];
    /** The messages were deleted. The guids have dashes. */
    'view:message:on:message:bulk:delete:success': [guids: string[]];
    /** Hides the desktop selection menu. */
    'hide:content:popup': [];
    /** Requests fresh folder counts. The next event delivers changed counts, keyed by item type or folder. */
    'folder:selector:get:counts': [];
    'folder:selector:counts:updated': [counts: Record<string, number>];
  }
}

/** The part of the list that `RowRemoval` depends on. */
interface Owner {
  /** How many requests the list has sent. */
  readonly asked: number;
  /** Reduces the total by `count`. If no rows are left, loads the remaining items or shows the empty state. */
  countDown(count: number, source: string): void;
}

/** Guids come with and without dashes. Other ids are compared as they are: those of Outlook may differ in case alone. */
const comparable = (id: string) => (isGuid(id) ? bareGuid(id) : id);
const hasRows = () => store.getState().currentList.list.length > 0;

/** Removes rows from the list, and deletes or moves the checked ones. */
export class RowRemoval {
  /**
   * Maps each removed row to the number of the last request whose response may still contain it. Infinity while the
   * delete is in flight.
   */
  private readonly removed = new Map<string, number>();
  private moveTimers: Array<ReturnType<typeof setTimeout>> = [];
  private isDestroyed = false;

  constructor(
    private readonly options: ListOptions,
    private readonly ticked: TickedRows,
    private readonly owner: Owner,
  ) {
    vent.on('list:remove:items', this.remove, this);
    vent.on('list:check:remove:items', this.countDown, this);
    vent.on('list:delete:items', this.delete, this);
    vent.on('list:delete:checked:items', this.deleteTicked, this);
    vent.on('list:move:checked:items', this.move, this);
  }

  destroy(): void {
    vent.destroy(this);
    this.isDestroyed = true;
    this.forget();
  }

  /** Call when the folder changes: rows removed from the old one may belong in the new one. */
  forget(): void {
    this.removed.clear();
    for (const timer of this.moveTimers.splice(0)) clearTimeout(timer);
  }

  /** Filters out rows that were removed after the given request was sent. */
  without<Row extends { guid?: string; email?: string }>(rows: Row[], request: number): Row[] {
    return rows.filter((row) => (this.removed.get(comparable(rowKey(row))) ?? -1) < request);
  }

  /** The number of rows that are gone from the list, but not yet from the folder. */
  get pendingCount(): number {
    return [...this.removed.values()].filter((request) => request === Number.POSITIVE_INFINITY).length;
  }

  /** Returns a test of whether the list still, or again, shows the current folder. Late callbacks need it. */
  private watchFolder(): () => boolean {
    const folder = currentFolder();
    return () => !this.isDestroyed && folder === currentFolder();
  }

  private mark(guids: string[], lastRequest: number): void {
    for (const guid of guids) this.removed.set(comparable(guid), lastRequest);
  }

  private remove(guids: string[]): void {
    this.mark(guids, this.owner.asked);
    const wanted = new Set(guids.map(comparable));
    const keys = store.getState().currentList.flatList.map(rowKey);
    currentListActions.removeListItem(keys.filter((key) => wanted.has(comparable(key))));
    const { module, folder, guid } = App.Globals.route ?? {};
    if (guid && wanted.has(comparable(guid))) App.setRoute({ module, folder, action: null, guid: null });
  }

  private countDown(guids: string[]): void {
    this.owner.countDown(guids.filter((guid) => this.removed.has(comparable(guid))).length, 'list-delete');
  }

  private delete(guids: string[], isForever = false, callback?: (result?: DeleteResult) => void): void {
    const { deleteCmd } = this.options;
    const isSameFolder = this.watchFolder();
    this.mark(guids, Number.POSITIVE_INFINITY);
    const done = (result?: DeleteResult) => {
      if (isSameFolder()) {
        // the rows are back if the folder was left and opened again in the meantime
        if (refusalOf(result)) this.mark(guids, this.owner.asked);
        else this.remove(guids);
      }
      callback?.(result);
    };
    if (deleteCmd) vent.pub(`api:${deleteCmd}` as EventName, ...([guids, done] as Args<AppEvents, EventName>));
    else vent.pub('api:delete:message', guids.map(convertGuid), isForever, done);
  }

  private deleteTicked(isForever: boolean): void {
    const guids = this.ticked.list;
    const isSameFolder = this.watchFolder();
    if (guids.length === 0) return;
    this.ticked.reset();
    // otherwise the refreshed list would check the remaining rows
    vent.pub('list:reset:select:all');
    vent.pub('list:remove:items', guids);
    const ask = () =>
      this.delete(guids, isForever, (result) => {
        const refusal = refusalOf(result);
        if (!refusal) this.onDeleted(guids, isSameFolder());
        else if (onRefusal(refusal, ask)) {
          vent.pub('hide:content:popup');
          if (isSameFolder()) vent.pub('refresh:module:list', false, 'list-delete');
        }
      });
    ask();
  }

  private onDeleted(guids: string[], isSameFolder: boolean): void {
    const deleted = this.options.deleteCmd ? guids : guids.map(convertGuid);
    if (isSameFolder) {
      vent.pub('list:check:remove:items', deleted);
      this.refreshAfterDelete();
    }
    vent.pub('view:message:on:message:bulk:delete:success', deleted);
    vent.pub('list:delete:checked:items:complete');
    vent.pub('folder:selector:get:counts');
  }

  private refreshAfterDelete(): void {
    const isSameFolder = this.watchFolder();
    const isSoft = hasRows();
    // a full reload would uncheck the rows that were checked meanwhile
    if (!isFirstFolder()) vent.pub('refresh:module:list', this.ticked.count > 0, 'list-delete');
    else
      vent.pub('cache:refresh:module:list', () => {
        if (isSameFolder()) vent.pub('refresh:module:list', isSoft, 'list-delete');
      });
  }

  private move(target: string | false, guids = this.ticked.list): void {
    const isSameFolder = this.watchFolder();
    this.options.onMoveItems?.(guids, target, (isDone, isCopy) => {
      if (!isDone) return;
      vent.pub(isCopy ? 'list:copy:checked:items:complete' : 'list:move:checked:items:complete');
      if (isSameFolder()) this.onMoved(guids, isCopy);
    });
  }

  private onMoved(guids: string[], isCopy?: boolean): void {
    const { moveDelay = 1500, refreshesAfterMove } = this.options;
    vent.pub('list:reset:select:all');
    this.ticked.reset();
    if (refreshesAfterMove) vent.pub('refresh:module:list', true, 'list-move');
    if (isCopy) return;
    this.owner.countDown(guids.length, 'list-move');
    this.moveTimers.push(setTimeout(() => this.removeMoved(guids), moveDelay));
  }

  private removeMoved(guids: string[]): void {
    this.remove(guids);
    this.owner.countDown(0, 'list-move');
  }
}

/** Normalizes a failed delete to a `Failure`. Returns undefined on success. */
export function refusalOf(result: DeleteResult = {}): Failure | undefined {
  const { success, errCode = 'error', errDesc = '', responseStatus, error } = result;
  if (responseStatus) return { responseStatus };
  if (error) return failure('error', error.message ?? '');
  return success === false ? legacyFailure({ errCode, errDesc }) : undefined;
}

/** Whether the current folder is the module's default folder or the inbox. */
function isFirstFolder(): boolean {
  const { module } = App.Globals.route ?? {};
  const folder = currentFolder();
  return (
    folder === folderOf({ module, folder: DefaultFolder }) || folder === Folders[ModuleNames.Messages]?.byName.Inbox
  );
}
