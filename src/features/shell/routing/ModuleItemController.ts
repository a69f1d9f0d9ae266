import { html } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, ModuleNames, type RouteOptions, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { isAccountingView } from '#list/loading/ListFilter';
import { Locale } from '#locale/Locale';
import { failedPanel } from '#view/failedPanel';
import { type HomeScreen, type ItemScreen, type ItemScreenClass, itemFor, loadHomeScreen } from '#view/modules';
import type { PopupModuleRequest } from '../events';
import { hasItem, isHomePage, type ShownItem, screenTransition } from './items';
import { NoticePanel } from './NoticePanel';
import { resolvePage } from './routes';

interface ItemControllerOptions {
  /** Shows items on "open:popup:module" and ignores routes. */
  isPopUpMode?: boolean;
}

interface Shown extends ShownItem {
  root: HTMLElement;
}

const actions: unknown[] = Object.values(ModuleAction);

function nothingOpen({ module }: RouteRecord) {
  const text = module === ModuleNames.Messages ? Locale.Message.NO_MESSAGE : Locale.Lists.SELECT_ITEM;
  return html`<section class="in-place icon-left wide nothing-open"><h3 aria-level="2">${text}</h3></section>`;
}

/** Manages the open item's screen, and shows the home page when no item is open. */
export class ModuleItemController {
  private shown: Shown | undefined;
  /** Resolves when the previous screen is destroyed, which may involve prompting the user. */
  private leaving: Promise<void> = Promise.resolve();
  /** Incremented per request, so that a pending load can detect that it was superseded. */
  private requestId = 0;
  private home: HomeScreen | undefined;

  /** Items are rendered into `place`, unless the route options specify a `target`. */
  constructor(
    private readonly place: HTMLElement,
    private readonly options: ItemControllerOptions = {},
  ) {
    if (options.isPopUpMode) {
      vent.on('open:popup:module', this.onPopup, this);
      return;
    }
    const { Messages, Files, ESignatures } = ModuleNames;
    const open = (module: string) => (guid: string) => this.openDirectly(module, guid);
    vent.on('app:on:route', this.onRoute, this);
    vent.on('app:on:view:message', open(Messages), this);
    vent.on('app:on:view:file', open(Files), this);
    vent.on('app:on:view:esignature', open(ESignatures), this);
  }

  destroy(): void {
    vent.destroy(this);
    this.requestId++;
    void this.release();
    this.home?.destroy();
  }

  private onPopup({ route, options }: PopupModuleRequest): void {
    const parts = resolvePage({ action: ModuleAction.View, ...route.parts }, this.mayComposeDocuments);
    this.onRoute(parts, { hasActionChanged: true, hasGuidChanged: true, ...options });
  }

  private get mayComposeDocuments(): boolean {
    return App.portalPermissionsManager.isESignatureComposeEnabled;
  }

  private onRoute(route: RouteRecord, changes: RouteOptions): void {
    if (!hasItem(route)) {
      this.showNoItem(route);
      return;
    }
    this.home?.hide();
    if (!actions.includes(route.action)) {
      App.navigateToDefaultRoute();
      return;
    }
    // the item may have been removed from the DOM without a route change
    const shown = this.shown?.root.isConnected ? this.shown : undefined;
    const transition = screenTransition(shown, App.Globals.lastRoute ?? {}, route, changes);
    if (transition === 'reload') shown!.screen.reload!({ route, changes });
    if (transition !== 'go') return;
    const load = this.screenFor(route);
    // if the route has no screen, keep an open item of the same module, or else return to the list
    const isStaying = shown && !shown.isDirect && shown.route.module === route.module;
    if (load) void this.replace(load, route, changes);
    else if (!isStaying && !this.options.isPopUpMode) vent.pub('app:clean:route');
  }

  private screenFor({ module, action }: RouteRecord): (() => Promise<ItemScreenClass>) | undefined {
    const isForbidden =
      (action === ModuleAction.Compose && !this.mayComposeDocuments) ||
      (action === ModuleAction.Audit && !App.portalPermissionsManager.isHashValidationEnabled);
    if (module === ModuleNames.ESignatures && isForbidden) return undefined;
    return itemFor(module, action ?? '');
  }

  private openDirectly(module: string, guid: string): void {
    this.home?.hide();
    const route = { module, action: ModuleAction.View, guid };
    void this.replace(itemFor(module, route.action)!, route, {}, true);
  }

  /** Loads the new screen while the old one is being destroyed, and creates it when both have finished. */
  private async replace(
    load: () => Promise<ItemScreenClass>,
    route: RouteRecord,
    changes: RouteOptions,
    isDirect = false,
  ): Promise<void> {
    const requestId = ++this.requestId;
    const [Screen] = await Promise.all([load().catch(console.warn), this.release()]);
    if (requestId !== this.requestId) return;
    const retry = () => void this.replace(load, route, changes, isDirect);
    const make = (root: HTMLElement) => {
      try {
        if (Screen) return new Screen(root, { route, changes });
      } catch (error) {
        console.error(error);
      }
      return new NoticePanel(root, () => failedPanel(retry));
    };
    this.put(make, { route, isDirect, place: changes.target });
    if (!this.options.isPopUpMode && !isDirect) App.makePrimary(App.Globals.backBanner);
  }

  private put(
    make: (root: HTMLElement) => ItemScreen,
    { place = this.place, route, isDirect }: { place?: HTMLElement | undefined; route: RouteRecord; isDirect: boolean },
  ): void {
    const root = document.createElement('div');
    place.replaceChildren(root);
    // otherwise, an item that is taller than the page begins as far down as the last one was read
    place.scrollTop = 0;
    this.shown = { screen: make(root), root, route, isDirect };
  }

  private release(): Promise<void> {
    const { shown } = this;
    if (!shown) return this.leaving;
    this.shown = undefined;
    if (!this.options.isPopUpMode && !(shown.screen instanceof NoticePanel)) vent.pub('trackleaf:hide:view');
    this.leaving = new Promise<void>((done) => shown.screen.destroy(done)).then(() => shown.root.remove());
    return this.leaving;
  }

  /** Detaches the open item immediately. Its screen can still read its input fields while being destroyed. */
  private showNoItem(route: RouteRecord): void {
    this.requestId++;
    if (!this.options.isPopUpMode) vent.pub('clear:content:region');
    void this.release();
    if (this.options.isPopUpMode) return;
    const isPage = route.action && !isAccountingView(route.action);
    // on phones, a page of the home screen covers the list, so it needs the back button
    if (isPage) App.makePrimary(App.Globals.backBanner);
    const isDesktop = !App.platformInfo.isMobile && !App.isMobileApp;
    // the note points to the list, which single mode lacks
    if (isDesktop || App.singleMode?.enabled || isHomePage(route)) void this.showHome(route);
    else this.put((root) => new NoticePanel(root, () => nothingOpen(route)), { route, isDirect: true });
  }

  private async showHome(route: RouteRecord): Promise<void> {
    const { requestId } = this;
    const Home = this.home ? undefined : await loadHomeScreen().catch(console.warn);
    if (requestId !== this.requestId) return;
    if (Home) this.home = new Home(document.getElementById('hiddenContentRegion')!);
    const retry = () => this.showNoItem(route);
    if (this.home) this.home.show();
    else this.put((root) => new NoticePanel(root, () => failedPanel(retry)), { route, isDirect: true });
  }
}
