import { vent } from '#base/bus';
import type { ItemOptions, ItemScreen } from '#view/modules';
import { FileViewHelpers } from '#widgets/file-view/FileViewHelpers';

/** An open secure file: its preview, or a download panel, beside its tracking sheet. */
export class FileViewController implements ItemScreen {
  private readonly view: FileViewHelpers;

  constructor(root: HTMLElement, options: ItemOptions) {
    this.view = new FileViewHelpers(root, { ...options, kind: 'file', onSuccess: () => this.view.fireViewEvent() });
    vent.on('refresh:module:view:item', this.onRefreshItem, this);
    this.view.initView();
  }

  destroy(done?: () => void): void {
    vent.destroy(this);
    this.view.destroy(done);
  }

  private onRefreshItem(): void {
    if (this.view.attachmentInfo) this.view.fireViewEvent({ signed: false, esign: false });
    else document.body.classList.remove('preview-attachment');
  }
}
