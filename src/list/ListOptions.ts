import type { AppEvents, EventName } from '#base/bus';
import type { Removal } from '#service/messages/requestRemoval';
import type { ListRequestParams, SearchFilter } from '#service/transport/search';
import type { Presenter } from '#view/Presenter';
import type { ListPresenterOptions } from './ListPresenter';
import type { Comparator } from './rows/grouping';
import type { ListGroup, ListItem } from './rows/ListItem';

/** Operations that can back a list: "search:messages" is requested by publishing "api:search:messages". */
export type ListCommand = {
  [E in EventName]: E extends `api:${infer C}` ? ([ListRequestParams] extends AppEvents[E] ? C : never) : never;
}[EventName];

/** The fields of a result page that the generic list reads. Modules use richer row types. */
export interface ListPage {
  results?: Array<{ guid?: string; status?: string; attachments?: Array<{ guid: string }> }>;
  currentPage?: number;
  pageSize?: number;
  totalItems?: number;
  totalPages?: number;
  /** The totals only tell whether there is a next page. */
  isEstimate?: boolean;
  /** Replaces the current rows even in a background refresh. Used for the prompt to connect an account. */
  forceRefresh?: boolean;
  /** Paragraphs for the empty state. */
  custom?: Array<{ text: string }>;
}

/** Completion callback of a move. `isCopy` means that the items were copied instead. */
export type Moved = (isDone?: boolean, isCopy?: boolean) => void;

/** A module's list configuration. The presenter receives the same object, including module-specific fields. */
export interface ListOptions extends ListPresenterOptions {
  cmd: ListCommand;
  /** Maps a result page to rows. Receives the search filter for the first page, and the row filter for later pages. */
  refactorList?(page: ListPage, filter?: SearchFilter | string | false): ListItem[];

  /** Shows the folder selector and filters the list by the selected folder. */
  supportFolderSelector?: boolean;
  /** Shows only the module's name above the list. */
  supportFolderIndicator?: boolean;
  /** Operations to use instead of `cmd`, keyed by the search filter's `group`. */
  filterGroupCall?: Record<string, ListCommand>;
  /** Overrides these fields in every search filter. */
  defaultFilter?: SearchFilter;

  /** Whether rows are grouped initially. Defaults to true. */
  shouldSupportGrouping?: boolean;
  /** Groups rows by this field instead of by date. */
  groupByField?: string;
  /** With `groupByField`: the row order (default: newest first), and the group order on later pages. */
  comparator?: Comparator<ListItem>;
  groupComparator?: Comparator<ListGroup>;
  /** Folders that list future items, sorted soonest first. */
  supportOrderByAsc?: string[];

  /** The module is disabled for this user, who sees a few sample rows and promotional text. */
  moduleDisabled?: boolean;
  supportPopupMenu?: boolean;
  supportCheckboxSelect?: boolean;
  /** Deletes items, and resolves with whether it has. Without it, they are deleted as messages. */
  onDeleteItems?(guids: string[], removal: Removal): Promise<boolean>;
  onMoveItems?(guids: string[], target: string | false, done: Moved): void;

  /** Defaults to true. */
  supportInfiniteScroll?: boolean;
  supportPullDown?: boolean;
  /** Polls for changes every `supportAutoRefreshPollingTimer` minutes (default: 60). */
  supportAutoRefreshPolling?: boolean;
  supportAutoRefreshPollingTimer?: number;
  /** Reduces polling to every 30 minutes while the real-time channel works. */
  supportRefreshByNotification?: boolean;
  /** A background refresh replaces the rows instead of merging into them. */
  shouldNotAppend?: boolean;
  /** The item type for real-time subscriptions, such as "message" or "attachment". */
  notificationTypeName?: string;
  /** Minimum milliseconds between unforced requests for the first page. Defaults to 5000. */
  throttleTime?: number;
  /** Whether a timeout triggers a connectivity check before the alert. Defaults to true. */
  checksConnection?: boolean;
  /** Called whenever the empty state is shown. */
  emptyReturnCall?(): void;
}

/** A presenter class that renders the rows into `root`. */
export type ListPresenterClass<Options> = new (root: HTMLElement, options: Options) => Presenter;
