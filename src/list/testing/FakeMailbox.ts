import { vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { K7Mailbox } from '#service/k7/K7Mailbox';
import { messageSearch } from '#service/messages/messageSearch';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { codeOf, DELETED, type Failure, failure } from '#service/transport/answer';
import type { Callback } from '#service/transport/operation';
import type { ListRequestParams, SearchFilter } from '#service/transport/search';
import type { ListPage, Moved } from '../ListOptions';
import { answer } from './fakeList';

/** The last is the trash. */
export const folders = ['am', 's', 't'] as const;
const trash = folders[2];

interface Request {
  /** Applies the request, and returns a function that delivers its response. */
  handle(): () => void;
  refuse(failure: Failure): void;
  respond?: () => void;
}

const refusal = failure('500', 'No');

/** A message service whose requests a test handles, answers and fails one by one, in any order. */
export class FakeMailbox {
  /** Newest first. A message that was deleted permanently has no folder. `home` is where it was before the trash. */
  private readonly messages: Array<{ guid: string; date: number; isRead?: boolean; folder?: string; home?: string }> =
    [];
  private readonly requests: Request[] = [];
  private cached: ListPage | undefined;
  private running: { abort(): void } | undefined;
  /** While false, requests and responses are lost. */
  isConnected = true;

  /** `onChange` is called when messages have entered or left a folder without the list's doing. */
  constructor(private readonly onChange: () => void) {
    vent.on('api:search:messages', this.search, this);
    vent.on('api:search:messages:refresh', (_extra, done) => done?.({} as never, {}), this);
    vi.spyOn(messageSearch, 'searchMessagesSingle').mockImplementation(({ filter }, done) =>
      this.lookUp(filter!, done!),
    );
    vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(({ messageGuid }, done) =>
      this.open(messageGuid, done as never),
    );
    vi.spyOn(K7Mailbox, 'deleteMessage').mockImplementation((guids, isForever, done) =>
      this.delete(guids!, isForever!, done as never),
    );
  }

  destroy(): void {
    vent.destroy(this);
    vi.restoreAllMocks();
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
    this.onChange();
  }

  /** Another client deletes, restores or moves a message. */
  changeElsewhere(n: number): void {
    const message = this.messages[n % this.messages.length];
    if (!message?.folder) return;
    if (n % 3 > 0 || message.folder === trash) this.switch([message.guid], n % 5 === 0);
    else message.folder = folders.find((folder) => folder !== message.folder)!;
    this.onChange();
  }

  move(from: string, guids: string[], target: string | false, done: Moved): void {
    const apply = (moved: string[]) => {
      for (const message of this.find(from)) if (moved.includes(message.guid)) message.folder = target || from;
      if (target === App.Globals.route?.folder) this.onChange();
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

  handle(index: number): void {
    const request = this.requests[index % this.requests.length];
    if (request && this.isConnected) request.respond ??= request.handle();
  }

  respond(index: number): void {
    if (!this.isConnected) return void this.lose(index);
    this.handle(index);
    this.takeRequest(index)?.respond?.();
  }

  /** A request that was already handled succeeds. */
  fail(index: number): void {
    if (!this.isConnected) return void this.lose(index);
    const request = this.takeRequest(index);
    if (request?.respond) request.respond();
    else request?.refuse(refusal);
  }

  /** The connection is lost: before the request has arrived, or before its response has. */
  lose(index: number): void {
    if (index % 2) this.handle(index);
    this.takeRequest(index)?.refuse(failure(0, 'error'));
    this.onChange();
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
      refuse: (failed) => answer(failed, request),
    };
    this.requests.push(entry);
    return () => {
      const place = this.requests.indexOf(entry);
      if (place < 0) return;
      this.requests.splice(place, 1);
      setTimeout(() => answer(failure(0, 'abort'), request));
    };
  }

  private lookUp({ types, messageGuids = [] }: SearchFilter, done: Callback<never>): undefined {
    const respond = (answer: object) => done(answer as never, {});
    this.requests.push({
      handle: () => {
        const isWanted = ({ guid, folder }: { guid: string; folder?: string }) =>
          messageGuids.includes(guid) && folder && (folder === trash) === (types === 'Trash');
        const results = this.messages.filter(isWanted).map(({ guid }) => ({ guid }));
        return () => respond({ results });
      },
      refuse: respond,
    });
  }

  private open(guid: string, done: Callback<never>): undefined {
    const respond = (answer: object) => done(answer as never, {});
    this.requests.push({
      handle: () => {
        const isDeleted = !this.messages.some((one) => one.guid === guid && one.folder);
        return () => respond(isDeleted ? failure(String(DELETED), 'Gone') : { status: 'Active' });
      },
      refuse: respond,
    });
  }

  private delete(guids: string[], isForever: boolean, done: (result: object) => void): void {
    this.requests.push({
      handle: () => {
        this.switch(guids, isForever);
        return () => done({ success: true });
      },
      refuse: (failed) => done({ success: false, errCode: codeOf(failed) || -500, errDesc: 'No' }),
    });
  }

  /** Moves messages into the trash, or those that are there back. */
  private switch(guids: string[], isForever = false): void {
    for (const message of this.messages.filter(({ guid }) => guids.includes(guid))) {
      const { folder, home } = message;
      if (isForever) delete message.folder;
      else if (folder === trash) message.folder = home ?? folders[0];
      else if (folder) Object.assign(message, { folder: trash, home: folder });
      if (message.folder === App.Globals.route?.folder) this.onChange();
    }
  }
}

function publishRemoved(guids: string[], folder: string): void {
  if (folder !== App.Globals.route?.folder) return;
  vent.pub('list:remove:items', guids);
  vent.pub('list:check:remove:items', guids);
}
