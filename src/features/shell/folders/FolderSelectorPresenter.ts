import { html, nothing, type TemplateResult } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { App } from '#app/App';
import {
  DefaultFolder,
  Folders,
  type ModuleLetter,
  ModuleNames,
  messageFolders,
  type RouteOptions,
  type RouteRecord,
  routeText,
} from '#app/routing/route';
import { router } from '#app/routing/router';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { K7Mailbox } from '#service/k7/K7Mailbox';
import { hasCounts, ServiceTracking, type TrackingCounts } from '#service/ServiceTracking';
import type { Answer } from '#service/transport/answer';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { buildFolderItems } from './buildFolderItems';
import type { FolderItem } from './FolderItem';
import './FolderSelectorPresenter.css';
import { folderActions, folderCount, visibleFolders } from './folders';
import { folderToggle } from './folderToggle';
import { moduleHeading } from './moduleHeading';

declare module '#base/bus' {
  interface AppEvents {
    /** The user clicked Refresh. Collapses the folder panel. */
    'on:refresh:button:click': [];
  }
}

interface FolderSelectorOptions extends PresenterOptions {
  /** If false, only the module title is shown. */
  supportFolderSelector: boolean;
}

const { Messages, Outlook, Google, SharePoint } = ModuleNames;
const isDrive = ({ id }: FolderItem) => id === 'OutlookDrive' || id === 'SharePoint';

/** The folders of connected accounts, which load some time after the first route. */
const accountFolders: { [M in ModuleLetter]?: () => object | undefined } = {
  [Outlook]: () => App.outlookController?.folderRoute,
  [Google]: () => App.googleController?.labelHash,
  [SharePoint]: () => App.outlookController?.sites?.siteRoute,
};

/** Shows the current module and folder, and expands to a list of the module's folders. */
export class FolderSelectorPresenter extends Presenter<FolderSelectorOptions> {
  private readonly module = App.Globals.route?.module as ModuleLetter;
  /** Until the labels have loaded, an unknown folder in the route may still be a label. */
  private areLabelsKnown = !App.portalPermissionsManager.isLabelsEnabled || App.labelController.labelList.length > 0;
  private isLoadingCounts = false;
  /** The counts have changed since the request in flight was sent. */
  private areCountsOutdated = false;
  private hidesDrives = false;

  constructor(root: HTMLElement, options: FolderSelectorOptions) {
    super(root, { state: ({ folders }) => folders, ...options });
    vent.on('app:on:route', this.onRoute, this);
    vent.on('folder:selector:get:counts', this.getFolderCounts, this);
    vent.on('api:get:counts:complete', this.onCounts, this);
    vent.on(
      'api:get:unread:count:complete',
      ({ success, data }) => this.onUnread(success ? data?.activeMsgs : undefined),
      this,
    );
    vent.on('search:module:list', ({ keyword = '' }) => folderActions.updateHeader(keyword !== ''), this);
    vent.on('refresh:module:list', this.onRefreshSearchList, this);
    vent.on('force:refresh:module:list', this.onRefreshSearchList, this);
    vent.on('on:refresh:button:click', this.collapse, this);
    vent.on('api:get:labels:complete', this.onLabels, this);
    vent.on('outlook:status', this.onOutlookStatus, this);
    vent.on('load:locale', this.readFolders, this);
    this.mount();
  }

  /** Call again when the folders have changed. The panel keeps its expanded state. */
  override mount(): void {
    if (this.isMounted) this.readFolders();
    else super.mount();
  }

  protected override onMount(): void {
    folderActions.resetFolders();
    this.onRoute(App.Globals.route ?? {});
    this.readFolders();
    if (this.options.supportFolderSelector && this.module === Messages) this.getFolderCounts();
  }

  // --- Current folder ---

  private readFolders(): void {
    if (!this.options.supportFolderSelector) return;
    const items = buildFolderItems().filter((item) => !(this.hidesDrives && isDrive(item)));
    folderActions.getFolders(items, App.Globals.route?.folder ?? undefined);
  }

  /** The Files module links to OneDrive and SharePoint only while the account is connected. */
  private onOutlookStatus(isConnected: boolean): void {
    if (this.module !== ModuleNames.Files) return;
    this.hidesDrives = !isConnected;
    this.readFolders();
  }

  /** Resolves `route.folder` in place, before the list and later subscribers read it. */
  private onRoute(route: RouteRecord, { hasFolderChanged }: RouteOptions = {}): void {
    // or the panel would still be open after the way back, when Back no longer closes it
    if (App.platformInfo.isMobileSize) this.collapse();
    if (!this.isOwn(route)) return;
    route.folder = this.folderOf(route);
    if (hasFolderChanged) this.showFolder(route.folder);
  }

  /** Rechecks the route after folders have loaded, and redirects to the default folder if its folder doesn't exist. */
  onFolderSet(route: RouteRecord): void {
    if (!this.isOwn(route)) return;
    const folder = this.folderOf(route);
    if (folder !== route.folder) App.setRoute({ folder });
    else this.showFolder(folder);
  }

  /** Routes of other modules are ignored, because each module's list creates its own panel. */
  private isOwn({ module }: RouteRecord): boolean {
    return this.options.supportFolderSelector && module === this.module;
  }

  private showFolder(folder: string | undefined): void {
    if (folder === store.getState().folders.active) return;
    folderActions.setFolderActive(folder);
    this.collapse();
  }

  /** The route's folder, or the module's default folder if it is missing or unknown. */
  private folderOf({ folder }: RouteRecord): string | undefined {
    if (folder && folder !== DefaultFolder && this.isKnown(folder)) return folder;
    const { byName = {}, default: first = '' } = Folders[this.module] ?? {};
    return byName[first] ?? folder ?? undefined;
  }

