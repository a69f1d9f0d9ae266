import type { ResultPage } from '#service/transport/answer';

export const singlePage = <Row>(results: Row[]): ResultPage<Row> => ({
  currentPage: 1,
  pageSize: results.length,
  totalItems: results.length,
  totalPages: 1,
  results,
});

/** The page of an account that is not connected: one row that offers to connect it. */
export const placeholderPage = <Row extends object>(item: Row) => ({
  ...singlePage([{ connect: true as const, id: '000000', ...item }]),
  forceRefresh: true,
});

/** A provider's tokens for further pages. Each belongs to one listing (such as folder and search text) and page. */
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
