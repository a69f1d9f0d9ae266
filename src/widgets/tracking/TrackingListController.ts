/*
 * Draws a list of tracking wheels and keeps track of their exports. The items are either given or
 * made from counts before the base class receives them. An export click marks its item as busy and
 * redraws, and the item stays busy, ignoring further clicks, until its handler calls
 * onExportFinished.
 */
import { html, type TemplateResult } from 'lit-html';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import './TrackingListController.css';
import { type CountOptions, countItems } from './countItems';
import type { ExportMode, TrackingWheelItem } from './TrackingWheelItem';
import { trackingWheel } from './trackingWheel';

export interface TrackingListOptions extends PresenterOptions {
  /** Its content is replaced. */
  $el: HTMLElement;
  items: TrackingWheelItem[];
  /** Any list but a "compact" one, the default, fades in. */
  listClassName?: string;
  /** For items that have no size of their own. */
  circleSize?: number;
}

/** A row of tracking wheels or bars. Mounts itself on construction. */
export class TrackingListController extends Presenter<TrackingListOptions> {
  /**
   * Holds the item objects themselves, so an item replaced by an equal copy would no longer count
   * as busy.
   */
  private readonly exporting = new Set<TrackingWheelItem>();

  constructor(options: TrackingListOptions | (Omit<TrackingListOptions, 'items'> & CountOptions)) {
    // The presence of the key decides: options with `items` are used as they are, others go
    // through countItems.
    super(options.$el, 'items' in options ? options : { ...options, items: countItems(options) });
    this.mount();
  }

  protected template(): TemplateResult {
    const { items, listClassName = 'compact', circleSize = 40 } = this.options;
    const wheel = (item: TrackingWheelItem) =>
      trackingWheel(item, {
        circleSize,
        isExporting: this.exporting.has(item),
        onExport: (mode, element) => this.export(item, mode, element),
      });
    return html`
      <div class="TrackingListView wheels ${listClassName} ${listClassName === 'compact' ? '' : 'active'}">
        ${items.map(wheel)}
      </div>`;
  }

  private export(item: TrackingWheelItem, exportMode: ExportMode, wheel: HTMLElement): void {
    if (!item.onExportClicked || this.exporting.has(item)) return;
    // Marked before the handler runs. A handler that finishes at once would otherwise clear the
    // mark before it was set, and the item would stay busy.
    this.exporting.add(item);
    this.update();
    const onExportFinished = () => {
      this.exporting.delete(item);
      this.update();
    };
    item.onExportClicked({ attributes: item, exportMode, onExportFinished, wheel });
  }
}
