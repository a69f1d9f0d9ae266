import { App } from '#app/App';
import { vent } from '#base/bus';
import { failure } from '#service/transport/answer';
import type { ListRequestParams } from '#service/transport/search';
import type { ListPage, Moved } from '../ListOptions';
import { answer } from './fakeList';

export const folders = ['am', 's'] as const;

interface Request {
  /** Applies the request, and returns a function that delivers its response. */
  handle(): () => void;
  refuse(): void;
  respond?: () => void;
}

const refusal = failure('500', 'No');

/** A message service whose requests a test handles, answers and fails one by one, in any order. */
export class FakeMailbox {
  /** Newest first. A deleted message has no folder. */
  private readonly messages: Array<{ guid: string; date: number; isRead?: boolean; folder?: string }> = [];
  private readonly requests: Request[] = [];
  private cached: ListPage | undefined;
  private running: { abort(): void } | undefined;

  /** `onArrival` is called when a message enters a folder. */
  constructor(private readonly onArrival: () => void) {
    vent.on('api:search:messages', this.search, this);
    vent.on('api:search:messages:refresh', (_extra, done) => done?.({} as never, {}), this);
    vent.on('api:delete:message', (guids = [], _isForever, done) => this.delete(guids, done as never), this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  get isBusy(): boolean {
    return this.requests.length > 0;
  }

  contents(folder: string, keyword = ''): string[] {
    return this.find(folder, keyword).map(({ guid }) => guid);
  }

  /** Marks a message as read, and returns whether it was unread. */
  read(guid: string): boolean {
    const message = this.messages.find((one) => one.guid === guid);
    if (!message || message.isRead) return false;
    message.isRead = true;
    return true;
  }

  isRead(guid: string): boolean {
    return this.messages.some((message) => message.guid === guid && message.isRead);
  }

  add(folder: string, count: number): void {
    for (let added = 0; added < count; added++) {
      const number = this.messages.length;
      this.messages.unshift({ guid: `m${number}`, date: number * 1000, folder });
    }
    this.onArrival();
  }

  move(from: string, guids: string[], target: string | false, done: Moved): void {
    const apply = (moved: string[]) => {
      for (const message of this.find(from)) if (moved.includes(message.guid)) message.folder = target || from;
      if (target === App.Globals.route?.folder) this.onArrival();
    };
    this.requests.push({
      handle() {
        apply(guids);
        return () => done(true);
      },
      // only the first message fails
      refuse() {
        apply(guids.slice(1));
        publishRemoved(guids.slice(1), from);
        done(false);
      },
    });
  }

  /** Deletes as the open message's toolbar does: the list hears of it only afterwards. */
  deleteOne(guid: string, folder: string): void {
    this.delete([guid], ({ success }) => success && publishRemoved([guid], folder));
  }

  handle(index: number): void {
    const request = this.requests[index % this.requests.length];
    if (request) request.respond ??= request.handle();
  }

  respond(index: number): void {
    this.handle(index);
    this.takeRequest(index)?.respond?.();
  }

  /** A request that was already handled succeeds. */
  fail(index: number): void {
    const request = this.takeRequest(index);
    (request?.respond ?? request?.refuse)?.();
  }

  private takeRequest(index: number): Request | undefined {
    return this.requests.splice(index % this.requests.length, 1)[0];
  }

  private find(folder: string, keyword = '') {
    return this.messages.filter((message) => message.folder === folder && message.guid.includes(keyword));
  }

  /**
   * Like the real service: the first page of a folder comes from the cache and is then fetched, and a search that is not
   * a background refresh aborts the previous one.
   */
  private search(request: ListRequestParams): void {
    const { page, filter = {}, softRefresh, forceRefresh } = request;
    const run = { isAborted: false, abort: () => {} };
    if (!softRefresh) {
      this.running?.abort();
      this.running = run;
    }
    const isFirst = page === 1 && !filter.searchCriteria && filter.folderId === folders[0];
    const cached = isFirst && !forceRefresh ? this.cached : undefined;
    const fetch = () => {
      if (!run.isAborted) run.abort = this.fetch(request, isFirst);
    };
    run.abort = () => {
      run.isAborted = true;
    };
    if (!cached) fetch();
    else {
      setTimeout(fetch, 100);
      answer(cached, { ...request, isCached: true });
    }
  }

  /** Returns a function that aborts the request. */
  private fetch(request: ListRequestParams, isFirst: boolean): () => void {
    const { page = 1, pageSize = 25, filter = {} } = request;
    const entry: Request = {
      handle: () => {
        const all = this.find(filter.folderId!, filter.searchCriteria);
        const results = all
          .slice((page - 1) * pageSize, page * pageSize)
          .map(({ guid, date, isRead }) => ({ guid, date, isRead }));
        const totals = { totalItems: all.length, totalPages: Math.ceil(all.length / pageSize) };
        const found = { currentPage: page, pageSize, results, ...totals };
        return () => {
          if (isFirst) this.cached = found;
          answer(found, request);
        };
      },
      refuse: () => answer(refusal, request),
    };
    this.requests.push(entry);
    return () => {
      const place = this.requests.indexOf(entry);
      if (place < 0) return;
      this.requests.splice(place, 1);
      setTimeout(() => answer(failure(0, 'abort'), request));
    };
  }

  private delete(guids: readonly string[], done: (result: { success: boolean }) => void): void {
    this.requests.push({
      handle: () => {
        for (const message of this.messages) if (guids.includes(message.guid)) delete message.folder;
        return () => done({ success: true });
      },
      refuse: () => done({ success: false }),
    });
  }
}

function publishRemoved(guids: string[], folder: string): void {
  if (folder !== App.Globals.route?.folder) return;
  vent.pub('list:remove:items', guids);
  vent.pub('list:check:remove:items', guids);
}
