import { App } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import type { ListPage } from '#list/ListOptions';
import { currentListActions } from '#list/rows/currentList';
import type { CampaignRecord } from '#service/ServiceCampaign';
import type { ListController } from '#view/modules';
import { type CampaignListRow, EcampaignListView } from './EcampaignListView';

const refactorList = ({ results = [] }: ListPage): CampaignListRow[] =>
  (results as CampaignRecord[]).map(({ guid, name, status, created }) => ({ guid, name, status, date: created }));

/** Creates the list of the user's campaigns, and keeps the open campaign's status on its tile. */
export class EcampaignListController implements ListController {
  constructor() {
    App.listFactory.create({
      cmd: 'search:campaigns',
      className: 'EcampaignListController',
      ListPresenter: EcampaignListView,
      refactorList,
      moduleDisabled: !App.portalPermissionsManager.isCampaignEnabled,
      readOnly: true,
      supportFolderIndicator: true,
      supportAutoRefreshPolling: true,
      supportAutoRefreshPollingTimer: 1,
    });
    vent.on('campaign:status:change', this.onStatusChange, this);
  }

  destroy(): void {
    vent.destroy(this);
    App.listFactory.destroy();
  }

  private onStatusChange(guid: string, status: string): void {
    const rows = store.getState().currentList.list.flatMap(({ collection }) => collection);
    const row = rows.find((one) => isSameGuid(one.guid, guid));
    if (row) currentListActions.updateListItem(row.guid, { ...row, status } as CampaignListRow);
  }
}
