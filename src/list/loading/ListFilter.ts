import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import type { SearchFilter } from '#service/transport/search';
import type { ListOptions } from '../ListOptions';
import { folderFilter } from './folderFilter';

/** Maps each view of the accounting service to its row filter. */
const accountingViews: Record<string, string | false> = {
  [ModuleAction.QuickbooksCompletedESignature]: 'sign_complete',
  [ModuleAction.QuickbooksPendingESignature]: 'sign_required',
  [ModuleAction.QuickbooksUnreadMessage]: 'recipients_unread',
  [ModuleAction.QuickbooksMessage]: false,
  [ModuleAction.QuickbooksQuote]: false,
};

export const isAccountingView = (action: string | null | undefined): boolean => (action ?? '') in accountingViews;

/** A list's search filter, combined from its folder, the search keyword and any extra criteria. */
export class ListFilter {
  keyword = '';
  /** The row filter that the module applies to later pages. */
  rows: string | false = false;
  /** The search filter for the next request. */
  current: SearchFilter = {};
  private narrowed: SearchFilter = {};

  constructor(private readonly options: ListOptions) {
    vent.on('get:search:module:list:filter:type', (answer) => answer(this.current.types ?? false), this);
    vent.on('get:search:module:list:filter', (answer) => answer(this.current), this);
    this.readView();
    this.search('');
  }

  destroy(): void {
    vent.destroy(this);
  }

  /** Rebuilds `current` for the route's folder. */
  read(): void {
    this.current = {
      ...(this.options.supportFolderSelector && folderFilter(App.Globals.route ?? {})),
      ...this.narrowed,
      ...(this.keyword && { searchCriteria: this.keyword }),
      ...this.options.defaultFilter,
    };
  }

  /** Sets or clears the criteria for the accounting service's views, which span all folders. */
  readView(): void {
    const action = App.Globals.route?.action;
    this.narrowed = isAccountingView(action) ? { types: undefined, searchExtensionNameCriteria: 'quickbooks' } : {};
  }

  search(keyword: string): void {
    this.keyword = keyword;
    this.filterRows(accountingViews[App.Globals.route?.action ?? '']);
  }

  narrow(filter: SearchFilter): void {
    this.narrowed = { ...this.narrowed, types: undefined, ...filter };
  }

  /** Clears the keyword and the extra criteria. */
  clear(): void {
    this.keyword = '';
    this.narrowed = {};
  }

  filterRows(filter: string | false = false): void {
    this.rows = filter;
  }
}
