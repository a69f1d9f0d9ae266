import { html } from 'lit-html';
import { until } from 'lit-html/directives/until.js';
import { App } from '#app/App';
import { Folders, ModuleNames, type RouteOptions, type RouteRecord } from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { bareGuid } from '#base/guid';
import { ChangedItems, type LookedUp } from '#list/loading/ChangedItems';
import { currentListActions } from '#list/rows/currentList';
import { type MessageRow, messageRow } from '#model/messages/messageRow';
import type { MessageListItem } from '#service/messages/MessageRecord';
import type { SearchFilter } from '#service/transport/search';
import type { ListController } from '#view/modules';
import { tellUnloaded } from '#view/onRefusal';
import { MessageListView } from './MessageListView';
import { messageRows, showsRecipients } from './messageRows';

declare module '#base/bus' {
  interface AppEvents {
    /** A message's row was updated, so the home page can update its copy. */
    'glowhall:message:update': [guid: string, row: MessageRow];
  }
}

/** The menus and their actions are not needed for the first rows. */
const loadTileMenu = () => import('#widgets/tile-menu/tileMenu');

/** Creates the list of secure messages and keeps its rows in sync with the service. */
export class MessageListController implements ListController {
  private changes = this.followChanges();

  constructor() {
    vent.on('view:message:on:message:recall:success', this.onRecalled, this);
    vent.on('app:on:route', this.onRoute, this);
    vent.on('message:list:folder:update', () => App.listFactory.updateFolders(), this);
    vent.on('notification:payload:subscription', this.onItemChange, this);
    vent.on('check:message:list:message:status', this.onStatus, this);
    const { Inbox, Sent, Draft, Trash, Archive } = Folders[ModuleNames.Messages]!.byName;
    App.listFactory.create({
      cmd: 'search:messages',
      className: 'MessageListController',
      ListPresenter: MessageListView,
      refactorList: messageRows,
      tileMenu: (row) => html`${until(loadTileMenu().then(({ tileMenu }) => tileMenu(row), tellUnloaded))}`,
      onMoveItems(guids, target, done) {
        if (target) vent.pub('message:move:multiple:messages', guids, target, App.Globals.route?.folder, done);
      },
      supportFolderSelector: true,
      supportPopupMenu: true,
      // in label folders, use the desktop selection menu, which can move messages
      supportDesktopPopupMenu: App.portalPermissionsManager.isLabelsEnabled,
      desktopDisableSupportFolders: [Inbox!, Sent!, Draft!, Trash!, Archive!],
      supportPullDown: true,
      supportAutoRefreshPolling: true,
      supportAutoRefreshPollingTimer: 3,
      supportRefreshByNotification: true,
      notificationTypeName: 'message',
    });
  }

  destroy(): void {
    vent.destroy(this);
    this.changes.destroy();
    App.listFactory.destroy();
  }

  /** Looks for changed messages in the folder of the list. Those that are missing there have left it elsewhere. */
  private followChanges(): ChangedItems<MessageListItem> {
    return new ChangedItems(
      (messageGuids, done) =>
        vent.pub('api:search:messages:single', { filter: { ...shownFolder(), messageGuids } }, done),
      (messages) => this.take(messages),
    );
  }

  /** What is missing in one folder may be in the next. */
  private onRoute(_route: RouteRecord, { hasFolderChanged }: RouteOptions): void {
    if (!hasFolderChanged) return;
    this.changes.destroy();
    this.changes = this.followChanges();
  }

  /** The rows affected by a thread recall are unknown, so the whole list is reloaded. */
  private onRecalled(guid: string, isThread: boolean): void {
    if (isThread) vent.pub('force:refresh:module:list', false, 'recall-message-success');
    else this.onStatus(guid, 'recalled');
  }

  /** `guid` may be an attachment's, in which case its message is refreshed. */
  private onItemChange(guid: string): void {
    const { hashMap, subItemsHashMap } = store.getState().currentList;
    const key = bareGuid(guid);
    const row = hashMap.has(key) ? key : subItemsHashMap.get(key);
    if (row) this.changes.add(row);
  }

  /** Refetches a row whose status or read state lags behind the opened message. */
  private onStatus(guid: string, status: string): void {
    const row = store.getState().currentList.find(bareGuid(guid)) as MessageRow | undefined;
    if (!row || (row.isRead && row.status.toLowerCase() === status)) return;
    void this.changes.lookUp([row.guid]);
  }

  private take(messages: LookedUp<MessageListItem>): void {
    const { currentList } = store.getState();
    const found = [...messages.values()].filter((message) => message !== undefined);
    const rows = found.map((message) => messageRow(message, showsRecipients()));
    const isReadElsewhere = rows.some(({ guid, isRead }) => currentList.find(guid)?.isRead === !isRead);
    currentListActions.updateListItems(rows);

    const missing = shownFolder() ? [...messages.keys()].filter((guid) => !messages.get(guid)) : [];
    const left = missing.filter((guid) => currentList.find(guid));
    if (left.length > 0) vent.pub('list:item:left:folder', ...left);
    if (left.length > 0 || isReadElsewhere) vent.pub('folder:selector:get:counts');
    for (const row of rows) vent.pub('glowhall:message:update', row.guid, row);
  }
}

/** The folder or label that the list shows. Undefined for the archive, which only the legacy API can search. */
function shownFolder(): SearchFilter | undefined {
  let folder: SearchFilter = {};
  vent.pub('get:search:module:list:filter', (filter) => {
    folder = { ...filter, searchCriteria: undefined };
  });
  return folder.types === 'Archive' ? undefined : folder;
}
