import { html } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, ModuleNames, routeText } from '#app/routing/route';
import { dateUtils } from '#base/dates/dateUtils';
import type { ListCommand, ListOptions, ListPage } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import type { ListItem } from '#list/rows/ListItem';
import type { CampaignRecord } from '#service/ServiceCampaign';
import { absentModule, InPlacePanel } from './InPlacePanel';

interface PlainRow extends ListItem {
  name: string;
  subject: string;
}

interface PlainModule {
  cmd: ListCommand;
  icon: string;
  row(record: never): PlainRow;
}

/** The modules that the fallback list can fetch rows for. */
const plainModules: Partial<Record<string, PlainModule>> = {
  [ModuleNames.Campaigns]: {
    cmd: 'search:campaigns',
    icon: 'icon-campaign',
    row: ({ guid, name, description = '', created }: CampaignRecord) => ({
      guid,
      name,
      subject: description,
      date: created,
      isRead: true,
    }),
  },
};

/** A read-only fallback list for modules without their own. Shows a placeholder if there is no data source. */
export class PlainList {
  private readonly panel: InPlacePanel | undefined;

  constructor() {
    const module = App.Globals.route?.module ?? '';
    const plain = plainModules[module];
    if (!plain) {
      this.panel = new InPlacePanel(document.getElementById('moduleListEmptyListContainer')!, absentModule(module));
      return;
    }
    App.listFactory.create({
      ...plain,
      ListPresenter: PlainListView,
      refactorList: ({ results = [] }: ListPage) => results.map((record) => plain.row(record as never)),
      supportFolderSelector: true,
      readOnly: true,
    });
  }

  destroy(): void {
    this.panel?.destroy();
    if (!this.panel) App.listFactory.destroy();
  }
}

class PlainListView extends ListPresenter<PlainRow, ListOptions & { icon: string }> {
  protected tile(row: PlainRow) {
    const { module, folder } = App.Globals.route ?? {};
    const address = routeText({ module, folder, action: ModuleAction.View, guid: row.guid });
    const texts = html`
      <span class="line name">${row.name}</span>
      <span class="line subject">${row.subject}</span>
      <time class="line date">${dateUtils.getShortDate(row.date)}</time>`;
    return html`
      <div class="tile-details-holder ${row.isRead ? 'isread' : ''}">
        ${this.tickBox(row, this.options.icon, row.subject)}
        <a class="content-container" href="#${address}" @click=${(event: Event) => this.onClickTile(row, event)}>${texts}</a>
      </div>`;
  }
}
