import { html } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, type RouteRecord } from '#app/routing/route';
import type { ListOptions } from '#list/ListOptions';
import { currentFolder } from '#list/loading/folderFilter';
import { MessageTilePresenter, type TileFace } from '#widgets/message-tile/MessageTilePresenter';
import './MailListView.css';
import type { MailProvider } from './MailProvider';
import { getClassName, type MailListRow } from './mailRow';

interface MailListOptions extends ListOptions {
  provider: MailProvider;
  onUnreadOpened(mailId: string): void;
}

/** Renders the mails of a folder or label. */
export class MailListView extends MessageTilePresenter<MailListRow, MailListOptions> {
  constructor(root: HTMLElement, options: MailListOptions) {
    super(root, { ...options, className: `${options.provider.name}ListView message-module` });
  }

  override onClickTile(row: MailListRow, event?: Event): void {
    event?.preventDefault();
    if (!row.isRead) this.options.onUnreadOpened(row.guid);
    App.setRoute(this.itemRoute(row));
  }

  protected faceOf(row: MailListRow): TileFace {
    const { displayName, subject, date, action, message } = row;
    return {
      className: `${this.options.provider.name}ListItemView`,
      route: this.itemRoute(row),
      icon: this.iconOf(row),
      displayName,
      subject,
      date: message?.date ?? date,
      action,
      message,
    };
  }

  private iconOf(row: MailListRow): TileFace['icon'] {
    const className = getClassName(row, this.options.provider);
    return className.includes('pen-icon-img') ? html`<img class=${className} src=${row.penIcon} alt="">` : className;
  }

  private itemRoute({ guid }: MailListRow): RouteRecord {
    const isDraft = currentFolder() === this.options.provider.draftFolder;
    return { action: isDraft ? ModuleAction.Compose : ModuleAction.View, guid, subAction: null };
  }
}
