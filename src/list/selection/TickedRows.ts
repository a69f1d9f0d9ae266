import { watch } from '#app/store';
import { vent } from '#base/bus';
import type { ListOptions } from '../ListOptions';
import { type CurrentList, currentListActions } from '../rows/currentList';

declare module '#base/bus' {
  interface AppEvents {
    /** Calls back synchronously with the checked rows. */
    'list:checked:request': [answer: (ticked: { list: string[]; count: number }) => void];
  }
}

/** The guids of a list's checked rows, in the order they were checked. A row that leaves the list is unchecked. */
export class TickedRows {
  private readonly guids = new Set<string>();
  private readonly stopWatching = watch(
    ({ currentList }) => currentList,
    (rows) => this.dropMissing(rows),
  );

  constructor(private readonly options: ListOptions) {
    vent.on('list:checked:add', this.add, this);
    vent.on('list:checked:remove', this.remove, this);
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

  reset(): void {
    if (this.count > 0) currentListActions.setIsChecked(false);
    this.guids.clear();
    vent.pub('list:checked:count', 0);
  }

  private add(guid: string): void {
    if (!guid) return;
    this.guids.add(guid);
    this.publishCount();
  }

  private remove(guid: string): void {
    this.guids.delete(guid);
    this.publishCount();
    vent.pub('list:reset:select:all');
  }

  private dropMissing(rows: CurrentList): void {
    const missing = this.list.filter((guid) => !rows.hashMap.has(guid));
    if (missing.length === 0) return;
    for (const guid of missing) this.guids.delete(guid);
    this.publishCount();
    if (this.count === 0) vent.pub('list:reset:select:all');
  }

  private publishCount(): void {
    const { supportPopupMenu, supportCheckboxSelect, supportDesktopPopupMenu, desktopDisableSupportFolders } =
      this.options;
    vent.pub(
      'list:checked:count',
      this.count,
      supportPopupMenu,
      supportCheckboxSelect,
      supportDesktopPopupMenu,
      desktopDisableSupportFolders,
    );
  }
}
