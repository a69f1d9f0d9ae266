import { html } from 'lit-html';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';
import type { PopupModuleRequest } from '../events';
import { ModuleItemController } from '../routing/ModuleItemController';
import './PopupModulePresenter.css';

/** Shows an item in a dialog over the main page, without changing the route. Subscribes on construction. */
export class PopupModulePresenter extends Presenter {
  private request: PopupModuleRequest | undefined;
  private items: ModuleItemController;

  constructor(root: HTMLElement) {
    super(root);
    // subscribe before the item controller does, so that the dialog is open when the item renders
    vent.on('open:popup:module', this.open, this);
    vent.on('close:popup:module', this.close, this);
    vent.on('app:on:route', this.onRoute, this);
    this.mount();
    this.items = this.createItems();
  }

  protected override onDestroy(): void {
    this.items.destroy();
  }

  private createItems(): ModuleItemController {
    return new ModuleItemController(this.root.querySelector('.panel-body')!, { isPopUpMode: true });
  }

  private get window(): HTMLDialogElement {
    return this.root.querySelector('dialog')!;
  }

  private open(request: PopupModuleRequest): void {
    this.request = request;
    this.update();
    if (!request.title) return;
    this.root.classList.remove('hide');
    if (!this.window.open) this.window.showModal();
  }

  /** Another item replaces the screen that opened the dialog. The router has already asked about unsaved changes. */
  private onRoute(_route: RouteRecord, { hasModuleChanged, hasActionChanged, hasGuidChanged }: RouteOptions): void {
    if (!hasModuleChanged && !hasActionChanged && !hasGuidChanged) return;
    // that screen must be destroyed before `onClose` calls it
    queueMicrotask(() => this.isMounted && this.window.open && this.close());
  }

  private close(): void {
    this.items.destroy();
    this.items = this.createItems();
    this.window.close();
    this.root.classList.add('hide');
    const { request } = this;
    this.request = undefined;
    request?.onClose?.();
  }

  /** `onBeforeClose` lets the requester save the item first. */
  private onCloseClicked(event: Event): void {
    event.preventDefault();
    const { request } = this;
    if (request?.onBeforeClose) request.onBeforeClose(request, () => this.close());
    else this.close();
  }

  protected template() {
    // browsers force a dialog closed on the second Escape, even if "cancel" is prevented
    const onClosed = () => this.request && this.close();
    const onKey = (event: KeyboardEvent) => event.key === 'Escape' && event.stopPropagation();
    return html`
      <dialog
        class="modal-window"
        aria-labelledby="popup-module-title"
        @cancel=${this.onCloseClicked}
        @close=${onClosed}
        @keydown=${onKey}
      >
        <header>
          <h2 id="popup-module-title">${this.request?.title}</h2>
          <button class="actionbtn only-icon icon-close" @click=${this.onCloseClicked}>
            <span>${Locale.Popup.CLOSE}</span>
          </button>
        </header>
        <div class="panel-body"></div>
      </dialog>`;
  }
}
