import type { ListPage } from '../ListOptions';

/** How far a list has been loaded. */
export class Paging {
  pageSize = 25;
  totalItems = 0;
  totalPages = 0;
  /** The last page that has arrived. */
  private page = 0;
  /** Rows that have gone since, by which all that follows has moved up. */
  private gone = 0;

  /** The page that continues the list; nothing once all is there. */
  get next(): number | undefined {
    if (this.page >= this.totalPages) return undefined;
    return Math.max(Math.floor((this.page * this.pageSize - this.gone) / this.pageSize) + 1, 1);
  }

  get hasLaterPages(): boolean {
    return this.page > 1;
  }

  /** Not every answer says where it stands; `asked` is the page that the list wanted. */
  take({ currentPage, pageSize, totalItems, totalPages, results = [] }: ListPage, asked = currentPage): void {
    if (!currentPage || !pageSize || totalItems === undefined || totalPages === undefined) return;
    const isNumbered = currentPage > 0;
    this.page = asked && asked > 0 ? asked : 1;
    this.pageSize = pageSize;
    this.totalPages = isNumbered ? totalPages : Math.max(totalPages, this.totalPages);
    this.totalItems = isNumbered ? totalItems : pageSize * (this.page - 1) + results.length;
    this.gone = 0;
  }

  /** The first page has been fetched anew, behind rows that stay. */
  renew(): void {
    this.gone = Math.min(this.gone, Math.max(this.page - 1, 0) * this.pageSize);
  }

  /** Counts rows down that have left the list. */
  remove(count: number): void {
    if (count > this.totalItems) return;
    const isComplete = this.next === undefined;
    this.totalItems -= count;
    this.totalPages = Math.ceil(this.totalItems / this.pageSize);
    this.gone += count;
    if (isComplete) this.page = this.totalPages;
  }
}
