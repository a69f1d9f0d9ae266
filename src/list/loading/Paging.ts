import type { ListPage } from '../ListOptions';

/** Limits repeated requests to a service whose total differs from page to page. */
const maxStepsBack = 10;

/**
 * Decides which page of a list to request next. Pages shift whenever items arrive or leave, so the position is kept as
 * an item offset and checked against the total of each response.
 */
export class Paging {
  pageSize = 25;
  totalItems = 0;
  hasLaterPages = false;
  /** Items have arrived since the first page, so a later page may contain rows that belong further up. */
  hasShifted = false;
  private totalPages = 0;
  /** How many items from the start have been read without a gap. */
  private offset = 0;
  /** How often the last page was reached. A second pass looks for rows that the first one missed. */
  private passes = 0;
  private stepsBack = 0;

  /** The page to request for a list that holds `rowCount` rows, or undefined if the list is complete. */
  next(rowCount: number): number | undefined {
    const isIncomplete = this.passes === 0 || (this.passes === 1 && rowCount < this.totalItems);
    return this.totalPages > 0 && isIncomplete ? Math.floor(this.offset / this.pageSize) + 1 : undefined;
  }

  get isSecondPass(): boolean {
    return this.passes > 0;
  }

  /**
   * Records a response to a request for page `number`. Returns false if the page must be discarded, because items have
   * left in the meantime and it would leave a gap.
   */
  take(page: ListPage, number = 1): boolean {
    const { currentPage, pageSize, totalItems, totalPages, results = [], isEstimate } = page;
    if (!currentPage || !pageSize || totalItems === undefined || totalPages === undefined) return true;
    const start = (number - 1) * pageSize;
    this.pageSize = pageSize;
    if (currentPage > 0) this.setTotals(totalItems, totalPages, isEstimate);
    else {
      // a response without a valid page number has no valid totals either
      this.totalItems = start + results.length;
      this.totalPages = Math.max(totalPages, this.totalPages);
    }
    if (start > this.offset && this.stepsBack++ < maxStepsBack) return false;
    this.hasLaterPages ||= number > 1;
    this.offset = Math.max(this.offset, start + pageSize);
    if (number >= this.totalPages) {
      this.passes += 1;
      this.offset = 0;
    }
    return true;
  }

  /** Records a background refresh of the first page. */
  renew(page: ListPage): void {
    this.allowSecondPass();
    this.take(page);
  }

  /** Records items that have left the folder. Later pages have shifted up by this many. */
  remove(count: number): void {
    this.allowSecondPass();
    this.totalItems = Math.max(this.totalItems - count, 0);
    this.offset = Math.max(this.offset - count, 0);
  }

  private setTotals(totalItems: number, totalPages: number, isEstimate = false): void {
    // An estimate changes with each page, although no item has arrived or left.
    if (!isEstimate) {
      this.hasShifted ||= this.totalPages > 0 && totalItems > this.totalItems;
      this.offset = Math.max(this.offset - Math.max(this.totalItems - totalItems, 0), 0);
    }
    this.totalItems = totalItems;
    this.totalPages = totalPages;
  }

  private allowSecondPass(): void {
    this.stepsBack = 0;
    if (this.passes === 0) return;
    this.passes = 1;
    this.offset = 0;
  }
}
