import { App } from '#app/App';
import { vent } from '#base/bus';
import type { ListPage } from '#list/ListOptions';
import type { ListController } from '#view/modules';
import { tileMenu } from '#widgets/tile-menu/tileMenu';
import { ConnectionWatch } from '../accounts';
import { MailActions } from './MailActions';
import { MailListView } from './MailListView';
import { MailRows } from './MailRows';
import { providerOf } from './providers';

/** Creates the mail list of the route's module, Outlook or Gmail. */
export class MailListController implements ListController {
  private readonly provider = providerOf(App.Globals.route ?? {});
  private readonly rows = new MailRows(this.provider);
  private readonly actions = new MailActions(this.provider);
  private readonly connection = new ConnectionWatch(this.provider.prefix);

  constructor() {
    const { provider, actions } = this;
    const { prefix, listName } = provider;
    const reload = () => vent.pub('refresh:module:list', false, 'recall-message-success');
    vent.on('refresh:message:list:event', this.onRefresh, this);
    vent.on('view:message:on:message:recall:success', reload, this);
    for (const source of ['message', prefix] as const)
      vent.on(`${source}:list:folder:update`, () => App.listFactory.updateFolders(), this);
    App.listFactory.create({
      cmd: `search:${prefix}`,
      className: listName,
      ListPresenter: MailListView,
      provider,
      refactorList: (page) => this.refactorList(page),
      tileMenu,
      onMoveItems: (ids, target, done) => actions.onMoveItems(ids, target, done),
      onDeleteItems: (ids) => actions.deleteForever(ids),
      onUnreadOpened: (mailId: string) => actions.onUnreadOpened(mailId),
      supportFolderSelector: true,
      supportPopupMenu: true,
      supportDesktopPopupMenu: true,
      desktopDisableSupportFolders: [],
      supportPullDown: true,
      supportAutoRefreshPolling: true,
      supportAutoRefreshPollingTimer: 1,
      notificationTypeName: 'message',
    });
  }

  destroy(): void {
    vent.destroy(this);
    for (const part of [this.rows, this.actions, this.connection, App.listFactory]) part.destroy();
  }

  private refactorList({ results = [] }: ListPage) {
    if (results.some((entry) => 'connect' in entry)) this.connection.noteDisconnected();
    return this.rows.refactorList(results);
  }

  private onRefresh(): void {
    vent.pub('refresh:module:list', true, `${this.provider.name.toLowerCase()}-refresh`);
    vent.pub('folder:selector:get:counts');
  }
}
