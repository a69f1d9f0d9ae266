import { App } from '#app/App';
import '#app/Globals';
import { Service } from '#app/portal/Service';
import { ModuleNames, type RouteOptions, type RouteRecord } from '#app/routing/route';
import { type AppEvents, type EventName, vent } from '#base/bus';
import { getToday } from '#base/dates/dateSteps';
import { StringUtils } from '#base/StringUtils';
import type { Args } from '#base/Vent';
import { type Answer, failure, type ResponseStatus } from '#service/transport/answer';
import type { ListRequestParams } from '#service/transport/search';
import { onRefusal } from '#view/onRefusal';
import type { ListCommand, ListOptions, ListPage } from './ListOptions';
import { AutoRefresh } from './loading/AutoRefresh';
import { isAccountingView, ListFilter } from './loading/ListFilter';
import { type Asked, type Echo, PageRequests } from './loading/PageRequests';
import { Paging } from './loading/Paging';
import { RequestThrottle } from './loading/RequestThrottle';
import { currentListActions } from './rows/currentList';
import { ListRows } from './rows/ListRows';
import { RowRemoval } from './rows/RowRemoval';
import { TickedRows } from './selection/TickedRows';

/** What the list column shows, one in place of the other. */
export type Panel = 'loading' | 'rows' | 'empty' | 'failed';

/** The list column, as far as a list decides on it. */
export interface ListScreen {
  /** An empty list says what was searched for, or what its page brings. */
  show(panel: Panel, empty?: { searchFilter?: string; custom?: ListPage['custom'] }): void;
  /** Stands at the end of the rows while the next page is under way. */
  showNextPage(isLoading: boolean): void;
  /** A first page has come, or will not. */
  onLoaded(): void;
}

interface Load {
  /** Behind the rows on screen, which stay. */
  isSoft?: boolean;
  /** At once, and past every stored answer. */
  isForced?: boolean;
  /** The rows on screen do not belong to what is asked for. */
  isOther?: boolean;
}

/** The lists whose first page is stored for the next start. */
const storedLists: readonly ListCommand[] = ['search:messages', 'search:attachments', 'search:esignatures'];
const folderChange = 'folder-selector-search';

const today = () => getToday(new Date()).getTime();

/** For events whose names are made from an operation's. */
const publish = (name: string, ...args: unknown[]) =>
  vent.pub(name as EventName, ...(args as Args<AppEvents, EventName>));

/**
 * The list of a module, from its first request to its end. It asks for pages, knows which answers are its own, and
 * decides what they do to the rows.
 */
export class ModuleList {
  private readonly requests = new PageRequests();
  private readonly pace: RequestThrottle;
  private readonly filter: ListFilter;
  private readonly ticked: TickedRows;
  private readonly removal: RowRemoval;
  private readonly rows: ListRows;
  private readonly autoRefresh: AutoRefresh;
  private paging = new Paging();
  private panel: Panel = 'loading';
  /** The next first page takes the place of all that is on screen. */
  private isAnew = true;
  private source = '';
  /** A list that the user has left may be there for a moment longer. */
  private readonly module = App.Globals.route?.module;
  /** The day by which the rows are grouped. */
  private day = today();
  private retry: ReturnType<typeof setTimeout> | undefined;
  private isOver = false;

  constructor(
    private readonly options: ListOptions,
    private readonly screen: ListScreen,
  ) {
    this.pace = new RequestThrottle((isForced) => this.askFirstPage(isForced), options.throttleTime ?? 5000);
    this.filter = new ListFilter(options);
    this.ticked = new TickedRows(options);
    this.removal = new RowRemoval(options, this.ticked, this);
    this.rows = new ListRows(options, this.removal, this.ticked);
    this.autoRefresh = new AutoRefresh(options);
    this.subscribe();
    this.load('initial-list', { isOther: true });
    const isSwitchedOff = App.Globals.route?.module === ModuleNames.Campaigns;
    if (isSwitchedOff && !App.portalPermissionsManager.isCampaignEnabled) this.answerWithNothing();
  }

