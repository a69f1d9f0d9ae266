import type { TemplateResult } from 'lit-html';
import { Presenter, type PresenterOptions } from '#view/Presenter';

interface PanelOptions extends PresenterOptions {
  draw(): TemplateResult;
}

/** Fills a column whose screen failed to load, or in which no item is open. Mounts on construction. */
export class NoticePanel extends Presenter<PanelOptions> {
  constructor(root: HTMLElement, draw: () => TemplateResult) {
    super(root, { draw });
    this.mount();
  }

  protected template() {
    return this.options.draw();
  }
}
