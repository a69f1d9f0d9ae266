import { provide } from '#app/App';
import { vent } from '#base/bus';
import { hasLargeMenu } from '#list/selection/hasLargeMenu';
import { ContentRegionPopupPresenter } from './ContentRegionPopupPresenter';

declare module '#app/App' {
  interface Application {
    contentPopupController: ContentRegionPopupController;
  }
}

/** Shows the large menu beside a list of mail while messages are ticked there. */
export class ContentRegionPopupController {
  private count = 0;
  private contentPopup: ContentRegionPopupPresenter | undefined;
  /** The box from which the keyboard came, or where it was before the menu could take it. */
  private opener: Element | null = null;
  private readonly listeners = new AbortController();

  constructor(private readonly region: HTMLElement) {
    vent.on('list:checked:count', this.onUpdateListCheckedCount, this);
    vent.on('hide:content:popup', this.hideContentPopup, this);
    vent.on('search:module:list', this.hideContentPopup, this);
    vent.on('app:set:route', this.onRoute, this);
    document.addEventListener('keydown', (event) => this.onKey(event), { signal: this.listeners.signal });
    provide({ contentPopupController: this });
  }

  destroy(): void {
    vent.destroy(this);
    this.listeners.abort();
    this.hideContentPopup();
  }

  /** The route may still have to wait, but nothing stays ticked without this menu. */
  private onRoute(): void {
    if (this.contentPopup) vent.pub('check:all:selected', false);
    this.hideContentPopup();
  }

  /** A long list may lie between a ticked row and its menu: Enter leads there at once, and Escape back. */
  private onKey(event: KeyboardEvent): void {
    const { key, target } = event;
    if (!(target instanceof Element)) return;
    const menu = this.contentPopup ? this.region : document.querySelector('.SelectedItemPopupView.active');
    if (key === 'Enter' && menu && target.matches('.tile .checkbox')) {
      // or the key would press the button, too
      event.preventDefault();
      this.opener = target;
      menu.querySelector('button')?.focus();
    } else if (key === 'Escape' && menu?.contains(target)) this.goBackToList();
  }

  /** The row may be gone, as what was done with it. */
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
      // rows that come and go would disturb a selection
      if (isFirst) vent.pub('module:list:stop:auto:refresh');
      this.showContentPopup().select(count);
    } else if (this.contentPopup?.type !== 'move-item') this.hideContentPopup();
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