  destroy(): void {
    this.isOver = true;
    vent.destroy(this);
    this.pace.stop();
    clearTimeout(this.retry);
    for (const part of [this.autoRefresh, this.filter, this.removal, this.ticked, this.rows]) part.destroy();
  }

  private subscribe(): void {
    const { cmd, filterGroupCall = {}, className = false } = this.options;
    for (const command of [cmd, ...Object.values(filterGroupCall)]) {
      const onAnswer = (answer: Answer<ListPage> | undefined, echo?: Echo) => this.onAnswer(command, answer, echo);
      vent.on(`api:${command}:complete` as EventName, onAnswer as () => void, this);
    }
    vent.on('refresh:module:list', this.onRefresh, this);
    vent.on('sign:attachment', this.onRefresh, this);
    vent.on('refresh:module:list:event', this.onRefreshByEvent, this);
    vent.on('force:refresh:module:list', this.onForceRefresh, this);
    vent.on('cache:refresh:module:list', this.onCacheRefresh, this);
    vent.on('search:module:list', this.onSearch, this);
    vent.on('filter:search:module:list', this.onFilterSearch, this);
    vent.on('list:get:next:page', this.onNextPage, this);
    vent.on('app:on:route', this.onRoute, this);
    vent.on('view:glowhall:action', () => currentListActions.unselectTile(), this);
    vent.on('get:module:list:class', (answer) => answer(className), this);
  }

  // --- What is asked for ---

  private onRefresh(isSoft = false, source = 'false', isForced = false): void {
    const isOther = !isSoft && this.filter.keyword !== '';
    if (isOther) this.filter.clear();
    this.filter.filterRows();
    // whoever ends a search has nothing on screen until the answer comes
    this.load(source, { isSoft, isForced: isForced || isOther, isOther });
  }

  private onRefreshByEvent(): void {
    vent.pub('refresh:module:list', true, 'event');
    vent.pub('folder:selector:get:counts');
  }

  /** A first page under way will do, unless it takes too long. */
  private onForceRefresh(isSoft = false, source = 'false'): void {
    vent.pub('list:checked:refresh');
    if (!this.requests.isFirstUnderWay) this.onRefresh(isSoft, source, true);
    else
      this.retry ??= setTimeout(() => {
        this.retry = undefined;
        if (this.requests.isFirstUnderWay) this.onRefresh(isSoft, source, true);
      }, 5000);
  }

  private onCacheRefresh(done?: () => void): void {
    if (storedLists.includes(this.options.cmd)) publish(`api:${this.options.cmd}:refresh`, undefined, done);
    else done?.();
  }

  private onSearch({ keyword = '', source = 'search' }: { keyword?: string; source?: string }): void {
    const isHidden = Service.getData('settings', 'hideEmail')?.enabled && StringUtils.isEmail(keyword);
    if (source === folderChange) this.filter.readView();
    this.filter.search(isHidden ? this.filter.keyword : keyword);
    this.load(source, { isForced: true, isOther: true });
    // nobody may find out whose address it is
    if (isHidden) this.answerWithNothing();
  }

  private onFilterSearch(filter: Parameters<ListFilter['narrow']>[0]): void {
    this.filter.narrow(filter);
    this.load('filter-search', { isOther: true });
  }

  private onRoute(route: RouteRecord, changes: RouteOptions): void {
    const isOtherView = isAccountingView(route.action) && route.action !== App.Globals.lastRoute?.action;
    if (changes.hasModuleChanged) {
      // another list takes over
      this.pace.stop();
      vent.pub('notification:unsubscribe', [], () => vent.pub('notification:subscribe:message:cache'));
    } else if (this.options.supportFolderSelector && (changes.hasFolderChanged || isOtherView))
      vent.pub('search:module:list', { source: folderChange, reset: true });
    else if (route.guid) currentListActions.selectTile(route.guid);
  }

  /** The folder goes by another name or filter now. */
  readFolder(): void {
    this.filter.read();
  }

