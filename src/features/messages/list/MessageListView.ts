import { html } from 'lit-html';
import { App } from '#app/App';
import { Folders, ModuleAction, ModuleNames, type RouteRecord } from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import type { ListOptions } from '#list/ListOptions';
import type { MessageRow } from '#model/messages/messageRow';
import { MessageTilePresenter, type TileFace } from '#widgets/message-tile/MessageTilePresenter';

/** Renders the secure messages of a folder or label. */
export class MessageListView extends MessageTilePresenter<MessageRow> {
  constructor(root: HTMLElement, options: ListOptions) {
    super(root, { ...options, className: 'MessageListView message-module' });
    vent.on('view:message:on:message:read', this.onRead, this);
  }

  private onRead(guid: string, rowGuid: string): void {
    this.actions.setIsRead(guid, rowGuid);
    vent.pub('folder:selector:get:counts');
  }

  override onClickTile(row: MessageRow, event?: Event): void {
    event?.preventDefault();
    vent.pub('folder:selector:counts:updated', { message: 0 });
    const { guid, action } = App.Globals.route ?? {};
    // the route stays the same: only the file that covers the message is in the way
    if (row.guid === guid && action === ModuleAction.View) vent.pub('pdfviewer:close');
    App.setRoute(itemRoute(row));
  }

  protected faceOf(row: MessageRow): TileFace {
    const { type, displayName, subject, date } = row;
    const icon = type === 'recalled' ? 'icon-recall' : portalIcon();
    return { className: 'MessageListItemView', route: itemRoute(row), icon, displayName, subject, date, message: row };
  }
}

function portalIcon(): TileFace['icon'] {
  const { penIcon } = store.getState().portal;
  return penIcon ? html`<img class="pen-icon-img" src=${penIcon} alt="">` : 'icon-secure-email';
}

/** Drafts open in the composer, unless they are in the trash. */
function itemRoute({ guid, method, status }: MessageRow): RouteRecord {
  const { folder } = App.Globals.route ?? {};
  const { Draft, Trash } = Folders[ModuleNames.Messages]?.byName ?? {};
  const isDraft = folder === Draft || (method === 'Sent' && status === 'Draft' && folder !== Trash);
  return { action: isDraft ? ModuleAction.Compose : ModuleAction.View, guid, subAction: null };
}
