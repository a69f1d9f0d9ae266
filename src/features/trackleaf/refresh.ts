import { refreshFile } from './file/loadFile';
import { searchMessageTracking } from './message/loadMessage';
import { isMessage, type Sheet, type Shown } from './Sheet';

/** Loads an item's tracking again, and for a file also its details. Other kinds have nothing to load. */
export async function refreshItem(sheet: Sheet, item: Shown): Promise<void> {
  if (isMessage(item)) await searchMessageTracking(sheet, item);
  else if (item.kind === 'file') await refreshFile(sheet, item);
}

/** Refreshes the shown item. A soft refresh keeps the content on screen meanwhile. */
export function refresh(sheet: Sheet, isSoft = false): void {
  if (!isSoft && 'guid' in sheet.shown) sheet.setLoading(true);
  void refreshItem(sheet, sheet.shown);
}
