import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { store } from '#app/store';
import { type AppEvents, type EventName, vent } from '#base/bus';
import { bareGuid, convertGuid, isGuid } from '#base/guid';
import type { Args } from '#base/Vent';
import { type Removal, requestRemoval } from '#service/messages/requestRemoval';
import { type Answer, failure } from '#service/transport/answer';
import type { ListOptions } from '../ListOptions';
import { currentFolder } from '../loading/folderFilter';
import type { TickedRows } from '../selection/TickedRows';
import { currentListActions } from './currentList';
import { type ListItem, rowKey } from './ListItem';
import { removeItems } from './removeItems';

declare module '#base/bus' {
  interface AppEvents {
    /**
     * Removes rows from the list, without deleting the items. With `outcome`, a request for that is under way: if it
     * resolves to false, the rows return, and otherwise the list publishes the next event by itself.
     */
    'list:remove:items': [guids: string[], outcome?: Promise<boolean>];
    /** Confirms that removed rows were deleted, so that the paging totals are reduced. */
    'list:check:remove:items': [guids: string[]];
    'list:delete:checked:items:complete': [];
    'list:move:checked:items:complete': [];
    'list:copy:checked:items:complete': [];
    /** The messages have left their folder: deleted, or restored from the trash. The guids have dashes. */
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
  /** Identifies the folder and the search that the rows belong to. */
  readonly query: string;
  /** Shows rows again that were removed. */
  putBack(rows: readonly ListItem[]): void;
}

/** Guids come with and without dashes. Other ids are compared as they are: those of Outlook may differ in case alone. */
const comparable = (id: string) => (isGuid(id) ? bareGuid(id) : id);

const answers: unknown[] = [ModuleAction.Reply, ModuleAction.ReplyAll, ModuleAction.Forward];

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

  private remove(guids: string[], outcome?: Promise<boolean>): void {
    this.mark(guids, outcome ? Number.POSITIVE_INFINITY : this.owner.asked);
    const wanted = new Set(guids.map(comparable));
    const { flatList } = store.getState().currentList;
    const rows = flatList.filter((row): row is ListItem => !row.isHeading && wanted.has(comparable(rowKey(row))));
    currentListActions.removeListItem(rows.map(rowKey));
    if (outcome) this.await(outcome, guids, rows);
    const { module, folder, action, guid } = App.Globals.route ?? {};
    // an answer that the user is writing has the guid of the message that it answers
    const isOpen = guid && wanted.has(comparable(guid)) && !answers.includes(action);
    if (isOpen) App.setRoute({ module, folder, action: null, guid: null });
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

  private deleteTicked(removal: Removal): void {
    const guids = this.ticked.list;
    if (guids.length === 0) return;
    this.ticked.reset();
    // otherwise the refreshed list would check the remaining rows
    vent.pub('list:reset:select:all');
    const { deleteCmd } = this.options;
    const request = deleteCmd ? deleteMails(deleteCmd, guids) : requestRemoval(guids, removal);
    // comes before the rows are counted, after which the menu closes unless it shows the confirmation
    void request.then(({ responseStatus }) =>
      vent.pub(responseStatus ? 'hide:content:popup' : 'list:delete:checked:items:complete'),
    );
    void removeItems(deleteCmd ? guids : guids.map(convertGuid), request);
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

/** Deletes mails of a connected account, which calls back with an error in a form of its own. */
const deleteMails = (deleteCmd: string, guids: string[]): Promise<Answer<object>> =>
  new Promise((resolve) => {
    const done = ({ error }: { error?: { message?: string } } = {}) =>
      resolve(error ? failure('error', error.message ?? '') : {});
    vent.pub(`api:${deleteCmd}` as EventName, ...([guids, done] as Args<AppEvents, EventName>));
  });
