import { App } from '#app/App';
import '#app/Globals';
import { DefaultFolder, Folders, ModuleNames } from '#app/routing/route';
import { store } from '#app/store';
import { type AppEvents, type EventName, vent } from '#base/bus';
import { bareGuid, convertGuid } from '#base/guid';
import type { Args } from '#base/Vent';
import { legacyFailure } from '#service/legacy/K7RequestHandler';
import { type Failure, failure } from '#service/transport/answer';
import { onRefusal } from '#view/onRefusal';
import type { ListOptions } from '../ListOptions';
import { folderOf } from '../loading/folderFilter';
import type { TickedRows } from '../selection/TickedRows';
import { currentListActions } from './currentList';
import { rowKey } from './ListItem';

/** What a delete operation may answer: the older interface, the portal and connected accounts each have their way. */
interface DeleteResult {
  success?: boolean;
  errCode?: number | string;
  errDesc?: string;
  responseStatus?: { errorCode: number | string; message: string } | undefined;
  error?: { message?: string };
}

declare module '#base/bus' {
  interface AppEvents {
    /** Takes rows out of the list; nothing is deleted. */
    'list:remove:items': [guids: string[]];
    /** Rows that were taken out are gone for good: they no longer count. */
    'list:check:remove:items': [guids: string[]];
    'list:delete:items': [guids: string[], isForever?: boolean, callback?: (result?: DeleteResult) => void];
    'list:delete:checked:items:complete': [];
    'list:move:checked:items:complete': [];
    'list:copy:checked:items:complete': [];
    /** The messages are deleted; their guids have dashes. */
    'view:message:on:message:bulk:delete:success': [guids: string[]];
    /** Hides the large menu for ticked rows. */
    'hide:content:popup': [];
    /** The numbers beside the folders may have changed, or have: by kind or folder. */
    'folder:selector:get:counts': [];
    'folder:selector:counts:updated': [counts: Record<string, number>];
  }
}

/** What the removal of rows needs of their list. */
interface Owner {
  /** How many requests the list has sent. */
  readonly asked: number;
  /** Rows no longer count; an empty list says so, or fetches what is left. */
  countDown(count: number, source: string): void;
}

const hasRows = () => store.getState().currentList.list.length > 0;

/** Takes rows out of the list, and deletes or moves the ticked ones. */
export class RowRemoval {
  /**
   * The rows taken out, each with the last request whose answer may still hold it. While the service is at work on a
   * row, that is any.
   */
  private readonly gone = new Map<string, number>();
  private moveTimers: Array<ReturnType<typeof setTimeout>> = [];
  /** Changes when the list becomes another one: what was begun before no longer concerns its rows. */
  private place = {};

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
    this.forget();
  }

  /** Another folder may well show what was taken out of this one. */
  forget(): void {
    this.place = {};
    this.gone.clear();
    for (const timer of this.moveTimers.splice(0)) clearTimeout(timer);
  }

  /** The rows of an answer without those that the user has removed since the request. */
  without<Row extends { guid?: string; email?: string }>(rows: Row[], request: number): Row[] {
    return rows.filter((row) => (this.gone.get(bareGuid(rowKey(row))) ?? -1) < request);
  }

  private mark(guids: string[], lastRequest: number): void {
    for (const guid of guids) this.gone.set(bareGuid(guid), lastRequest);
  }

  private remove(guids: string[]): void {
    this.mark(guids, this.owner.asked);
    const wanted = new Set(guids.map(bareGuid));
    const keys = store.getState().currentList.flatList.map(rowKey);
    currentListActions.removeListItem(keys.filter((key) => wanted.has(bareGuid(key))));
    const { module, folder, guid } = App.Globals.route ?? {};
    if (guid && wanted.has(bareGuid(guid))) App.setRoute({ module, folder, action: null, guid: null });
  }

  private countDown(guids: string[]): void {
    this.owner.countDown(guids.filter((guid) => this.gone.has(bareGuid(guid))).length, 'list-delete');
  }

  private delete(guids: string[], isForever = false, callback?: (result?: DeleteResult) => void): void {
    const { deleteCmd } = this.options;
    const { place } = this;
    this.mark(guids, Number.POSITIVE_INFINITY);
    const done = (result?: DeleteResult) => {
      if (place === this.place) this.mark(guids, this.owner.asked);
      callback?.(result);
    };
    if (deleteCmd) vent.pub(`api:${deleteCmd}` as EventName, ...([guids, done] as Args<AppEvents, EventName>));
    else vent.pub('api:delete:message', guids.map(convertGuid), isForever, done);
  }

  private deleteTicked(isForever: boolean): void {
    const guids = this.ticked.list;
    const { place } = this;
    if (guids.length === 0) return;
    vent.pub('list:remove:items', guids);
    const ask = () =>
      this.delete(guids, isForever, (result) => {
        const refusal = refusalOf(result);
        if (!refusal) this.onDeleted(guids, place === this.place);
        else if (onRefusal(refusal, ask)) {
          vent.pub('hide:content:popup');
          if (place === this.place) vent.pub('refresh:module:list', false, 'list-delete');
        }
      });
    ask();
    this.ticked.reset();
  }

  private onDeleted(guids: string[], isHere: boolean): void {
    const deleted = this.options.deleteCmd ? guids : guids.map(convertGuid);
    if (isHere) {
      vent.pub('list:check:remove:items', deleted);
      this.refreshAfterDelete();
    }
    vent.pub('view:message:on:message:bulk:delete:success', deleted);
    vent.pub('list:delete:checked:items:complete');
    vent.pub('folder:selector:get:counts');
  }

  private refreshAfterDelete(): void {
    const { place } = this;
    const isSoft = hasRows();
    if (!isSoft) vent.pub('list:reset:select:all');
    if (!isFirstFolder()) vent.pub('refresh:module:list', false, 'list-delete');
    else
      vent.pub('cache:refresh:module:list', () => {
        if (place === this.place) vent.pub('refresh:module:list', isSoft, 'list-delete');
      });
  }

  private move(target: string | false, guids = this.ticked.list): void {
    const { place } = this;
    this.options.onMoveItems?.(guids, target, (isDone, isCopy) => {
      if (!isDone) return;
      vent.pub(isCopy ? 'list:copy:checked:items:complete' : 'list:move:checked:items:complete');
      if (place === this.place) this.onMoved(guids, isCopy);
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

/** Brings a refusal into the form that all others have. */
function refusalOf(result: DeleteResult = {}): Failure | undefined {
  const { success, errCode = 'error', errDesc = '', responseStatus, error } = result;
  if (responseStatus) return { responseStatus };
  if (error) return failure('error', error.message ?? '');
  return success === false ? legacyFailure({ errCode, errDesc }) : undefined;
}

/** Whether the list shows the folder with which its module opens, or the inbox. */
function isFirstFolder(): boolean {
  const { module } = App.Globals.route ?? {};
  const folder = folderOf(App.Globals.route ?? {});
  return (
    folder === folderOf({ module, folder: DefaultFolder }) || folder === Folders[ModuleNames.Messages]?.byName.Inbox
  );
}