  private load(source: string, { isSoft, isForced, isOther }: Load): void {
    if (App.Globals.route?.module !== this.module) return;
    this.source = source;
    this.filter.read();
    // past midnight all rows belong under other headings
    const isOutdated = this.day !== today() && this.ticked.count === 0;
    if (!isSoft || isOutdated) this.startAnew(isOther);
    this.pace.ask(isForced);
  }

  private startAnew(isOther = false): void {
    this.isAnew = true;
    this.day = today();
    this.requests.forget();
    clearTimeout(this.retry);
    this.retry = undefined;
    this.ticked.reset();
    this.screen.showNextPage(false);
    if (isOther) {
      this.removal.forget();
      this.rows.clear();
    }
    // the phone app leaves the rows until others come
    if (isOther || this.panel !== 'rows' || !App.platformInfo.isMobileApp) this.show('loading');
  }

  private askFirstPage(isForced: boolean): void {
    const isSoft = !this.isAnew;
    this.isAnew = false;
    this.send({ page: 1, pageSize: 25, ...(isForced && { forceRefresh: true }), softRefresh: isSoft });
  }

  private onNextPage(): void {
    const { moduleDisabled, supportInfiniteScroll = true } = this.options;
    const { next, pageSize } = this.paging;
    const isReady = this.panel === 'rows' && !this.requests.isNextUnderWay;
    if (!next || !isReady || moduleDisabled || !supportInfiniteScroll) return;
    this.screen.showNextPage(true);
    vent.pub('module:list:extend:auto:refresh');
    vent.pub('extend:api:refresh');
    this.send({ page: next, pageSize, softRefresh: false }, true);
  }

  private send(params: ListRequestParams, isNext = false): void {
    const extra = {
      soft: `${params.softRefresh === true}`,
      force: `${params.forceRefresh === true}`,
      source: this.source || 'false',
    } as const;
    const request = { ...params, filter: { ...this.filter.current }, extra };
    this.source = '';
    this.requests.add(request, isNext);
    publish(`api:${this.command}`, request);
  }

  private get command(): ListCommand {
    return this.options.filterGroupCall?.[this.filter.current.group ?? ''] ?? this.options.cmd;
  }

  private answerWithNothing(): void {
    this.pace.stop();
    publish(`api:${this.command}:complete`, { results: [], currentPage: 1 });
  }

  // --- What comes back ---

  private onAnswer(command: ListCommand, answered: Answer<ListPage> | undefined, echo?: Echo): void {
    if (command !== this.command) return;
    const answer = answered ?? failure('null', `<<${this.options.className}>> response is null`);
    const asked = this.requests.take(echo ?? ('currentPage' in answer ? { page: answer.currentPage } : {}));
    // connected accounts bring pages that nobody asked for, without a request
    if (!asked && echo) return;
    if (asked?.isNext) this.screen.showNextPage(false);
    if (answer.responseStatus) this.onFailure(answer.responseStatus, asked);
    else if (asked?.isNext) this.takeNextPage(answer, asked);
    else this.takeFirstPage(answer, asked, echo?.isCached === true);
    if (!asked?.isNext && !echo?.isCached) this.screen.onLoaded();
  }

  private onFailure(status: ResponseStatus, asked?: Asked): void {
    const isWaiting = this.panel === 'loading' && !asked?.isNext;
    const isUnanswered = Number(status.errorCode) === 0;
    if (isUnanswered && status.message === 'abort') {
      // another search ended this one, whose rows are still wanted
      const isWanted = asked && !asked.isNext && !asked.request.softRefresh;
      if (isWanted && !this.requests.isFirstUnderWay) this.repeat(asked);
      return;
    }
    if (isUnanswered && status.message === 'timeout') {
      if (isWaiting || !asked?.request.softRefresh) this.tellTimeout();
    } else if (!onRefusal({ responseStatus: status }, () => this.repeat(asked, true))) return;
    if (isWaiting) this.show(isUnanswered && !this.rows.isEmpty ? 'rows' : 'failed');
  }

