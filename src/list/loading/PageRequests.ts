import type { ListRequestParams, SearchFilter } from '#service/transport/search';

/** The request parameters echoed with a response. May be a copy that omits fields the operation does not support. */
export type Echo = ListRequestParams & { isCached?: boolean };

export interface SentRequest {
  /** Sequence number, starting at 1. */
  number: number;
  sentAt: number;
  /** True for a next page, false for a first page. */
  isNext: boolean;
  /** The response replaces the current rows, instead of being merged into them. */
  isReload: boolean;
  request: ListRequestParams & { filter: SearchFilter };
}

const isEqual = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** Filters that any list has sent. Shallow copies of a request share its filter, so identity can be compared. */
const sentFilters = new WeakSet<SearchFilter>();

/** Tracks a list's in-flight requests, so that responses can be matched to them. */
export class PageRequests {
  /** The number of requests sent so far. */
  count = 0;
  /** First-page requests, oldest first. A response to one supersedes all earlier ones. */
  private first: SentRequest[] = [];
  private next: SentRequest | undefined;

  get isFirstPending(): boolean {
    return this.first.length > 0;
  }

  get isReloadPending(): boolean {
    return this.first.some(({ isReload }) => isReload);
  }

  get isNextPending(): boolean {
    return this.next !== undefined;
  }

  add(request: SentRequest['request'], isNext: boolean): void {
    this.count += 1;
    sentFilters.add(request.filter);
    const asked = {
      number: this.count,
      sentAt: performance.now(),
      isNext,
      isReload: !isNext && !request.softRefresh,
      request,
    };
    if (isNext) this.next = asked;
    else this.first.push(asked);
  }

  /** Drops all pending requests, so that their responses are ignored. */
  forget(): void {
    this.first = [];
    this.next = undefined;
  }

  /**
   * Returns the pending request that matches a response, if any. After a cached response the request stays pending,
   * because a fresh response follows. A failed one leaves earlier requests pending.
   */
  take(echo: Echo, hasFailed = false): SentRequest | undefined {
    const { next } = this;
    if (next && this.isAnswered(next, echo)) {
      if (!echo.isCached) this.next = undefined;
      return next;
    }
    const place = this.first.findIndex((asked) => this.isAnswered(asked, echo));
    const asked = this.first[place];
    if (!asked || echo.isCached) return asked;
    const answered = hasFailed ? this.first.splice(place, 1) : this.first.splice(0, place + 1);
    return { ...asked, isReload: answered.some(({ isReload }) => isReload) };
  }

  private isAnswered({ request }: SentRequest, echo: Echo): boolean {
    const { page = request.page, pageSize = request.pageSize, filter = request.filter } = echo;
    if (sentFilters.has(filter)) return filter === request.filter && page === request.page;
    return page === request.page && pageSize === request.pageSize && isEqual(filter, request.filter);
  }
}
