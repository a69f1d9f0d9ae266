import { html } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import type { ListOptions } from '#list/ListOptions';
import { Locale } from '#locale/Locale';
import type { AppItem } from '#model/apps/AppDataItem';
import { refactorList } from '#model/apps/appRows';
import type { SearchFilter } from '#service/transport/search';
import type { ListController } from '#view/modules';
import { Presenter } from '#view/Presenter';
import { AppsListView, type AppTile } from './AppsListView';

export class AppsListController implements ListController {
  private readonly footer = new AppsListFooterView(App.Globals.moduleContainerFooter!);

  constructor() {
    App.listFactory.create<ListOptions>({
      cmd: 'search:apps',
      className: 'AppsListController',
      ListPresenter: AppsListView,
      refactorList: appTiles,
      readOnly: true,
      shouldSupportGrouping: false,
      supportInfiniteScroll: false,
      supportFolderSelector: true,
      throttleTime: 0,
    });
    this.footer.mount();
    // The first rows may have come from a stored copy of the settings.
    vent.on('servicesettings', () => vent.pub('refresh:module:list', false, 'app-data'), this);
  }

  destroy(): void {
    vent.destroy(this);
    this.footer.destroy();
    App.listFactory.destroy();
  }
}

/** The list identifies its rows by `guid`, which only an app with a page has. */
const appTiles = (page: { results: AppItem[] }, filter: SearchFilter): AppTile[] =>
  refactorList(page, filter).map((app) => ({ ...app, guid: app.guid ?? app.key, hasPage: app.guid !== undefined }));

class AppsListFooterView extends Presenter {
  private onClickHelpMe(): void {
    App.setRoute({ action: ModuleAction.View, guid: 'help' });
  }

  protected template() {
    return html`
      <div class="AppsListFooterView">
        <button class="btn btn-text icon-question" @click=${this.onClickHelpMe}>${Locale.SettingsList.HELP_ME_CHOOSE}</button>
      </div>`;
  }
}
