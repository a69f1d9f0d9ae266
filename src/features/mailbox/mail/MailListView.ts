import { html, nothing } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, type RouteRecord } from '#app/routing/route';
import type { ListOptions } from '#list/ListOptions';
import { currentFolder } from '#list/loading/folderFilter';
import { Locale } from '#locale/Locale';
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
    const { name, prefix } = this.options.provider;
    const isDocument = row.document && prefix === 'outlook';
    return {
      className: `${name}ListItemView`,
      route: this.itemRoute(row),
      icon: this.iconOf(row),
      displayName,
      subject,
      date: message?.date ?? date,
      action,
      message,
      lastLine: isDocument
        ? html`<p class="document-line state icon-checkmark-circled">${Locale.Lists.DOCUMENT_SIGNATURE_NOTIFICATION}</p>`
        : nothing,
    };
  }

  private iconOf(row: MailListRow): TileFace['icon'] {
    const className = getClassName(row, this.options.provider);
    return className.includes('pen-icon-img') ? html`<img class=${className} src=${row.penIcon} alt="">` : className;
  }

  private itemRoute({ guid, document }: MailListRow): RouteRecord {
    const { View, ViewDocument, Compose } = ModuleAction;
    const isDraft = currentFolder() === this.options.provider.draftFolder;
    if (document) return { action: ViewDocument, guid, subAction: null };
    return { action: isDraft ? Compose : View, guid, subAction: null };
  }
}
