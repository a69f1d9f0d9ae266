import { App } from '#app/App';
import { vent } from '#base/bus';
import type { ListController } from '#view/modules';
import { SettingsListFooterView } from './SettingsListFooterView';
import { SettingsListView } from './SettingsListView';

export class SettingsListController implements ListController {
  private readonly footer = new SettingsListFooterView(App.Globals.moduleContainerFooter!);

  constructor() {
    App.listFactory.create({
      cmd: 'search:user:settings',
      className: 'SettingsListController',
      ListPresenter: SettingsListView,
      readOnly: true,
      shouldSupportGrouping: false,
      supportInfiniteScroll: false,
      supportFolderIndicator: true,
      throttleTime: 0,
    });
    this.footer.mount();
    vent.pub('api:get:user:settings');
  }

  destroy(): void {
    this.footer.destroy();
    App.listFactory.destroy();
  }
}
