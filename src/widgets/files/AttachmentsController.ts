import { type AttachmentsListOptions, AttachmentsListPresenter } from './AttachmentsListPresenter';

export interface AttachmentsControllerOptions extends AttachmentsListOptions {
  /** The element in which the list is shown. */
  $el: HTMLElement;
}

/** The handle by which a screen holds one list of attachment tiles. The list is mounted on construction. */
export class AttachmentsController {
  readonly attachmentsListPresenter: AttachmentsListPresenter;

  constructor({ $el, noLimit = false, ...options }: AttachmentsControllerOptions) {
    this.attachmentsListPresenter = new AttachmentsListPresenter($el, { ...options, noLimit });
  }

  destroy(): void {
    this.attachmentsListPresenter.destroy();
  }
}
