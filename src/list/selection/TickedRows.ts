import { watch } from '#app/store';
import { vent } from '#base/bus';
import type { ListOptions } from '../ListOptions';
import { currentFolder } from '../loading/folderFilter';
import { type CurrentList, currentListActions } from '../rows/currentList';

/** The selection bar above the list, or the larger desktop menu beside it, which can also move the rows. */
export type SelectionMenu = 'bar' | 'desktop';

declare module '#base/bus' {
  interface AppEvents {
    /** The number of checked rows, and the menu for them. */
    'list:checked:count': [count: number, menu?: SelectionMenu];
    /** Calls back synchronously with the checked rows. */
    'list:checked:request': [answer: (ticked: { list: string[]; count: number }) => void];
  }
}

/** The guids of a list's checked rows, in the order they were checked. A row that leaves the list is unchecked. */
export class TickedRows {
  private readonly guids = new Set<string>();
  /** Chosen with the first row: when the rows are unchecked, the route may be another folder's already. */
  private menu: SelectionMenu | undefined;
  private readonly stopWatching = watch(
    ({ currentList }) => currentList,
    (rows) => this.onRows(rows),
  );

  constructor(private readonly options: ListOptions) {
    vent.on('list:checked:add', this.add, this);
    vent.on('list:checked:remove', this.remove, this);
    vent.on('list:checked:refresh', () => this.menu === 'desktop' && this.count > 0 && this.reset(), this);
    vent.on('list:checked:request', (answer) => answer({ list: this.list, count: this.count }), this);
  }

  destroy(): void {
    vent.destroy(this);
    this.stopWatching();
  }

  get list(): string[] {
    return [...this.guids];
  }

  get count(): number {
    return this.guids.size;
  }

  /** Unchecks the given rows, or all. */
  reset(guids = this.list): void {
    if (this.count > 0) currentListActions.setIsChecked(false, guids);
    this.remove(...guids);
  }

  private add(...guids: string[]): void {
    if (this.count === 0) this.menu = this.menuOfFolder();
    for (const guid of guids) if (guid) this.guids.add(guid);
    this.publishCount();
  }

  private remove(...guids: string[]): void {
    for (const guid of guids) this.guids.delete(guid);
    this.publishCount();
    vent.pub('list:reset:select:all');
  }

  private menuOfFolder(): SelectionMenu | undefined {
    const { supportPopupMenu, supportDesktopPopupMenu, desktopDisableSupportFolders = [] } = this.options;
    if (!supportPopupMenu) return undefined;
    return supportDesktopPopupMenu && !desktopDisableSupportFolders.includes(currentFolder()) ? 'desktop' : 'bar';
  }

  private onRows(rows: CurrentList): void {
    if (this.count === 0) return;
    const missing = this.list.filter((guid) => !rows.hashMap.has(guid));
    for (const guid of missing) this.guids.delete(guid);
    if (missing.length > 0) this.publishCount();
    const areAllTicked = rows.list.every(({ collection }) => collection.every((row) => row.isChecked || row.connect));
    if (this.count === 0 || !areAllTicked) vent.pub('list:reset:select:all');
  }

  private publishCount(): void {
    vent.pub('list:checked:count', this.count, this.menu);
  }
}
