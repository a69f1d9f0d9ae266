import { provide } from '#app/App';
import { vent } from '#base/bus';
import { hasLargeMenu } from '#list/selection/hasLargeMenu';
import { ContentRegionPopupPresenter } from './ContentRegionPopupPresenter';

declare module '#app/App' {
  interface Application {
    contentPopupController: ContentRegionPopupController;
  }
}

/** Shows the bulk action menu beside a mail list while messages are selected. */
export class ContentRegionPopupController {
  private count = 0;
  private contentPopup: ContentRegionPopupPresenter | undefined;
  /** The element to refocus when the focus leaves the menu. */
  private opener: Element | null = null;
  private readonly listeners = new AbortController();

  constructor(private readonly region: HTMLElement) {
    vent.on('list:checked:count', this.onUpdateListCheckedCount, this);
    vent.on('hide:content:popup', this.hideContentPopup, this);
    vent.on('search:module:list', this.hideContentPopup, this);
    vent.on('refresh:module:list', this.onRefresh, this);
    vent.on('app:set:route', this.onRoute, this);
    document.addEventListener('keydown', (event) => this.onKey(event), { signal: this.listeners.signal });
    provide({ contentPopupController: this });
  }

  destroy(): void {
    vent.destroy(this);
    this.listeners.abort();
    this.hideContentPopup();
  }

  /** Clears the selection along with the menu, even if the route change itself is delayed. */
  private onRoute(): void {
    if (this.contentPopup) vent.pub('check:all:selected', false);
    this.hideContentPopup();
  }

  /** Enter on a row's checkbox focuses the menu and Escape returns, to avoid tabbing through a long list. */
  private onKey(event: KeyboardEvent): void {
    const { key, target } = event;
    if (!(target instanceof Element)) return;
    const menu = this.contentPopup ? this.region : document.querySelector('.SelectedItemPopupView.active');
    if (key === 'Enter' && menu && target.matches('.tile .checkbox')) {
      // otherwise the same keystroke would activate the newly focused button
      event.preventDefault();
      this.opener = target;
      menu.querySelector('button')?.focus();
    } else if (key === 'Escape' && menu?.contains(target)) this.goBackToList();
  }

  /** Falls back to the first checkbox if the original row was moved or deleted. */
  private goBackToList(): void {
    const box = this.opener?.isConnected ? this.opener : document.querySelector('#moduleListRegion .checkbox');
    if (box instanceof HTMLElement) box.focus();
  }

  onUpdateListCheckedCount(
    count: number,
    supportPopupMenu?: boolean,
    _supportCheckboxSelect?: boolean,
    supportDesktopPopupMenu?: boolean,
    desktopDisableSupportFolders?: string[],
  ): void {
    const isFirst = this.count === 0 && count === 1;
    this.count = count;
    if (!hasLargeMenu(supportDesktopPopupMenu, desktopDisableSupportFolders)) return;
    if (count > 0 && supportPopupMenu) {
      // auto-refresh could add or remove rows during the selection
      if (isFirst) vent.pub('module:list:stop:auto:refresh');
      this.showContentPopup().select(count);
    } else if (this.contentPopup?.type !== 'move-item') this.hideContentPopup();
  }

  /** A full reload of the list clears the selection. The one after a deletion is followed by its confirmation. */
  private onRefresh(isSoft = false): void {
    if (isSoft) return;
    queueMicrotask(() => {
      if (this.contentPopup?.type === 'select-check-item') this.hideContentPopup();
    });
  }

  showContentPopup(): ContentRegionPopupPresenter {
    this.region.classList.remove('hide');
    if (!this.contentPopup) this.opener = document.activeElement;
    this.contentPopup ??= new ContentRegionPopupPresenter(this.region);
    return this.contentPopup;
  }

  hideContentPopup(): void {
    this.count = 0;
    if (!this.contentPopup) return;
    const hadFocus = this.region.contains(document.activeElement);
    this.region.classList.add('hide');
    this.contentPopup.destroy();
    this.contentPopup = undefined;
    vent.pub('module:list:start:auto:refresh');
    if (hadFocus) this.goBackToList();
  }
}
