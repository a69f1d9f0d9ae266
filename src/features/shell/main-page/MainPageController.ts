import { App } from '#app/App';
import { ModuleNames, ModuleSubAction, type RouteRecord } from '#app/routing/route';
import { hasUnsavedWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { debouncer } from '#base/debouncer';
import { hasStorage } from '#base/storage/Items';
import { ListFactory } from '#list/ListFactory';
import { isAccountingView } from '#list/loading/ListFilter';
import { Locale } from '#locale/Locale';
import { afterFirstRows } from '#view/afterFirstRows';
import { pageParts } from '#view/modules';
import { FolderSelectorPresenter } from '../folders/FolderSelectorPresenter';
import { hasHistory, type Step, wayBack } from '../routing/wayBack';
import { BadgeController } from './BadgeController';
import { FocusController } from './FocusController';
import { MainPageView } from './MainPageView';
import { mainPageParts } from './mainPageParts';

declare module '#app/Globals' {
  interface Globals {
    /** A file was opened from its message's tracking sheet, so Back returns to that sheet. */
    fromMsgTL?: boolean;
  }
}

interface Part {
  destroy(): void;
}

/** Owns the main page and its parts from sign-in until the session ends. */
export class MainPageController {
  private sessionExpiredWindow: ReturnType<typeof App.showErrorWindow> | undefined;
  private readonly view: MainPageView;
  private readonly parts: Part[] = [new BadgeController(), new FocusController()];
  /** Parts registered by features, keyed by element id. */
  private readonly featureParts = new Map<string, Part>();
  private readonly listeners = new AbortController();
  private printTimer: ReturnType<typeof setTimeout> | undefined;
  private sheetTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(root: HTMLElement) {
    App.listFactory = new ListFactory(FolderSelectorPresenter);
    this.view = new MainPageView(root);
    Object.assign(App.Globals, this.view.places);
    this.subscribe();
    this.listen(root);
    for (const { place, isShown, create } of mainPageParts)
      if (isShown?.() ?? true)
        for (const element of root.querySelectorAll<HTMLElement>(place)) this.parts.push(create(element));
    vent.pub('mainpage:rendered');
    for (const id of pageParts().keys()) this.parts.push({ destroy: afterFirstRows(() => this.createFeaturePart(id)) });
    const isSheetEmpty = !App.Globals.trackleafContainer?.firstElementChild;
    if (App.platformInfo.isMobileApp && isSheetEmpty && !App.singleMode.tlOnly)
      this.sheetTimer = setTimeout(() => vent.pub('init:trackleaf:view'), 2000);
  }

  destroy(): void {
    vent.destroy(this);
    this.listeners.abort();
    clearTimeout(this.printTimer);
    clearTimeout(this.sheetTimer);
    for (const part of [...this.parts, ...this.featureParts.values()]) part.destroy();
    App.listFactory.destroy();
    this.view.destroy();
  }

  private subscribe(): void {
    const { Globals } = App;
    const markPage = (name: string, isOn: boolean) => () => Globals.mainPage?.classList.toggle(name, isOn);
    const markSheet = (isOn: boolean) => () => Globals.trackleafContainer?.classList.toggle('primary-phone', isOn);
    vent.on('app:on:route', this.onRoute, this);
    vent.on('make:primary', this.onPrimary, this);
    vent.on('clear:content:region', () => Globals.contentRegion?.replaceChildren(), this);
    vent.on('clear:content:region', markSheet(false), this);
    vent.on('view:trackleaf:init:view', markSheet(true), this);
    vent.on('trackleaf:hide:view', markSheet(false), this);
    vent.on('show:main:page:loader', (text, options) => this.view.showLoader(text, options), this);
    vent.on('hide:main:page:loader', () => this.view.hideLoader(), this);
    vent.on('set:main:page:loader:print', this.announcePrint, this);
    vent.on('cancel:main:page:loader:print', this.endPrint, this);
    vent.on('show:progress:ui', markPage('progress-visible', true), this);
    vent.on('hide:progress:ui', markPage('progress-visible', false), this);
    vent.on('popup:progress:reset', () => this.createFeaturePart('upload-progress-container'), this);
    vent.on('toggle:back:banner', (isShown) => Globals.backBanner?.classList.toggle('hide', !isShown), this);
    vent.on('click:back:banner', this.onBack, this);
    vent.on('history:back', this.goBack, this);
    vent.on('show:session:expired:popup', this.showSessionExpired, this);
    // its sign-in button would end the session that the user has opened on another tab
    vent.on('session:resume', () => this.sessionExpiredWindow?.close(), this);
  }

  private listen(root: HTMLElement): void {
    const { signal } = this.listeners;
    root.addEventListener('click', (event) => this.onClick(event), { signal });
    const size = () => `${document.body.clientWidth} ${document.body.clientHeight}`;
    let known = size();
    // resizes during sign-in were not published
    vent.pub('window:resized');
    const onResize = () => {
      if (size() === known || signal.aborted) return;
      known = size();
      vent.pub('window:resized');
    };
    window.addEventListener('resize', debouncer(onResize, 10), { signal });
  }

  private async createFeaturePart(id: string): Promise<void> {
    const Part = await pageParts().get(id)?.();
    const root = document.getElementById(id);
    if (!Part || !root || this.listeners.signal.aborted) return;
    this.featureParts.get(id)?.destroy();
    this.featureParts.set(id, new Part(root));
  }

  // --- Columns ---

  private onRoute(route: RouteRecord): void {
    this.view.showRoute(route);
    const { trackleafContainer, contentContainer, leftPanel, defaultBanner } = App.Globals;
    if (!route.action || isAccountingView(route.action)) {
      App.makePrimary(leftPanel);
      App.makePrimary(defaultBanner);
    } else App.makePrimary(route.subAction === ModuleSubAction.Trackleaf ? trackleafContainer : contentContainer);
  }

  private onPrimary(target: Element | string | undefined): void {
    if (!target || target !== App.Globals.leftPanel) return;
    vent.pub('prep:clear:content:region');
    vent.pub('clear:content:region');
  }

  private onClick({ target }: Event): void {
    vent.pub('attachments:close:drop:down');
    if (!(target instanceof Element && target.closest('.trackleaf-btn'))) return;
    const openSheet = (guid?: string | null) => guid && App.setRoute({ guid, subAction: ModuleSubAction.Trackleaf });
    const guid = App.Globals.route?.guid;
    if (guid) openSheet(guid);
    // the Timeline's items are not in the route
    else if (App.Globals.route?.module === ModuleNames.Timeline) App.makePrimary(App.Globals.trackleafContainer);
    else vent.pub('get:compose:guid', openSheet);
  }

  // --- Back navigation ---

  private onBack(): void {
    const { route, lastRoute = {}, fromMsgTL = false, trackleafContainer } = App.Globals;
    const isSheetPrimary = trackleafContainer?.classList.contains('hide-adaptive') === false;
    const place = {
      route: route ?? {},
      last: lastRoute,
      isMobileSize: App.platformInfo.isMobileSize,
      canGoBack: this.canGoBack,
      isSheetInFront: isSheetPrimary && matchMedia('(width <= 1024px)').matches,
      isFileBesideSheet: document.body.classList.contains('preview-attachment-with-tl'),
      isFileOfSheet: fromMsgTL,
    };
    for (const step of wayBack(place)) this.take(step);
  }

  private take(step: Step): void {
    const steps: Record<Step, () => void> = {
      'close preview': () => vent.pub('pdfviewer:close'),
      'close file': () => vent.pub('file:view:close'),
      'close sheet': () => App.setRoute({ subAction: null }),
      'open sheet': () => {
        App.Globals.fromMsgTL = false;
        App.setRoute({ subAction: ModuleSubAction.Trackleaf });
      },
      'show item': () => App.makePrimary(App.Globals.contentContainer),
      list: () => vent.pub('app:clean:route'),
      history: () => vent.pub('history:back'),
    };
    steps[step]();
  }

  private get canGoBack(): boolean {
    const place = { last: App.Globals.lastRoute ?? {}, isMobileSize: App.platformInfo.isMobileSize };
    return hasHistory(place, history.length, window.parent !== window);
  }

  private goBack(): void {
    if (this.canGoBack) setTimeout(() => history.back());
    else vent.pub('app:clean:route');
  }

  // --- Overlays ---

  /** Shows the loader after a delay, so that it doesn't flash for fast print jobs. */
  private announcePrint(): void {
    clearTimeout(this.printTimer);
    this.printTimer = setTimeout(() => this.view.showLoader(Locale.File.PRINTING), 300);
  }

  private endPrint(): void {
    clearTimeout(this.printTimer);
    this.view.hideLoader();
  }

  /** Several requests can run into the same expired session. Replacing the window could swallow a click on it. */
  private showSessionExpired(): void {
    if (this.sessionExpiredWindow?.isOpen) return;
    const { renewal } = App.userSession;
    this.sessionExpiredWindow = App.showErrorWindow({
      hideCloseIcon: true,
      titleText: Locale.Session.EXPIRED.MESSAGE,
      // otherwise it is kept, and returns after the sign-in
      ...(hasUnsavedWork() && !hasStorage() && { content: Locale.UnfinishedWork.SIGN_OUT.TEXT }),
      headerIconClass: App.portalPermissionsManager.isConsumerMode ? 'icon-gorilla' : 'icon-user',
      confirmBtnText: Locale.Login.SECURE_LOGIN,
      confirmBtnClass: 'icon-circle-lock btn-with-icon',
      cancelBtnText: Locale.View.CANCEL,
      onOkClicked: () => App.signInAgain(),
      onCancelClicked(window) {
        window.close();
        renewal.dismiss();
        vent.pub('app:clean:route');
      },
      onEscape: () => renewal.dismiss(),
    });
  }
}
