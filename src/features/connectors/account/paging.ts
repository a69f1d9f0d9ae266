import type { ResultPage } from '#service/transport/answer';

export const singlePage = <Row>(results: Row[]): ResultPage<Row> => ({
  currentPage: 1,
  pageSize: results.length,
  totalItems: results.length,
  totalPages: 1,
  results,
});

/** Where the provider gives no total, a list counts exactly one more page for as long as there is a next one. */
export function countedPage<Row>(results: Row[], page: number, pageSize: number, hasNext: boolean): ResultPage<Row> {
  return {
    currentPage: page,
    pageSize,
    results,
    totalItems: (page - 1) * pageSize + results.length + (hasNext ? pageSize : 0),
    totalPages: hasNext ? page + 1 : page,
    isEstimate: true,
  };
}

/** The page of an account that is not connected: one row that offers to connect it. */
export const placeholderPage = <Row extends object>(item: Row) => ({
  ...singlePage([{ connect: true as const, id: '000000', ...item }]),
  forceRefresh: true,
});

/** A provider's tokens for further pages, or links to them. Each belongs to a page of a listing (folder and search text). */
export class PageTokens {
  private readonly tokens = new Map<string, string | undefined>();

  /** The token that requests this page. Page 1 never has one. */
  get(listing: unknown[], page: number): string | undefined {
    return this.tokens.get(JSON.stringify([listing, page]));
  }

  /** Keeps the token that came with `page`, for the page after it. */
  setNext(listing: unknown[], page: number, token: string | undefined): void {
    this.tokens.set(JSON.stringify([listing, page + 1]), token);
  }

  clear(): void {
    this.tokens.clear();
  }
}
