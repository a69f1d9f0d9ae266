import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { routeText } from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { connectedAccounts } from '../accounts/connectedAccounts';
import { openModule } from '../routing/openModule';
import { isTileOf, type ModuleTile, routeOf, type Surroundings, shownTiles, tilesInBar } from './moduleTiles';
import './SmartDashboardView.css';

interface DashboardOptions extends PresenterOptions {
  /** Renders every tile with its label, for the slide-in panel. */
  isPopup?: boolean;
}

declare module '#base/bus' {
  interface AppEvents {
    /** The set of visible tiles has changed. */
    'smart:dashboard:tile:change': [];
    /** Counts of new items from a notification, possibly for a module other than the current one. */
    'folder:selector:counts:notification:updated': [counts: Record<string, number>];
    /** Opens or closes the slide-in panel. */
    'toggle:slidein:dashboard': [isClosed?: boolean];
  }
}

/** The module navigation bar. Highlights the current module and shows badges for new items. Mounts on construction. */
export class SmartDashboardView extends Presenter<DashboardOptions> {
  /** Counts of new items, keyed by `ModuleTile.badge`. */
  private counts: Record<string, number> = {};
  private widths = { bar: Number.POSITIVE_INFINITY, tile: 0 };

  constructor(root: HTMLElement, options?: DashboardOptions) {
    super(root, { state: ({ portal }) => portal, ...options });
    const redraw = () => this.update();
    const count = (counts: Record<string, number>) => {
      this.counts = { ...this.counts, ...counts };
      this.update();
    };
    vent.on('app:on:route', redraw, this);
    vent.on('portal:permissions:update', redraw, this);
    vent.on('outlook:status', redraw, this);
    vent.on('google:status', redraw, this);
    vent.on('smart:dashboard:tile:change', redraw, this);
    vent.on('outlook:mailbox:missing', redraw, this);
    vent.on('smart:dashboard:admin:update', redraw, this);
    vent.on('smart:dashboard:acx:update', redraw, this);
    vent.on('folder:selector:counts:updated', count, this);
    vent.on('folder:selector:counts:notification:updated', count, this);
    this.mount();
  }

  protected override onMount(): void {
    if (this.options.isPopup) return;
    const [bar, tile] = [this.root.querySelector('nav')!, this.root.querySelector('button')!];
    let frame = 0;
    const observer = new ResizeObserver(() => {
      // keep the last measurement while the bar is hidden
      if (bar.clientWidth === 0) return;
      this.widths = { bar: bar.clientWidth, tile: tile.offsetWidth };
      // rendering inside the callback could resize the bar, which browsers report as an error
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(() => this.update());
    });
    observer.observe(bar);
    this.stops.push(
      () => observer.disconnect(),
      () => cancelAnimationFrame(frame),
    );
  }

  protected template() {
    const { NAME, ALL } = Locale.Shell.MODULE_BAR;
    const { isPopup } = this.options;
    const tiles = shownTiles(surroundings()).filter(({ rel }) => !App.themeController?.hiddenModules.includes(rel));
    const fitting = isPopup ? tiles.length : tilesInBar(tiles.length, this.widths.bar, this.widths.tile);
    return html`
      ${isPopup ? nothing : portalImage()}
      <nav class="SmartDashboardView" aria-label=${isPopup ? ALL : NAME}>
        ${isPopup ? nothing : menuButton()}
        ${tiles.slice(0, fitting).map((tile) => this.tile(tile, isPopup ? '' : 'only-icon'))}
        ${fitting < tiles.length ? this.more(tiles.slice(fitting)) : nothing}
      </nav>`;
  }

  private more(tiles: ModuleTile[]): TemplateResult {
    const isOpenHere = tiles.some((tile) => isTileOf(tile, App.Globals.route?.module));
    return html`
      <div class="overflow-btn">
        <button class="dashboard-module only-icon icon-dot-3 ${isOpenHere ? 'active' : ''}" aria-expanded="false">
          <span>${Locale.Shell.MODULE_BAR.MORE}</span>
          ${tiles.some(({ badge = '' }) => this.counts[badge]) ? html`<b class="badge"></b>` : nothing}
        </button>
        <ul class="dropdown end">${tiles.map((tile) => html`<li>${this.tile(tile)}</li>`)}</ul>
      </div>`;
  }

  private tile(tile: ModuleTile, className = ''): TemplateResult {
    const { rel, text, icon, badge = '' } = tile;
    const isActive = isTileOf(tile, App.Globals.route?.module);
    // a console administrator has no portal account, so the portal's modules are disabled
    const isOff = App.isACXLogin === true && rel !== 'admin';
    const count = this.counts[badge];
    return html`
      <a
        class="dashboard-module ${className} ${icon} ${isActive ? 'active' : ''} ${isOff ? 'disabled' : ''}"
        rel=${rel}
        href="#${routeText(routeOf(tile, surroundings()))}"
        aria-current=${isActive ? 'page' : nothing}
        aria-disabled=${isOff || nothing}
        @click=${(event: Event) => this.onTileClicked(event, tile)}
      >
        <span>${Locale.SmartDashboard[text]}</span>
        ${count ? html`<b class="badge">${count}<i class="visually-hidden"> ${Locale.Shell.MODULE_BAR.NEW}</i></b>` : nothing}
      </a>`;
  }

  private onTileClicked(event: Event, tile: ModuleTile): void {
    event.preventDefault();
    vent.pub('toggle:slidein:dashboard', true);
    if (App.isACXLogin) return;
    if (tile.badge) vent.pub('folder:selector:counts:updated', { [tile.badge]: 0 });
    openModule(routeOf(tile, surroundings()));
  }
}

/** The header shows the portal's icon itself where it has no banner, or no room for it. */
function portalImage(): TemplateResult | typeof nothing {
  const { penIcon, penBanner } = store.getState().portal;
  return penIcon && penBanner ? html`<img class="portal-image hide-phone hide-tablet" src=${penIcon} alt="">` : nothing;
}

const menuButton = () => html`
  <button
    id="toggleUserProfileButton"
    class="dashboard-module only-icon icon-menu"
    aria-expanded="false"
    @click=${() => vent.pub('toggle:slidein:dashboard')}
  >
    <span>${Locale.Shell.MODULE_BAR.MENU}</span>
  </button>`;

function surroundings(): Surroundings {
  const { isMobile, isIOS } = App.platformInfo;
  const { isO365ConnectivityEnabled, isGoogleConnectivityEnabled, isCampaignEnabled } = App.portalPermissionsManager;
  return {
    isO365ConnectivityEnabled,
    isGoogleConnectivityEnabled,
    isCampaignEnabled,
    connected: connectedAccounts(),
    isAdmin: Boolean(App.isAdmin),
    isApplePhone: isMobile && isIOS,
  };
}
