import { App } from '#app/App';
import '#app/Globals';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import type { SearchFilter } from '#service/transport/search';
import type { ListOptions } from '../ListOptions';
import { folderFilter } from './folderFilter';

/** The views of the accounting service, with the rows that each leaves out. */
const accountingViews: Record<string, string | false> = {
  [ModuleAction.QuickbooksCompletedESignature]: 'sign_complete',
  [ModuleAction.QuickbooksPendingESignature]: 'sign_required',
  [ModuleAction.QuickbooksUnreadMessage]: 'recipients_unread',
  [ModuleAction.QuickbooksMessage]: false,
  [ModuleAction.QuickbooksQuote]: false,
};

export const isAccountingView = (action: string | null | undefined): boolean => (action ?? '') in accountingViews;

/** What a list shows: its folder, and what was searched for. */
export class ListFilter {
  keyword = '';
  /** For the module, which leaves rows out of later pages. */
  rows: string | false = false;
  /** As the next request takes it. */
  current: SearchFilter = {};
  private narrowed: SearchFilter = {};

  constructor(private readonly options: ListOptions) {
    vent.on('set:search:item:filter', this.filterRows, this);
    vent.on('clean:search:item:filter', this.filterRows, this);
    vent.on('get:search:module:list:filter:type', (answer) => answer(this.current.types ?? false), this);
    vent.on('get:search:module:list:filter', (answer) => answer(this.current), this);
    this.readView();
    this.search('');
  }

  destroy(): void {
    vent.destroy(this);
  }

  /** Follows the route to its folder. */
  read(): void {
    this.current = {
      ...(this.options.supportFolderSelector && folderFilter(App.Globals.route ?? {})),
      ...this.narrowed,
      ...(this.keyword && { searchCriteria: this.keyword }),
      ...this.options.defaultFilter,
    };
  }

  /** Follows the route to a view of the accounting service, which shows items of all folders, or back. */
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

  /** Ends a search. */
  clear(): void {
    this.keyword = '';
    this.narrowed = {};
  }

  filterRows(filter: string | false = false): void {
    this.rows = filter;
  }
}