  private isKnown(folder: string): boolean {
    const ofAccount = accountFolders[this.module];
    const areAllHere = ofAccount ? Object.keys(ofAccount() ?? {}).length > 0 : this.areLabelsKnown;
    const isLabel = this.module === Messages && folder in App.labelController.labelHash;
    return !areAllHere || isLabel || folder in (Folders[this.module]?.byId ?? {});
  }

  private onLabels(answer: Answer<object>): void {
    if (answer.responseStatus || this.module !== Messages) return;
    this.areLabelsKnown = true;
    this.onFolderSet(App.Globals.route ?? {});
    this.readFolders();
  }

  // --- Unread counts ---

  /** Requests the unread counts. If a request is already in flight, another one follows its response. */
  getFolderCounts(): void {
    this.areCountsOutdated = this.isLoadingCounts;
    if (this.isLoadingCounts) return;
    this.isLoadingCounts = true;
    const retry = () => this.isMounted && this.getFolderCounts();
    if (hasCounts()) ServiceTracking.getCounts((answer) => App.checkSessionExpiredAPI(answer, retry));
    else K7Mailbox.getUnreadCount();
  }

  private onCounts(answer: Answer<TrackingCounts>): void {
    this.onUnread(answer.responseStatus ? undefined : (answer.unreadInboxFolderCount ?? 0));
  }

  /**
   * Handles every count response, including those that other components requested. A failed one has no count, and the
   * last known count stays.
   */
  private onUnread(inbox: number | undefined): void {
    this.isLoadingCounts = false;
    if (inbox === undefined) return;
    if (this.areCountsOutdated) this.getFolderCounts();
    const counts = { inbox };
    vent.pub('folder:selector:counts:updated', counts);
    folderActions.getFolderCounts(counts);
  }

  // --- User actions ---

  private onRefreshSearchList(isSoft = false): void {
    if (!isSoft) folderActions.updateHeader(false);
  }

  onClickFolderLink(event: Event, { key, route: module = this.module, hasSubfolder }: FolderItem): void {
    event.preventDefault();
    if (!App.portalPermissionsManager.checkModuleAvailability()) {
      this.collapse();
      return;
    }
    const { route } = App.Globals;
    const isShown = module === route?.module && key === route.folder;
    if (isShown) vent.pub('refresh:module:list', false, 'folder-selector');
    if (isShown && key && hasSubfolder) folderActions.toggleFolder(key);
    else if (isShown) this.collapse();
    App.setRoute({ module, folder: key, action: null, guid: null, subAction: null });
  }

  private get openPanel(): Element | null {
    return this.root.querySelector('.collapsible:not(.collapsed)');
  }

  /** The page has just opened or closed the panel. On a phone, Back closes it too. */
  private onClickHeader(): void {
    if (!this.openPanel) router.uncover(this.collapse);
    else if (App.platformInfo.isMobileSize) router.cover(this.collapse);
  }

  /** Collapses the panel. If the focus was inside, it moves to the header. */
  private readonly collapse = (): void => {
    const panel = this.openPanel;
    const header = panel?.querySelector<HTMLElement>('.panel-header > button');
    if (!panel || !header) return;
    if (panel.contains(document.activeElement)) header.focus();
    panel.classList.add('collapsed');
    header.ariaExpanded = 'false';
    router.uncover(this.collapse);
  };

  // --- Rendering ---

  protected template() {
    const { folders } = store.getState();
    const title = moduleHeading(this.module);
    if (folders.items.length === 0)
      return html`
        <div id="folderSelector" class="FolderSelector ListView panel">
          <h2 class="panel-header"><span class="line">${title}</span></h2>
        </div>`;
    const selected = folders.items.find(({ key }) => key && key === folders.active);
    const search = folders.isSearchResult ? `> ${Locale.MessageList.SEARCH_RESULTS}` : nothing;
    return html`
      <nav
        id="folderSelector"
        class="FolderSelector ListView panel collapsible collapsed"
        aria-label=${Locale.View.FOLDERS}
        @keydown=${({ key }: KeyboardEvent) => key === 'Escape' && this.collapse()}
      >
        <h2 class="panel-header" @click=${this.onClickHeader}>
          <button aria-expanded="false">
            <span class="folder-title"><span>${title}</span> <b class="line">${selected && nameOf(selected)} ${search}</b></span>
          </button>
        </h2>
        <ul class="panel-body folders">
          ${repeat(
            visibleFolders(folders),
            ({ id, key, name }) => key ?? id ?? name,
            (item) => this.folder(item),
          )}
        </ul>
      </nav>`;
  }

  private folder(item: FolderItem): TemplateResult {
    const { id, key, name, route: module = this.module, icon = '', lv = 0, hasSubfolder } = item;
    const { active, expanded } = store.getState().folders;
    const isActive = key !== undefined && key === active;
    // themes select by this name, which a label cannot have
    const builtIn = module === ModuleNames.Messages ? messageFolders().byId[key ?? ''] : undefined;
    return html`
      <li rel=${id ?? nothing} folder=${builtIn?.toLowerCase() ?? nothing} lv=${lv}>
        <a
          class=${icon}
          href="#${routeText({ module, folder: key })}"
          aria-current=${isActive || nothing}
          @click=${(event: Event) => this.onClickFolderLink(event, item)}
        >${nameOf(item)}</a>
        ${hasSubfolder && key ? folderToggle(name, expanded.has(key), () => folderActions.toggleFolder(key)) : nothing}
      </li>`;
  }
}

/** The folder name with its count, such as "All Inbound (3)". */
function nameOf(item: FolderItem): string {
  const count = folderCount(store.getState().folders, item);
  return count ? `${item.name} (${count})` : item.name;
}
