import { render } from 'lit-html';
import { vent } from '#base/bus';
import { Latest } from '#base/Latest';
import { failedPanel } from '#view/failedPanel';
import type { LabelListPresenter } from './LabelListPresenter';

/** Shows and hides the label list, which replaces the message list. Its code loads when it is first shown. */
export class LabelListController {
  private page: LabelListPresenter | undefined;
  private readonly loading = new Latest();

  constructor(private readonly region: HTMLElement) {
    vent.on('toggle:label:list', (isShown) => (isShown ? this.showLabelList() : this.hideLabelList()), this);
    vent.on('app:on:route', this.hideLabelList, this);
    // the toggle event may have fired before this module was loaded
    if (!region.classList.contains('hide')) void this.showLabelList();
  }

  destroy(): void {
    this.hideLabelList();
    vent.destroy(this);
  }

  private async showLabelList(): Promise<void> {
    const signal = this.loading.begin();
    const code = await import('./LabelListPresenter').catch(console.warn);
    if (signal.aborted) return;
    if (code) this.page ??= new code.LabelListPresenter(this.region);
    else
      render(
        failedPanel(() => this.showLabelList(), { isWide: false }),
        this.region,
      );
  }

  private hideLabelList(): void {
    this.loading.stop();
    this.page?.destroy();
    this.page = undefined;
  }
}
