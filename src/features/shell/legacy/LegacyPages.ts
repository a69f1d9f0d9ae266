import { App } from '#app/App';
import { Folders, ModuleNames, ModuleSubAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { debouncer } from '#base/debouncer';
import { K7Mailbox } from '#service/k7/K7Mailbox';
import { BaseController } from '#view/BaseController';
import type { CancelTarget } from '../main-page/View';
import { PageTimers } from './PageTimers';
import { type PageName, pageOf, pageRoutes } from './pages';

declare module '#base/bus' {
  interface AppEvents {
    // --- Commands. No screen in use publishes them ---
    'change:page': [page: PageName];
    'view:goto:mailbox': [folder?: string];
    'view:navigate:goto:mailbox': [];
    'view:navigate:main:page': [];
    'view:show:loading': [text: string, target?: CancelTarget, callback?: () => void];
    'view:hide:loading': [];
    'view:inbox:unread:check': [];
    'refresh:message:list:event': [];
    'refresh:trackleaf:event': [];
    'compose:start:auto:save': [];
    'compose:stop:auto:save': [];
    'stop:message:poling:event': [];

    /** `toggleTrackleaf` has opened or closed the tracking sheet. */
    'trackleaf:shown': [];
    'trackleaf:hidden': [];

    // --- Notifications. Nothing in the application subscribes to them ---
    'page:changed': [page: PageName];
    'window:focus': [];
  }
}

/** What the legacy pages need of `View`. */
interface PageShell {
  initBinding(): void;
  alert(text: string, callback?: () => void, title?: string): void;
  confirm(text: string, callback: (isConfirmed: boolean) => void, title?: string): void;
  showLoading(text: string, target?: CancelTarget, callback?: () => void): void;
  hideLoading(): void;
}

type PageListener = (current: PageName, next: PageName) => void;

/** The legacy interface to the main page, which navigates by page name instead of by route. See `View.initialize`. */
export class LegacyPages extends BaseController {
  readonly timers = new PageTimers();
  private readonly pageListeners: PageListener[] = [closeDashboard];

  constructor(private readonly shell: PageShell) {
    super();
    shell.initBinding();
    this.initEvents();
    this.binding();
    this.stops.push(() => this.timers.stop());
  }

  get currentPage(): PageName {
    return pageOf(App.Globals.route);
  }

  addChangePageListener(listener: PageListener): void {
    this.pageListeners.push(listener);
  }

  /** `item` adds to the page's route, for instance the guid of the message to show. */
  changePage(page: PageName, item: { folder?: string; guid?: string } = {}): void {
    if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur();
    for (const listener of this.pageListeners) listener(this.currentPage, page);
    const route = pageRoutes[page];
    // the current folder of another module means nothing in this one
    const isOtherModule = route && 'module' in route && route.module !== App.Globals.route?.module;
    if (route) App.setRoute({ ...(isOtherModule && { folder: '' }), ...route, ...item });
    else vent.pub('return:to:login');
    if (page === 'compose') this.timers.autoSaveDraft();
    vent.pub('page:changed', page);
  }

  navigateToMainPage(): void {
    this.changePage('mailbox');
  }

  gotoMailbox(folder = 'inbox'): void {
    this.changePage('mailbox', { folder: folderId(folder) });
  }

  gotoMessage(guid: string, folder = 'inbox'): void {
    this.changePage('message', { folder: folderId(folder), guid });
  }

  toggleTrackleaf(): void {
    const isShown = !isSheetOpen();
    App.setRoute({ subAction: isShown ? ModuleSubAction.Trackleaf : '' });
    vent.pub(isShown ? 'trackleaf:shown' : 'trackleaf:hidden');
  }

  onComposeClicked(): void {
    if (!App.portalPermissionsManager.isCreateMessageEnabled) {
      this.shell.alert('Not Authorized', undefined, 'Compose');
      return;
    }
    vent.pub('pdfviewer:close');
    this.changePage('compose');
  }

  refresh(): void {
    // on a wide screen the open message stays beside the list
    if (this.currentPage !== 'message' || App.platformInfo.isMobileSize) this.changePage('mailbox');
    vent.pub('refresh:module:list');
  }

  doSearch(keyword = ''): void {
    if (keyword) vent.pub('search:module:list', { keyword, reset: true });
    else this.searchCancel();
  }

  /** Shows the whole folder again, and empties the search field. */
  searchCancel(): void {
    vent.pub('refresh:module:list', false, 'clear-search');
  }

  onLoginSuccess(): void {
    // reads the notification settings, which decide whether the list is polled
    vent.pub('reset');
    App.Device.doRegisterPush();
    if (!App.isMobilePlatform) this.timers.startRefreshTrackleaf();
    if (App.getPref().ssouser) this.timers.cookieCounter();
  }

  onMenuBackClick(): void {
    if (isPreviewOpen()) vent.pub('pdfviewer:close');
    else if (isSheetOpen()) this.toggleTrackleaf();
    else this.navigateToMainPage();
  }

  onDeviceBackButton(): void {
    const alert = [...document.querySelectorAll('dialog[open][role=alertdialog]')].at(-1);
    const page = this.currentPage;
    if (alert) dismiss(alert);
    else if (isPreviewOpen() || (page !== 'mailbox' && page !== 'login' && page !== 'page')) this.onMenuBackClick();
    else if (page === 'page') vent.pub('click:back:banner');
    else if (App.Globals.leftPanel?.classList.contains('menu-visible')) closeDashboard();
    else this.askToExit();
  }

  private askToExit(): void {
    const { app } = navigator as { app?: { exitApp(): void } };
    if (!app) return;
    this.shell.confirm(
      'Do you want to exit the application?',
      (isConfirmed) => isConfirmed && app.exitApp(),
      'Exit Application',
    );
  }

  private initEvents(): void {
    const listeners = new AbortController();
    const { signal } = listeners;
    const onResize = () => this.currentPage !== 'login' && vent.pub('window:resized');
    document.addEventListener('backbutton', () => this.onDeviceBackButton(), { capture: true, signal });
    window.addEventListener('focus', () => vent.pub('window:focus'), { signal });
    window.addEventListener('resize', debouncer(onResize), { signal });
    this.stops.push(() => listeners.abort());
  }

  private binding(): void {
    const { shell, timers } = this;
    vent.on('change:page', this.onChangePage, this);
    vent.on('view:goto:mailbox', this.gotoMailbox, this);
    vent.on('view:navigate:goto:mailbox', () => this.gotoMailbox(), this);
    vent.on('view:navigate:main:page', this.navigateToMainPage, this);
    vent.on('view:show:loading', shell.showLoading, this);
    vent.on('view:hide:loading', shell.hideLoading, this);
    vent.on('view:inbox:unread:check', () => K7Mailbox.getUnreadCount(), this);
    vent.on('refresh:message:list:event', () => vent.pub('refresh:module:list', true), this);
    vent.on('refresh:trackleaf:event', this.onRefreshTrackleaf, this);
    vent.on('compose:start:auto:save', () => timers.autoSaveDraft(), this);
    vent.on('compose:stop:auto:save', () => timers.stopAutoSaveDraft(), this);
    vent.on('start:message:poling:event', () => timers.startRefresh(), this);
    vent.on('stop:message:poling:event', () => timers.stopRefresh(), this);
    vent.on('session:end', () => timers.stop(), this);
  }

  private onChangePage(page: PageName): void {
    this.shell.hideLoading();
    this.changePage(page);
  }

  private onRefreshTrackleaf(): void {
    const page = this.currentPage;
    if (page !== 'compose' && page !== 'login') vent.pub('view:trackleaf:module:refresh');
    if (page === 'message') vent.pub('refresh:module:view:item');
  }
}

const isSheetOpen = () => App.Globals.route?.subAction === ModuleSubAction.Trackleaf;
const isPreviewOpen = () => document.querySelector('body.preview-attachment, .attachment-preview-view') !== null;

function closeDashboard(): void {
  vent.pub('toggle:slidein:dashboard', true);
}

/** The route segment of a message folder, whose legacy name is in lower case. */
function folderId(name: string): string {
  const folders = Object.entries(Folders[ModuleNames.Messages]?.byName ?? {});
  return folders.find(([known]) => known.toLowerCase() === name.toLowerCase())?.[1] ?? '';
}

/** Presses a notice's only button. A question is closed unanswered: its cancel button may be "Delete draft". */
function dismiss(alert: Element): void {
  const [button, ...others] = alert.querySelectorAll<HTMLElement>('footer .btn');
  if (button && others.length === 0) button.click();
  else alert.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true }));
}
