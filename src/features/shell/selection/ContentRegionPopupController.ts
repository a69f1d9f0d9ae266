import { App, provide } from '#app/App';
import { router } from '#app/routing/router';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { untickAll } from '#list/selection/deleteTicked';
import type { SelectionMenu } from '#list/selection/TickedRows';
import { ContentRegionPopupPresenter } from './ContentRegionPopupPresenter';

declare module '#app/App' {
  interface Application {
    contentPopupController: ContentRegionPopupController;
  }
}

/** Shows the bulk action menu beside a mail list while messages are selected. */
export class ContentRegionPopupController {
  private count = 0;
  /** Whether this is the menu of the list on screen. */
  private isOfList = false;
  private contentPopup: ContentRegionPopupPresenter | undefined;
  /** The element to refocus when the focus leaves the menu. */
  private opener: Element | null = null;
  /** Where its row stands in the list, or the row of the open message. */
  private place = 0;
  private readonly listeners = new AbortController();

  constructor(private readonly region: HTMLElement) {
    vent.on('list:checked:count', this.onUpdateListCheckedCount, this);
    vent.on('list:checked:add:from:message:view', this.onMove, this);
    vent.on('show:content:popup', this.showContentPopup, this);
    vent.on('hide:content:popup', this.hideContentPopup, this);
    vent.on('search:module:list', this.hideContentPopup, this);
    vent.on('app:set:route', this.onRouteRequest, this);
    vent.on('app:on:route', this.hideContentPopup, this);
    vent.on('list:delete:checked:items:complete', this.onDeleted, this);
    document.addEventListener('keydown', (event) => this.onKey(event), { signal: this.listeners.signal });
    provide({ contentPopupController: this });
  }

  destroy(): void {
    vent.destroy(this);
    this.listeners.abort();
    this.hideContentPopup();
  }

  /** Clears the selection along with the menu, even if the route change itself is delayed. */
  private onRouteRequest(): void {
    vent.pub('list:checked:refresh');
    this.hideContentPopup();
  }

  /** Enter on a row's checkbox focuses the menu and Escape returns, to avoid tabbing through a long list. */
  private onKey(event: KeyboardEvent): void {
    const { key, target } = event;
    if (!(target instanceof Element)) return;
    if (key === 'Enter' && this.menu && target.matches('.tile .checkbox')) {
      // otherwise the same keystroke would activate the newly focused button
      event.preventDefault();
      this.enter(target);
    } else if (key === 'Escape' && this.menu?.contains(target)) {
      // the menu covers the open message
      if (App.Globals.contentContainer?.contains(this.opener)) untickAll();
      else this.goBackToList();
    }
  }

  private get menu(): Element | null {
    return this.contentPopup ? this.region : document.querySelector('.SelectedItemPopupView.active');
  }

  /** "Move" in a message or in a row's menu asks for this menu. */
  private onMove(): void {
    const opener = document.activeElement;
    // the list ticks the row after this
    queueMicrotask(() => this.enter(opener));
  }

  private enter(opener: Element | null): void {
    this.setOpener(opener);
    this.menu?.querySelector('button')?.focus();
  }

  private setOpener(opener: Element | null): void {
    this.opener = opener;
    const row = opener?.closest('.tile') ?? document.querySelector('.tile:has([aria-current="true"])');
    this.place = [...document.querySelectorAll('#moduleListRegion .tile')].indexOf(row!);
  }

  /** Falls back to the row that has taken the place of a moved or deleted one. */
  private goBackToList(options?: FocusOptions): void {
    const boxes = document.querySelectorAll('#moduleListRegion .checkbox');
    const box = this.opener?.isConnected ? this.opener : boxes[Math.min(Math.max(this.place, 0), boxes.length - 1)];
    if (box instanceof HTMLElement) box.focus(options);
  }

  onUpdateListCheckedCount(count: number, menu?: SelectionMenu): void {
    const isFirst = this.count === 0;
    this.count = count;
    this.isOfList = menu === 'desktop';
    if (count > 0 && isFirst) this.setOpener(document.activeElement);
    if (count > 0 && this.isOfList) {
      // auto-refresh could add or remove rows during the selection
      if (isFirst) vent.pub('module:list:stop:auto:refresh');
      this.showContentPopup().select(count);
    } else if (this.contentPopup?.type === 'select-check-item') this.hideContentPopup();
    else if (count === 0) this.leave(document.querySelector('.SelectedItemPopupView'));
  }

  /** Confirms a deletion that has emptied the list. Otherwise the rows that are left show it. */
  private onDeleted(): void {
    if (!this.isOfList || store.getState().currentList.list.length > 0) return;
    this.showContentPopup().confirmDeletion();
  }

  showContentPopup(): ContentRegionPopupPresenter {
    this.region.classList.remove('hide');
    if (!this.contentPopup && App.platformInfo.isMobileSize) router.cover(this.close);
    this.contentPopup ??= new ContentRegionPopupPresenter(this.region);
    return this.contentPopup;
  }

  private readonly close = (): void => this.contentPopup?.onClose();

  hideContentPopup(): void {
    this.count = 0;
    if (!this.contentPopup) return;
    router.uncover(this.close);
    this.leave(this.region);
    this.region.classList.add('hide');
    this.contentPopup.destroy();
    this.contentPopup = undefined;
    vent.pub('module:list:start:auto:refresh');
  }

  /** The focus leaves a menu that closes. A deletion removes the rows just after this. */
  private leave(menu: Element | null): void {
    const { activeElement } = document;
    if (!menu?.contains(activeElement)) return;
    // the list stays where it was scrolled to with the mouse
    const preventScroll = !activeElement!.matches(':focus-visible');
    queueMicrotask(() => this.goBackToList({ preventScroll }));
  }
}
