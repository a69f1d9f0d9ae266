import type { Sheet, Shown, ShownFile } from './Sheet';

/** Cancels the item's previous load, and returns the signal of the new one. */
export function startLoad(item: ShownFile): AbortSignal {
  item.loading?.abort();
  item.loading = new AbortController();
  return item.loading.signal;
}

/** Draws what has arrived. The loading view ends only if it is this item's. */
export function drawLoaded(sheet: Sheet, item: Shown): void {
  if (sheet.shown !== item) return;
  sheet.isLoading = false;
  sheet.changed();
}