  private repeat(asked?: Asked, isForced = false): void {
    if (this.isOver) return;
    if (asked?.isNext) this.onNextPage();
    else {
      this.isAnew ||= !asked?.request.softRefresh;
      this.pace.ask(isForced);
    }
  }

  private tellTimeout(): void {
    const tell = (isOnline: boolean) => vent.pub(isOnline ? 'show:timeout:alert' : 'show:offline:alert');
    if (this.options.checksConnection === false) tell(true);
    else vent.pub('check:online:status', tell);
  }

  private takeFirstPage(page: ListPage, asked: Asked | undefined, isCached: boolean): void {
    const isBehind = asked?.request.softRefresh && this.panel === 'rows' && !page.forceRefresh;
    // a stored page is older than what is on screen, and a selection stays as it is
    if (isBehind && (isCached || this.ticked.count > 0)) return;
    // a search among files closes the one that is open
    if (!isBehind && this.filter.keyword && this.filter.current.associations) vent.pub('clear:content:region');
    if (!page.results?.length) return void this.showNothing(page);
    this.followChanges(page);
    const number = asked?.number ?? this.asked;
    if (isBehind && !this.isToRebuild(page)) this.mergeRows(page, number);
    else this.replaceRows(page, number);
    vent.pub('get:list:complete', isCached);
  }

  /** New rows push others to the next page. The rows to which the user has scrolled stay, though. */
  private isToRebuild({ totalItems = 0 }: ListPage): boolean {
    const { totalItems: known, hasLaterPages } = this.paging;
    return totalItems > known && !hasLaterPages && !this.requests.isNextUnderWay;
  }

  private replaceRows(page: ListPage, number: number): void {
    this.paging = new Paging();
    this.paging.take(page, 1);
    this.rows.replace(page, number, this.filter.current);
    if (this.rows.isEmpty) return void this.showNothing();
    this.show('rows');
    if (this.ticked.count === 0) vent.pub('recheck:all:selected');
  }

  private mergeRows(page: ListPage, number: number): void {
    const isGrown = Number(page.totalItems) > this.paging.totalItems;
    if (!isGrown && !this.options.supportAutoRefreshPolling) return;
    this.paging.renew();
    this.rows.merge(page, number);
  }

  private takeNextPage(page: ListPage, { number, request }: Asked): void {
    this.followChanges(page);
    this.paging.take(page, request.page);
    this.rows.append(page, number, this.filter.rows);
    vent.pub('list:get:next:page:complete');
    vent.pub('get:list:complete', false);
  }

  /** Has the real-time channel tell what happens to the rows and their attachments. */
  private followChanges({ results = [] }: ListPage): void {
    const { notificationTypeName } = this.options;
    if (!notificationTypeName) return;
    const living = results.filter(({ status }) => status !== 'Deleted' && status !== 'Recalled');
    const guids = living.flatMap(({ guid }) => guid ?? []);
    const attachments = living.flatMap((row) => row.attachments ?? []).map(({ guid }) => guid);
    vent.pub('notification:subscribe', guids, notificationTypeName);
    if (attachments.length > 0) vent.pub('notification:subscribe', attachments, 'attachment');
  }

  private show(panel: Panel, { custom }: ListPage = {}): void {
    this.panel = panel;
    this.screen.show(panel, { searchFilter: this.filter.keyword, custom });
  }

  private showNothing(page?: ListPage): void {
    this.options.emptyReturnCall?.();
    this.paging = new Paging();
    this.rows.clear();
    this.show('empty', page);
  }

  // --- What the removal of rows needs ---

  get asked(): number {
    return this.requests.count;
  }

  countDown(count: number, source: string): void {
    this.paging.remove(count);
    if (!this.rows.isEmpty || this.panel !== 'rows') return;
    if (this.paging.totalItems > 0) return void vent.pub('refresh:module:list', false, source);
    this.showNothing();
    vent.pub('folder:selector:counts:updated', { message: 0 });
  }
}
