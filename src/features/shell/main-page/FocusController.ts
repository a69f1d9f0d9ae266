import { App } from '#app/App';
import { ModuleSubAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { isVisible } from '#base/html/isVisible';

const isLost = ({ activeElement }: Document): boolean =>
  !activeElement || activeElement === document.body || !isVisible(activeElement);

/**
 * Moves the focus to the column that the user has gone to, if it was opened by keyboard from the list or the menu "New",
 * or on a control that has left the screen, as at a sign-in or with what was loaded again. It goes to the row or button
 * that leads back to where the user was, and otherwise to the heading of the page, or to the list as a whole. A page may
 * still be loading then, so this waits for the heading, until the user goes on or the page itself takes the focus.
 */
export class FocusController {
  private readonly listeners = new AbortController();
  private readonly observer = new MutationObserver(() => {
    // once per frame: each look at what is visible makes the browser lay out the page
    this.nextLook ||= requestAnimationFrame(() => this.settle());
  });
  private nextLook = 0;
  private column: Element | undefined;

  constructor() {
    vent.on('make:primary', this.onPrimary, this);
    vent.on('focus:leaves', this.onLeaving, this);
    const options = { capture: true, signal: this.listeners.signal };
    for (const name of ['keydown', 'pointerdown']) document.addEventListener(name, () => this.stop(), options);
    // a row that gets the focus before the first look may leave with its list
    document.addEventListener('focusin', () => this.column && this.stop(), options);
  }

  destroy(): void {
    vent.destroy(this);
    this.listeners.abort();
    this.stop();
  }

  private onPrimary(target: Element | string | undefined): void {
    const { leftPanel, contentContainer, trackleafContainer, lastRoute } = App.Globals;
    const primary = [leftPanel, contentContainer, trackleafContainer].find((one) => one && one === target);
    // a page that opens without a sign-in is read from its top
    if (!primary || !(lastRoute?.module || navigator.userActivation?.hasBeenActive)) return;
    const { activeElement: opener } = document;
    const isOpenedFrom = (place: string) => opener?.matches(`${place}:focus-visible`);
    const isNew = isOpenedFrom('.new-newbutton > button');
    const isOpened = isNew || (primary !== leftPanel && isOpenedFrom('.tile .content-container'));
    // a new campaign begins beside the list, without a route of its own
    this.lead(isNew ? contentContainer : primary, isOpened ? opener : undefined);
  }

  private onLeaving(control: Element): void {
    const { leftPanel, contentContainer, trackleafContainer } = App.Globals;
    const column = [leftPanel, contentContainer, trackleafContainer].find((one) => one?.contains(control));
    if (column) this.lead(column);
    else if (control.closest('#hiddenContentRegion')) this.lead(contentContainer);
  }

  /** Leaves the focus where it is then, unless that is lost or on the `opener`. */
  private lead(column: Element | undefined, opener?: Element | null): void {
    this.stop();
    // the previous page and its list have yet to be taken away
    this.nextLook = requestAnimationFrame(() => {
      this.nextLook = 0;
      const { mainPage } = App.Globals;
      if (!mainPage || (!(opener && document.activeElement === opener) && !isLost(document))) return;
      this.column = column;
      this.observer.observe(mainPage, { childList: true, subtree: true });
      this.settle();
    });
  }

  private settle(): void {
    this.nextLook = 0;
    const place = this.column && placeIn(this.column);
    if (!place) return;
    this.stop();
    if (!place.matches('a, button')) place.tabIndex = -1;
    place.focus({ preventScroll: place.tabIndex === -1 });
  }

  private stop(): void {
    this.column = undefined;
    this.observer.disconnect();
    cancelAnimationFrame(this.nextLook);
    this.nextLook = 0;
  }
}

function placeIn(column: Element): HTMLElement | undefined {
  const { leftPanel, contentContainer, route, lastRoute } = App.Globals;
  const find = (selector: string, within = column) =>
    [...within.querySelectorAll<HTMLElement>(selector)].find(isVisible);
  if (column === leftPanel) {
    const guid = lastRoute?.guid;
    return (
      (guid && find(`.tile a[href*="/${CSS.escape(guid)}/"]`)) ||
      find('.tile [aria-current="true"]') ||
      find('#moduleListRegion')
    );
  }
  if (column !== contentContainer) return find('h2');
  const wasInSheet = lastRoute?.subAction === ModuleSubAction.Trackleaf && lastRoute.guid === route?.guid;
  // the home page has a place of its own
  const page = [column, document.getElementById('hiddenContentRegion')!].find(isVisible);
  return (wasInSheet && find('.trackleaf-btn')) || (page && find(':is(h1, h2):not(.Glowhall > header > *)', page));
}
