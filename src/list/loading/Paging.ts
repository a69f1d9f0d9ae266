import type { ListPage } from '../ListOptions';

/** Tracks how many pages of a list are loaded and which one to request next. */
export class Paging {
  pageSize = 25;
  totalItems = 0;
  totalPages = 0;
  /** The number of the last loaded page. */
  private page = 0;
  /** Rows removed since the last fetch. Later pages have shifted up by this many. */
  private removedCount = 0;

  /** The page to request next, or undefined when everything is loaded. */
  get next(): number | undefined {
    if (this.page >= this.totalPages) return undefined;
    return Math.max(Math.floor((this.page * this.pageSize - this.removedCount) / this.pageSize) + 1, 1);
  }

  get hasLaterPages(): boolean {
    return this.page > 1;
  }

  /** Records a loaded page. Some responses have no valid page number, so the requested one is used. */
  take({ currentPage, pageSize, totalItems, totalPages, results = [] }: ListPage, asked = currentPage): void {
    if (!currentPage || !pageSize || totalItems === undefined || totalPages === undefined) return;
    const isNumbered = currentPage > 0;
    this.page = asked && asked > 0 ? asked : 1;
    this.pageSize = pageSize;
    this.totalPages = isNumbered ? totalPages : Math.max(totalPages, this.totalPages);
    this.totalItems = isNumbered ? totalItems : pageSize * (this.page - 1) + results.length;
    this.removedCount = 0;
  }

  /** Call after a background refresh of the first page, which makes up for rows removed from that page. */
  renew(): void {
    this.removedCount = Math.min(this.removedCount, Math.max(this.page - 1, 0) * this.pageSize);
  }

  /** Adjusts the totals for rows removed from the list. */
  remove(count: number): void {
    if (count > this.totalItems) return;
    const isComplete = this.next === undefined;
    this.totalItems -= count;
    this.totalPages = Math.ceil(this.totalItems / this.pageSize);
    this.removedCount += count;
    if (isComplete) this.page = this.totalPages;
  }
}
