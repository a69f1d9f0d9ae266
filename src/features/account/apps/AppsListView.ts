import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, ModuleNames, routeText } from '#app/routing/route';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import type { AppRow } from '#model/apps/appRows';
import './AppsListView.css';

export interface AppTile extends AppRow {
  guid: string;
  /** The tile opens the page `guid`, not the download address. */
  hasPage: boolean;
}

/** One tile for each app that the portal offers. */
export class AppsListView extends ListPresenter<AppTile, ListOptions> {
  constructor(root: HTMLElement, options: ListOptions) {
    super(root, { ...options, className: 'AppsListView' });
  }

  protected override tileClass(): string {
    return 'AppsListItemView';
  }

  protected tile(row: AppTile): TemplateResult {
    const { name, subject, description, meta } = row;
    const content = html`
      <span class="subject">${name}</span>
      <span class="size">${description}</span>
      <span class="line name">${subject}</span>
      ${meta.installText ? html`<span class="btn btn-normal">${meta.installText}</span>` : nothing}`;
    return html`
      <div class="tile-details-holder isread">
        <span class="tile-icon-container"><span class="tile-icon ${meta.iconClass}"></span></span>
        ${row.hasPage ? this.pageLink(row, content) : downloadLink(row, content)}
      </div>`;
  }

  private pageLink(row: AppTile, content: TemplateResult): TemplateResult {
    const folder = App.Globals.route?.folder;
    const address = routeText({ module: ModuleNames.Apps, folder, action: ModuleAction.View, guid: row.guid });
    return html`
      <a class="content-container tile-link" href="#${address}" aria-current=${row.meta.isSelected ? 'true' : nothing}
        @click=${(event: Event) => this.onClickTile(row, event)}>${content}</a>`;
  }
}

const downloadLink = ({ link }: AppTile, content: TemplateResult) =>
  html`<a class="content-container tile-link" href=${link} target="_blank" rel="external noopener">${content}</a>`;
