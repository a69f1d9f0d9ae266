import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, ModuleNames } from '#app/routing/route';
import { fill } from '#base/html/markup';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import type { ListItem } from '#list/rows/ListItem';
import { Locale } from '#locale/Locale';
import type { PageItem } from '#model/apps/AppDataItem';
import { tooltipFactory } from '#view/tooltips/tooltipFactory';
import './SettingsListView.css';

type SettingsRow = PageItem & ListItem;

/** One tile for each settings page. */
export class SettingsListView extends ListPresenter<SettingsRow, ListOptions> {
  /** A theme hides single entries by their key. */
  protected override readonly showsRowKeys = true;
  private tooltips: Array<() => void> = [];

  constructor(root: HTMLElement, options: ListOptions) {
    super(root, { ...options, className: 'SettingsListView' });
  }

  protected override tileClass(): string {
    return 'SettingsListItemView';
  }

  protected tile(row: SettingsRow): TemplateResult {
    const { guid, name, description, icon } = row;
    const folder = App.Globals.route?.folder;
    const route = { module: ModuleNames.Settings, folder, action: ModuleAction.View, guid };
    const lines = html`
      <span class="name">${name}</span>
      <span class="subject">${description}</span>`;
    return html`
      <div class="tile-details-holder isread">
        <span class="tile-icon-container"><span class="tile-icon icon-${icon}"></span></span>
        ${this.tileLink(row, route, lines)}
        <button class="info-icon icon-info-circled" aria-label=${fill(Locale.Trackleaf.ABOUT, { '{name}': description })}
          @click=${(event: PointerEvent) => this.onClickInfo(row, event)}></button>
      </div>`;
  }

  /** A mouse has opened the tooltip by hovering, so its click opens the page. A tap or a key only shows the tooltip. */
  private onClickInfo(row: SettingsRow, { pointerType }: PointerEvent): void {
    if (pointerType === 'mouse' && !App.platformInfo.isMobile) this.onClickTile(row);
  }

  protected override onMount(): void {
    this.createToolTips();
  }

  protected override onUpdated(): void {
    this.createToolTips();
  }

  protected override onUnMount(): void {
    this.removeToolTips();
  }

  private createToolTips(): void {
    this.removeToolTips();
    const buttons = this.root.querySelectorAll<HTMLElement>('.info-icon');
    const position = App.platformInfo.isMobileSize ? 'top' : 'right';
    this.tooltips = (this.rows as SettingsRow[]).map(({ tooltipInfo }, index) => {
      const content = () => html`<h4><span>${tooltipInfo?.TITLE}</span></h4><p>${tooltipInfo?.TEXT}</p>`;
      return tooltipFactory.create(buttons[index]!, { content, position, theme: 'info-tool-tip' });
    });
  }

  private removeToolTips(): void {
    for (const remove of this.tooltips.splice(0)) remove();
  }
}
