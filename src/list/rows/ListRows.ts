import { App } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import type { SearchFilter } from '#service/transport/search';
import type { ListOptions, ListPage } from '../ListOptions';
import { folderOf } from '../loading/folderFilter';
import type { SentRequest } from '../loading/PageRequests';
import { currentListActions } from './currentList';
import {
  dateComparator,
  groupByDate,
  groupByDateAsc,
  groupByField,
  mergeGroups,
  sortBy,
  trimListIfDisabled,
  ungrouped,
} from './grouping';
import { type ListGroup, type ListItem, rowKey } from './ListItem';
import type { RowRemoval } from './RowRemoval';

/** The request that a page answers. */
export type Sent = Pick<SentRequest, 'number' | 'sentAt'>;

/** Converts result pages to grouped rows and writes them to the store. */
export class ListRows {
  /** The module leaves out some results, so the rows cannot be compared with the service's total. */
  isFiltered = false;
  private isGrouped: boolean;

  constructor(
    private readonly options: ListOptions,
    private readonly removal: Pick<RowRemoval, 'without'>,
    private readonly ticked: { readonly list: string[] },
  ) {
    this.isGrouped = options.shouldSupportGrouping ?? true;
    vent.on('group:list:selected', this.onGroup, this);
    // group headings are localized
    vent.on('load:locale', this.regroup, this);
    vent.pub('list:supports:grouping', this.isGrouped);
  }

  destroy(): void {
    vent.destroy(this);
    currentListActions.resetList();
  }

  get isEmpty(): boolean {
    return store.getState().currentList.list.length === 0;
  }

  get count(): number {
    return store.getState().currentList.list.reduce((sum, { collection }) => sum + collection.length, 0);
  }

  clear(): void {
    this.isFiltered = false;
    currentListActions.setCurrentList([]);
  }

  /** Replaces all rows with this page. */
  replace(page: ListPage, sent: Sent, filter: SearchFilter): void {
    currentListActions.setCurrentList(this.group(this.read(page, sent, filter)), this.ticked.list);
  }

  /** Merges a refreshed first page into the current rows. */
  merge(page: ListPage, sent: Sent): void {
    const rows = this.read(page, sent);
    const groups = this.group(rows);
    if (this.options.moduleDisabled) {
      currentListActions.setCurrentList(groups, this.ticked.list);
      return;
    }
    currentListActions.removeListItem(this.findGone(page, rows).map(rowKey));
    const { list, hashMap } = store.getState().currentList;
    const places = groups.flatMap(({ collection }) => collection.map((row) => hashMap.get(rowKey(row)) ?? -1));
    if (places.every((place, index) => place > (places[index - 1] ?? -1))) currentListActions.updateCurrentList(groups);
    else {
      // keep the page's order, and put rows that are not on it last
      const order = new Map(rows.map((row, place) => [rowKey(row), place]));
      const placeOf = (row: ListItem) => order.get(rowKey(row)) ?? rows.length;
      const all = mergeGroups(list, groups).flatMap(({ collection }) => collection);
      currentListActions.setCurrentList(
        this.group(all.sort((one, other) => placeOf(one) - placeOf(other))),
        this.ticked.list,
      );
    }
  }

  /**
   * The shown rows that have left the folder: they would be on this first page, but are not. Unless it is the only page,
   * that is known only where the service sorts by date.
   */
  private findGone({ totalPages }: ListPage, rows: readonly ListItem[]): ListItem[] {
    const onPage = new Set(rows.map(rowKey));
    const others = this.shown.filter((row) => !onPage.has(rowKey(row)));
    if (totalPages === 1) return others;
    const sortKeys = rows.map((row) => Number(dateComparator(row)));
    const isNewestFirst = sortKeys.every((key, place) => key >= (sortKeys[place - 1] ?? key));
    const last = sortKeys.at(-1);
    return isNewestFirst && last !== undefined ? others.filter((row) => Number(dateComparator(row)) < last) : [];
  }

  append(page: ListPage, sent: Sent, filter: string | false): void {
    const rows = this.read(page, sent, filter);
    const keys = new Set(rows.map(rowKey));
    const { shown } = this;
    const earlier = shown.filter((row) => !keys.has(rowKey(row)));
    const { groupComparator } = this.options;
    if (earlier.length === shown.length) currentListActions.setAppendList(this.group(rows, groupComparator));
    // a row that was put back above its page
    else currentListActions.setCurrentList(this.group([...earlier, ...rows], groupComparator), this.ticked.list);
  }

  /** Shows removed rows again, in the order of their dates. */
  putBack(removed: readonly ListItem[]): void {
    const rows = sortBy([...this.shown, ...removed], dateComparator);
    currentListActions.setCurrentList(this.group(rows), this.ticked.list);
  }

  private read(page: ListPage, sent: Sent, ...filter: [] | [SearchFilter | string | false]): ListItem[] {
    const { refactorList, moduleDisabled } = this.options;
    const rows = refactorList ? refactorList(page, ...filter) : (page.results as ListItem[]);
    this.isFiltered ||= rows.length < (page.results?.length ?? 0);
    // the service may have read the page before a row was updated
    const { currentList } = store.getState();
    const newest = this.removal
      .without(rows, sent.number)
      .map((row) => currentList.findChanged(rowKey(row), sent.sentAt) ?? row);
    return [...trimListIfDisabled(newest, moduleDisabled)];
  }

  private group(rows: ListItem[], groupComparator?: ListOptions['groupComparator']): ListGroup[] {
    const { groupByField: field, comparator = dateComparator, supportOrderByAsc } = this.options;
    if (!this.isGrouped) return ungrouped(rows);
    if (field) return groupByField(rows, field as keyof ListItem, comparator, groupComparator);
    return supportOrderByAsc?.includes(folderOf(App.Globals.route ?? {})) ? groupByDateAsc(rows) : groupByDate(rows);
  }

  private onGroup(isGrouped: boolean): void {
    // the switch concerns date groups only
    if (this.options.groupByField || (isGrouped && this.isGrouped)) return;
    this.isGrouped = isGrouped;
    this.regroup();
  }

  /** Sorts all rows into their groups again. */
  regroup(): void {
    currentListActions.setCurrentList(this.group(this.shown), this.ticked.list);
  }

  private get shown(): ListItem[] {
    return store.getState().currentList.list.flatMap(({ collection }) => collection);
  }
}
