import type { ListRequestParams, SearchFilter } from '#service/transport/search';

/** What an answer brings back: the request or a copy of it, which may leave out what its operation does not know. */
export type Echo = ListRequestParams & { isCached?: boolean };

/** A request that has been sent. */
export interface Asked {
  /** Counted from 1. */
  number: number;
  /** It continues the rows on screen. */
  isNext: boolean;
  request: ListRequestParams & { filter: SearchFilter };
}

const isEqual = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** The requests of a list that are under way, by which it knows its own answers. */
export class PageRequests {
  /** How many there have been. */
  count = 0;
  /** First pages, oldest first: the answer to one makes those before it worthless. */
  private first: Asked[] = [];
  private next: Asked | undefined;
  /** Copies of a request keep its filter. */
  private readonly filters = new WeakSet<SearchFilter>();

  get isFirstUnderWay(): boolean {
    return this.first.length > 0;
  }

  get isNextUnderWay(): boolean {
    return this.next !== undefined;
  }

  add(request: Asked['request'], isNext: boolean): void {
    this.count += 1;
    this.filters.add(request.filter);
    const asked = { number: this.count, isNext, request };
    if (isNext) this.next = asked;
    else this.first.push(asked);
  }

  /** Answers that are still to come are no longer wanted. */
  forget(): void {
    this.first = [];
    this.next = undefined;
  }

  /** Finds the request that is answered, unless it is another's or was forgotten. A fresh answer follows a stored one. */
  take(echo: Echo): Asked | undefined {
    const { next } = this;
    if (next && this.isAnswered(next, echo)) {
      if (!echo.isCached) this.next = undefined;
      return next;
    }
    const place = this.first.findIndex((asked) => this.isAnswered(asked, echo));
    const asked = this.first[place];
    if (asked) this.first.splice(0, echo.isCached ? place : place + 1);
    return asked;
  }

  private isAnswered({ request }: Asked, echo: Echo): boolean {
    const { page = request.page, pageSize = request.pageSize, filter = request.filter } = echo;
    if (this.filters.has(filter)) return filter === request.filter && page === request.page;
    return page === request.page && pageSize === request.pageSize && isEqual(filter, request.filter);
  }
}
