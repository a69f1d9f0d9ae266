import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';

/** Deletes the checked rows. In the trash this is permanent, so the user must confirm. */
export function deleteTicked(): void {
  vent.pub('get:search:module:list:filter:type', (types) => {
    const folder = typeof types === 'string' ? types.toLowerCase() : '';
    if (folder === 'trash' || folder === 'deleted items') confirmDelete();
    else vent.pub('list:delete:checked:items', 'trash');
  });
}

function confirmDelete(): void {
  const { TEXT, CONFIRM, CANCEL } = Locale.ViewMessageList.DELETE_FOREVER;
  vent.pub('confirm:event', {
    text: TEXT,
    confirmText: CONFIRM,
    cancelText: CANCEL,
    callback: (isConfirmed) => (isConfirmed ? vent.pub('list:delete:checked:items', 'forever') : untickAll()),
  });
}

/** Unchecks all rows and the "select all" checkbox. */
export function untickAll(): void {
  vent.pub('check:all:selected', false);
  vent.pub('list:reset:select:all');
}
