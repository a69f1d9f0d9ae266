import type { AppEvents, EventName } from '#base/bus';
import type { ListRequestParams, SearchFilter } from '#service/transport/search';
import type { Presenter } from '#view/Presenter';
import type { ListPresenterOptions } from './ListPresenter';
import type { Comparator } from './rows/grouping';
import type { ListGroup, ListItem } from './rows/ListItem';

/** The operations that a list can show: "search:messages" is asked by "api:search:messages". */
export type ListCommand = {
  [E in EventName]: E extends `api:${infer C}` ? ([ListRequestParams] extends AppEvents[E] ? C : never) : never;
}[EventName];

/** The operations that delete the rows of a list. */
type DeleteCommand = {
  [E in EventName]: E extends `api:delete:${infer C}`
    ? [guids: string[], callback: (result?: object) => void] extends AppEvents[E]
      ? `delete:${C}`
      : never
    : never;
}[EventName];

/** What a list reads of a page; its module knows more of the rows. */
export interface ListPage {
  results?: Array<{ guid?: string; status?: string; attachments?: Array<{ guid: string }> }>;
  currentPage?: number;
  pageSize?: number;
  totalItems?: number;
  totalPages?: number;
  /** The page replaces whatever stands there: the offer to connect an account. */
  forceRefresh?: boolean;
  /** Paragraphs that say why there is nothing. */
  custom?: Array<{ text: string }>;
}

/** Tells whether items were moved, or copied. */
export type Moved = (isDone?: boolean, isCopy?: boolean) => void;

/** How a module declares its list. The presenter gets the same record, with whatever the module adds for it. */
export interface ListOptions extends ListPresenterOptions {
  cmd: ListCommand;
  /** Makes the rows of a page. The first page comes with the filter, later ones with the filter for rows. */
  refactorList?(page: ListPage, filter?: SearchFilter | string | false): ListItem[];

  /** The folders of the module filter the list. */
  supportFolderSelector?: boolean;
  /** Only the module's name stands above the list. */
  supportFolderIndicator?: boolean;
  /** Other operations for some of the filter's groups. */
  filterGroupCall?: Record<string, ListCommand>;
  /** Merged over every filter. */
  defaultFilter?: SearchFilter;

  /** Whether rows stand in groups at first; they do unless this is false. */
  shouldSupportGrouping?: boolean;
  /** Groups by the values of a field in place of dates. */
  groupByField?: string;
  /** The order of rows in such groups, newest first unless given, and of the groups of later pages. */
  comparator?: Comparator<ListItem>;
  groupComparator?: Comparator<ListGroup>;
  /** Folders of what is to come, soonest first. */
  supportOrderByAsc?: string[];

  /** The module is switched off for the user, who sees a few rows and what the module could do. */
  moduleDisabled?: boolean;
  supportPopupMenu?: boolean;
  supportCheckboxSelect?: boolean;
  /** Deletes the ticked rows, where they are no messages. */
  deleteCmd?: DeleteCommand;
  onMoveItems?(guids: string[], target: string | false, done: Moved): void;
  /** Milliseconds until moved rows leave the list; 1500 unless given. */
  moveDelay?: number;
  /** Whether a background refresh follows a move. */
  refreshesAfterMove?: boolean;

  /** More pages come by scrolling, unless this is false. */
  supportInfiniteScroll?: boolean;
  supportPullDown?: boolean;
  /** The list asks again by itself, every 60 minutes unless the timer says otherwise. */
  supportAutoRefreshPolling?: boolean;
  supportAutoRefreshPollingTimer?: number;
  /** The real-time channel tells of changes: while it works, the list asks only every 30 minutes. */
  supportRefreshByNotification?: boolean;
  /** A background refresh replaces the rows. */
  shouldNotAppend?: boolean;
  /** What the rows are for the real-time channel: "message", "attachment". */
  notificationTypeName?: string;
  /** Milliseconds between two first pages that nobody forces; 5000 unless given. */
  throttleTime?: number;
  /** Whether a request that took too long asks for the connection first; it does unless this is false. */
  checksConnection?: boolean;
  /** Called whenever the list turns out empty. */
  emptyReturnCall?(): void;
}

/** Draws the rows, in the element that it is given. */
export type ListPresenterClass<Options> = new (root: HTMLElement, options: Options) => Presenter;
