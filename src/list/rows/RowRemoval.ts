import { App } from '#app/App';
import { isInMessageFolder } from '#app/routing/currentRoute';
import { ModuleAction } from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { bareGuid, isGuid } from '#base/guid';
import type { Removal } from '#service/messages/requestRemoval';
import type { ListOptions } from '../ListOptions';
import { currentFolder } from '../loading/folderFilter';
import type { TickedRows } from '../selection/TickedRows';
import { currentListActions } from './currentList';
import { type ListItem, rowKey } from './ListItem';
import { removeMessages } from './removeItems';

declare module '#base/bus' {
  interface AppEvents {
    /**
     * Removes rows from the list, without deleting the items. With `outcome`, a request for that is under way: if it
     * resolves to false, the rows return, and otherwise the list publishes the next event by itself.
     */
    'list:remove:items': [guids: string[], outcome?: Promise<boolean>];
    /** Confirms that removed rows were deleted, so that the paging totals are reduced. */
    'list:check:remove:items': [guids: string[]];
    /** Items no longer belong to the folder on screen. Their rows leave; an open item stays open. */
    'list:item:left:folder': [...guids: string[]];
    'list:delete:checked:items:complete': [];
    /** Whether some of the checked rows are being moved. */
    'list:move:checked:items:progress': [isMoving: boolean];
    'list:move:checked:items:complete': [];
    'list:copy:checked:items:complete': [];
    /** The messages have left their folder: deleted, or restored from the trash. The guids have dashes. */
    'view:message:on:message:bulk:delete:success': [guids: string[]];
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
  /** Identifies the folder and the search that the rows belong to. */
  readonly query: string;
  /** Shows rows again that were removed. */
  putBack(rows: readonly ListItem[]): void;
}

/** Guids come with and without dashes. Other ids are compared as they are: those of Outlook may differ in case alone. */
const comparable = (id: string) => (isGuid(id) ? bareGuid(id) : id);

/** Milliseconds before moved rows leave the list. */
const moveDelay = 1500;

const answers: unknown[] = [ModuleAction.Reply, ModuleAction.ReplyAll, ModuleAction.Forward];

function removalOf(removal: Removal | boolean): Removal {
  if (typeof removal === 'string') return removal;
  if (removal) return 'forever';
  return isInMessageFolder('Trash') ? 'restore' : 'trash';
}

/** Removes rows from the list, and deletes or moves the checked ones. */
export class RowRemoval {
  /**
   * Maps each removed row to the number of the last request whose response may still contain it. Infinity while the
   * delete is in flight.
   */
  private readonly removed = new Map<string, number>();
  /** Rows that are being moved, or were moved and have not left the list yet. They cannot be moved again. */
  private readonly moving = new Set<string>();
  private moveTimers: Array<ReturnType<typeof setTimeout>> = [];
  private isDestroyed = false;

  constructor(
    private readonly options: ListOptions,
    private readonly ticked: TickedRows,
    private readonly owner: Owner,
  ) {
    vent.on('list:remove:items', this.remove, this);
    vent.on('list:check:remove:items', this.countDown, this);
    vent.on('list:item:left:folder', this.onLeft, this);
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
    this.moving.clear();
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

  /** Removes the rows and returns them. */
  private takeOut(guids: string[], lastRequest = this.owner.asked): ListItem[] {
    this.mark(guids, lastRequest);
    const wanted = new Set(guids.map(comparable));
    const { flatList } = store.getState().currentList;
    const rows = flatList.filter((row): row is ListItem => !row.isHeading && wanted.has(comparable(rowKey(row))));
    currentListActions.removeListItem(rows.map(rowKey));
    return rows;
  }

  private remove(guids: string[], outcome?: Promise<boolean>): void {
    const rows = this.takeOut(guids, outcome && Number.POSITIVE_INFINITY);
    if (outcome) this.await(outcome, guids, rows);
    const { module, folder, action, guid } = App.Globals.route ?? {};
    // an answer that the user is writing has the guid of the message that it answers
    const isOpen = guid && guids.map(comparable).includes(comparable(guid)) && !answers.includes(action);
    if (isOpen) App.setRoute({ module, folder, action: null, guid: null }, { isItemGone: true });
  }

  private onLeft(...guids: string[]): void {
    // a move takes its rows out by itself
    const left = guids.filter((guid) => !this.moving.has(guid));
    this.takeOut(left);
    this.countDown(left);
  }

  private await(outcome: Promise<boolean>, guids: string[], rows: readonly ListItem[]): void {
    const isSameFolder = this.watchFolder();
    const { query } = this.owner;
    void outcome.then((isRemoved) => {
      if (this.isDestroyed) return;
      if (isSameFolder()) this.settle(isRemoved, guids, query === this.owner.query ? rows : []);
      // the items may have moved to the folder that is open now
      vent.pub('cache:refresh:module:list', () => vent.pub('refresh:module:list', true, 'list-delete'));
    });
  }

  private settle(isRemoved: boolean, guids: string[], rows: readonly ListItem[]): void {
    if (isRemoved) {
      // the rows are back if the folder was left and opened again in the meantime
      this.remove(guids);
      vent.pub('list:check:remove:items', guids);
    } else {
      for (const guid of guids) this.removed.delete(comparable(guid));
      this.owner.putBack(rows);
    }
  }

  private countDown(guids: string[]): void {
    this.owner.countDown(guids.filter((guid) => this.removed.has(comparable(guid))).length, 'list-delete');
  }

  private deleteTicked(removal: Removal | boolean): void {
    const guids = this.ticked.list;
    if (guids.length === 0) return;
    this.ticked.reset();
    const { onDeleteItems = removeMessages } = this.options;
    const isSameFolder = this.watchFolder();
    void onDeleteItems(guids, removalOf(removal)).then((isRemoved) => {
      if (isRemoved && isSameFolder()) vent.pub('list:delete:checked:items:complete');
    });
  }

  private move(target: string | false, requested = this.ticked.list): void {
    const guids = requested.filter((guid) => !this.moving.has(guid));
    if (guids.length === 0) return;
    // without a target, the user chooses one first, which starts the move
    if (target) for (const guid of guids) this.moving.add(guid);
    this.publishProgress();
    const isSameFolder = this.watchFolder();
    this.options.onMoveItems?.(guids, target, (isDone, isCopy) => {
      vent.pub('folder:selector:get:counts');
      if (!isSameFolder()) return;
      if (isDone && !isCopy) this.moveTimers.push(setTimeout(() => this.removeMoved(guids), moveDelay));
      else this.endMove(guids);
      if (isDone) this.onMoved(guids, isCopy);
      this.publishProgress();
    });
  }

  private publishProgress(): void {
    const isMoving = this.ticked.list.some((guid) => this.moving.has(guid));
    vent.pub('list:move:checked:items:progress', isMoving);
  }

  private endMove(guids: string[]): void {
    for (const guid of guids) this.moving.delete(guid);
  }

  private onMoved(guids: string[], isCopy?: boolean): void {
    vent.pub(isCopy ? 'list:copy:checked:items:complete' : 'list:move:checked:items:complete');
    // the user may have checked others in the meantime
    this.ticked.reset(guids);
    if (!isCopy) this.owner.countDown(guids.length, 'list-move');
  }

  private removeMoved(guids: string[]): void {
    this.endMove(guids);
    this.remove(guids);
    this.owner.countDown(0, 'list-move');
  }
}
