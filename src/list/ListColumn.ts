import type { Presenter } from '#view/Presenter';
import type { ListOptions } from './ListOptions';
import { InfiniteScroll } from './loading/InfiniteScroll';
import { PullDown } from './loading/PullDown';
import type { ListScreen, Panel } from './ModuleList';
import { FakeListView } from './states/FakeListView';
import { ListError } from './states/ListError';
import { ListViewPlaceholder } from './states/ListViewPlaceholder';

/** An element of the main page. */
const region = (id: string) => document.getElementById(id)!;

/** Draws what a list decides into the list column of the main page. */
export class ListColumn implements ListScreen {
  private readonly container = region('moduleListRegion').parentElement!;
  private readonly scroll: InfiniteScroll | undefined;
  private readonly pullDown: PullDown | undefined;
  private rows: Presenter | undefined;
  /** What stands in place of the rows, and what stands below them. */
  private standIn: Presenter | undefined;
  private footer: Presenter | undefined;

  constructor(
    private readonly options: ListOptions,
    /** Called once there are rows to draw. */
    private readonly makePresenter: (root: HTMLElement) => Presenter,
  ) {
    const { supportInfiniteScroll = true, moduleDisabled, supportPullDown } = options;
    if (supportInfiniteScroll && !moduleDisabled) this.scroll = new InfiniteScroll(this.container);
    if (supportPullDown) this.pullDown = new PullDown(this.container);
  }

  destroy(): void {
    for (const part of [this.scroll, this.pullDown, this.rows, this.standIn, this.footer]) part?.destroy();
  }

  show(panel: Panel, empty: Parameters<ListScreen['show']>[1] = {}): void {
    this.standIn?.destroy();
    this.standIn = undefined;
    if (panel === 'rows') this.showRows();
    else {
      this.rows?.hide();
      this.showNextPage(false);
      this.container.scrollTop = 0;
      if (panel === 'loading') this.standIn = new FakeListView(region('moduleListHeader'));
      else if (panel === 'failed') this.standIn = new ListError(region('moduleListEmptyListContainer'));
      else this.standIn = this.placeholder('moduleListEmptyListContainer', { noRecordsFound: true, ...empty });
    }
  }

  showNextPage(isLoading: boolean): void {
    this.footer?.destroy();
    this.footer = isLoading ? new FakeListView(region('moduleListFooter'), { length: 2 }) : undefined;
  }

  onLoaded(): void {
    this.pullDown?.enable();
  }

  private showRows(): void {
    this.rows ??= this.makePresenter(region('moduleListRegion'));
    if (!this.rows.isMounted) this.rows.mount();
    this.rows.show();
    // below the few rows of a module that is switched off stands what it could do
    if (this.options.moduleDisabled) this.footer ??= this.placeholder('moduleListFooter', {});
  }

  private placeholder(id: string, options: ListViewPlaceholder['options']): ListViewPlaceholder {
    const { moduleDisabled = false } = this.options;
    return new ListViewPlaceholder(region(id), { ...options, moduleDisabled });
  }
}
