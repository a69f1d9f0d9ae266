import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, ModuleNames } from '#app/routing/route';
import { dateUtils } from '#base/dates/dateUtils';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import type { ListItem } from '#list/rows/ListItem';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { ServiceUser } from '#service/user/ServiceUser';
import { showNotice } from '../notices';
import './EcampaignListView.css';

export interface CampaignListRow extends ListItem {
  name: string;
  status: string;
}

export class EcampaignListView extends ListPresenter<CampaignListRow, ListOptions> {
  constructor(root: HTMLElement, options: ListOptions) {
    super(root, { ...options, className: 'EcampaignListView' });
  }

  protected override tileClass(): string {
    return 'EcampaignTileView';
  }

  protected tile(row: CampaignListRow): TemplateResult {
    const { guid, name, status, date } = row;
    const { firstName = '', lastName = '' } = ServiceUser.Data.settings ?? {};
    const folder = App.Globals.route?.folder;
    const route = { module: ModuleNames.Campaigns, folder, action: ModuleAction.View, guid };
    const lines = html`
      <span class="line name">${firstName} ${lastName}</span>
      <span class="line subject">${name}</span>
      <span class="line status">${lookUp(Locale.ECAMPAIGN.CAMPAIGN_STATUS, status)}</span>
      <time class="line date">${dateUtils.getShortDate(date)}</time>`;
    return html`
      <div class="tile-details-holder isread">
        ${this.tickBox(row, 'icon-campaign', name)}
        ${this.tileLink(row, route, lines)}
      </div>`;
  }

  override onClickTile(row: CampaignListRow, event?: Event): void {
    if (this.options.moduleDisabled) {
      event?.preventDefault();
      showNotice(Locale.ECAMPAIGN.DISABLED);
    } else super.onClickTile(row, event);
  }
}
