import { App } from '#app/App';
import type { ListPage } from '#list/ListOptions';
import type { PageItem } from '#model/apps/AppDataItem';
import type { ListController } from '#view/modules';
import { type AdminListRow, PortalAdminListView } from './PortalAdminListView';

const refactorList = ({ results = [] }: ListPage): AdminListRow[] =>
  (results as PageItem[]).filter(({ disabled }) => !disabled).map((entry) => ({ ...entry, meta: getMeta(entry) }));

const getMeta = ({ icon, guid }: PageItem) => ({
  iconClass: `icon-${icon}`,
  isSelected: guid === App.Globals.route?.guid,
});

/** Creates the list of the administrator's pages. A row only sets the route. */
export class PortalAdminListController implements ListController {
  constructor() {
    App.listFactory.create({
      cmd: 'search:portal:admin:settings',
      className: 'PortalAdminListController',
      ListPresenter: PortalAdminListView,
      refactorList,
      readOnly: true,
      shouldSupportGrouping: false,
      supportInfiniteScroll: false,
      supportFolderIndicator: true,
      throttleTime: 0,
    });
  }

  destroy(): void {
    App.listFactory.destroy();
  }
}
