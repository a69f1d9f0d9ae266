import { vent } from '#base/bus';
import { LabelListPresenter } from './LabelListPresenter';

/** Shows and hides the label list, which replaces the message list. */
export class LabelListController {
  private page: LabelListPresenter | undefined;

  constructor(private readonly region: HTMLElement) {
    vent.on('toggle:label:list', (isShown) => (isShown ? this.showLabelList() : this.hideLabelList()), this);
    vent.on('app:on:route', this.hideLabelList, this);
    // the toggle event may have fired before this module was loaded
    if (!region.classList.contains('hide')) this.showLabelList();
  }

  destroy(): void {
    this.hideLabelList();
    vent.destroy(this);
  }

  private showLabelList(): void {
    this.page ??= new LabelListPresenter(this.region);
  }

  private hideLabelList(): void {
    this.page?.destroy();
    this.page = undefined;
  }
}
