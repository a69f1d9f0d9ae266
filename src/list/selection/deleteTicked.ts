import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';

/** Deletes the ticked rows. What lies in the trash goes for good, and only after a question. */
export function deleteTicked(): void {
  vent.pub('get:search:module:list:filter:type', (types) => {
    const folder = typeof types === 'string' ? types.toLowerCase() : '';
    if (folder === 'trash' || folder === 'deleted items') askFirst(folder === 'trash');
    else vent.pub('list:delete:checked:items', false);
  });
}

/** The trash of a connected account deletes for good by itself. */
function askFirst(isForever: boolean): void {
  const { TEXT, CONFIRM, CANCEL } = Locale.ViewMessageList.DELETE_FOREVER;
  vent.pub('confirm:event', {
    text: TEXT,
    confirmText: CONFIRM,
    cancelText: CANCEL,
    callback: (isConfirmed) => (isConfirmed ? vent.pub('list:delete:checked:items', isForever) : untickAll()),
  });
}

/** Takes all ticks away, and that of the box for all rows. */
export function untickAll(): void {
  vent.pub('check:all:selected', false);
  vent.pub('list:reset:select:all');
}
