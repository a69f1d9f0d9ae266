import { html, nothing, render, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleNames, type RouteRecord } from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { failedPanel } from '#view/failedPanel';
import { type HomePageName, type HomeScreen, type ItemScreen, loadHomePage } from '#view/modules';
import { Presenter } from '#view/Presenter';
import { GlowhallTracking } from '../feed/GlowhallTracking';
import { GlowhallTrackingData } from '../feed/GlowhallTrackingData';
import { adminHeader } from './adminHeader';
import { CustomAppsListController } from './CustomAppsListController';
import { type ChildName, childPageOf } from './childPage';
import './GlowhallPresenter.css';

interface Child {
  name: ChildName;
  root: HTMLElement;
  /** Missing while the page's code loads, and if that failed. */
  screen?: ItemScreen;
}

/** The home screen: a greeting, one child page chosen by the route, and the apps footer. It replaces the item column. */
export class GlowhallPresenter extends Presenter implements HomeScreen {
  private child: Child | undefined;
  private isConnected = navigator.onLine;
  /** Outlives the feed page, so that returning from another page needs no new search for events. */
  private readonly feedData = new GlowhallTrackingData();
  private readonly footer: CustomAppsListController;
  /** Hidden only while a file from under a list row is previewed in its place. */
  private isCovered = false;

  constructor(root: HTMLElement) {
    super(root);
    this.mount();
    this.footer = new CustomAppsListController(this.part('footer'));
    vent.on('remove:glowhall', this.giveWay, this);
    vent.on('pdfviewer:removed', () => this.isCovered && this.show(), this);
    vent.on('update:online:status', this.updateOnlineStatus, this);
    vent.on('notification:payload:usertracking', () => this.feedData.cleanCacheData(), this);
    const timer = setInterval(() => this.updateDates(), 60_000);
    this.stops.push(() => clearInterval(timer));
  }

  override show(): void {
    this.setVisible(true);
    this.showChild({ ...App.Globals.route });
    this.update();
  }

  /** Keeps the child page. */
  override hide(): void {
    this.setVisible(false);
  }

  private giveWay(): void {
    const isCovered = this.isCovered || !this.root.classList.contains('hide');
    this.hide();
    this.isCovered = isCovered;
  }

  protected template(): TemplateResult {
    const name = this.child?.name;
    const isAdminMode = name === 'admin';
    const isBare = isAdminMode || shouldHideHeaderAndFooter();
    return html`
      <div class="Glowhall" data-child=${name && name !== 'feed' ? name : nothing}>
        <header ?hidden=${isBare}>
          <p>${dateUtils.getWeekdayAndDate(Date.now())}</p>
          <h1>${Locale.Glowhall.GREETING}${store.getState().portal.firstName}</h1>
        </header>
        ${isAdminMode ? adminHeader(this.isConnected) : nothing}
        <div class="content"></div>
        <footer ?hidden=${isBare}></footer>
        <div class="overlay-container"></div>
      </div>`;
  }

  protected override onDestroy(): void {
    this.destroyChildView();
    this.footer.destroy();
    this.hide();
  }

  private part(selector: string): HTMLElement {
    return this.root.querySelector(`.Glowhall > ${selector}`)!;
  }

  private setVisible(isVisible: boolean): void {
    this.isCovered = false;
    this.root.classList.toggle('hide', !isVisible);
    document.getElementById('contentRegion')?.classList.toggle('hide', isVisible);
  }

  /** Midnight changes the date, and how the feed dates its cards. */
  private updateDates(): void {
    this.update();
    if (this.child?.screen instanceof GlowhallTracking) this.child.screen.update();
  }

  private updateOnlineStatus(isConnected: boolean): void {
    if (isConnected === this.isConnected) return;
    this.isConnected = isConnected;
    this.update();
  }

  private showChild(route: RouteRecord): void {
    const name = childPageOf(route);
    const current = this.child?.name === name ? this.child.screen : undefined;
    if (current?.reload) {
      current.reload({ route, changes: {} });
      return;
    }
    this.destroyChildView();
    const child: Child = { name, root: document.createElement('div') };
    this.child = child;
    this.part(name === 'campaign' ? '.overlay-container' : '.content').append(child.root);
    if (name === 'feed')
      child.screen = new GlowhallTracking(child.root, this.feedData, App.getPref().hasLogin === true);
    else void this.loadPage(child, name, route);
  }

  private async loadPage(child: Child, name: HomePageName, route: RouteRecord): Promise<void> {
    try {
      const Page = await loadHomePage(name);
      if (child === this.child) child.screen = new Page(child.root, { route, changes: {} });
    } catch (error) {
      console.error(error);
      render(
        failedPanel(() => this.show()),
        child.root,
      );
    }
  }

  private destroyChildView(): void {
    this.child?.screen?.destroy();
    this.child?.root.remove();
    this.child = undefined;
  }
}

const shouldHideHeaderAndFooter = (): boolean =>
  App.singleMode.enabled ||
  App.mode === 'mobile' ||
  App.platformInfo.isMobile ||
  App.Globals.route?.module === ModuleNames.Campaigns;
