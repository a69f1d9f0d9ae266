import { vent } from '#base/bus';
import type { ListOptions } from '../ListOptions';

declare module '#base/bus' {
  interface AppEvents {
    /** Answers at once with the ticked rows. */
    'list:checked:request': [answer: (ticked: { list: string[]; count: number }) => void];
  }
}

/** The ticked rows of a list, in the order in which they were ticked. */
export class TickedRows {
  private readonly guids = new Set<string>();

  constructor(private readonly options: ListOptions) {
    vent.on('list:checked:add', this.add, this);
    vent.on('list:checked:remove', this.remove, this);
    vent.on('list:checked:request', (answer) => answer({ list: this.list, count: this.count }), this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  get list(): string[] {
    return [...this.guids];
  }

  get count(): number {
    return this.guids.size;
  }

  reset(): void {
    this.guids.clear();
    vent.pub('list:checked:count', 0);
  }

  private add(guid: string): void {
    if (!guid) return;
    this.guids.add(guid);
    this.tell();
  }

  private remove(guid: string): void {
    this.guids.delete(guid);
    this.tell();
    vent.pub('list:reset:select:all');
  }

  private tell(): void {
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
