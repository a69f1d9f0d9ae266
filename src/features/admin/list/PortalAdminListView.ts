import { html, nothing, type TemplateResult } from 'lit-html';
import { ref } from 'lit-html/directives/ref.js';
import { App } from '#app/App';
import { DefaultFolder, ModuleAction, ModuleNames } from '#app/routing/route';
import { fill } from '#base/html/markup';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import { Locale } from '#locale/Locale';
import type { PageItem } from '#model/apps/AppDataItem';
import { tooltipFactory } from '#view/tooltips/tooltipFactory';
import './PortalAdminListView.css';

export interface AdminListRow extends PageItem {
  meta: { iconClass: string; isSelected: boolean };
}

export class PortalAdminListView extends ListPresenter<AdminListRow, ListOptions> {
  constructor(root: HTMLElement, options: ListOptions) {
    super(root, { ...options, className: 'PortalAdminListView' });
  }

  protected override tileClass(): string {
    return 'PortalAdminListItemView';
  }

  protected tile(row: AdminListRow): TemplateResult {
    const { guid, name, description, tooltipInfo, meta } = row;
    const route = { module: ModuleNames.Admin, folder: DefaultFolder, action: ModuleAction.View, guid };
    const lines = html`
      <span class="name">${name}</span>
      <span class="subject">${description}</span>`;
    return html`
      <div class="tile-details-holder isread">
        ${this.tickBox(row, meta.iconClass, name)}
        ${this.tileLink(row, route, lines)}
        ${tooltipInfo ? infoIcon(name, tooltipInfo.TEXT) : nothing}
      </div>`;
  }
}

function infoIcon(name: string, text: string): TemplateResult {
  let removeTooltip: (() => void) | undefined;
  const createToolTip = (element: Element | undefined) => {
    removeTooltip?.();
    const look = { content: () => html`<p>${text}</p>`, responsive: App.platformInfo.isMobile };
    removeTooltip = element && tooltipFactory.create(element as HTMLElement, look);
  };
  const label = fill(Locale.Trackleaf.ABOUT, { '{name}': name });
  return html`<button class="info-icon icon-info-circled" aria-label=${label} ${ref(createToolTip)}></button>`;
}
