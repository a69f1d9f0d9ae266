import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Folders, ModuleAction, ModuleNames, type RouteRecord, routeText } from '#app/routing/route';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter, type TileView } from '#list/ListPresenter';
import { Locale } from '#locale/Locale';
import { fileLook } from '#model/files/fileLook';
import { isTakenBack, type MessageRow } from '#model/messages/messageRow';
import { messageUtils } from '#model/messages/messageUtils';
import { signNote } from '#model/signing/signNote';
import { attachmentsPopup } from '#widgets/message-tile/attachmentsPopup';
import { stateMark } from '#widgets/message-tile/stateMark';
import { countOf, countText, progressBar, trackingDetails } from '#widgets/message-tile/trackingDetails';
import { hasTileMenu } from '#widgets/tile-menu/rows/rowMenus';

declare module '#list/ListPresenter' {
  interface TileView {
    /** The attachment list is expanded below the tile. */
    areFilesShown?: boolean;
  }
}

/** Renders the secure messages of a folder or label. */
export class MessageListView extends ListPresenter<MessageRow, ListOptions> {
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
    App.setRoute(itemRoute(row));
  }

  // --- Rendering ---

  protected override hasMenu(row: MessageRow): boolean {
    return super.hasMenu(row) && hasTileMenu(row);
  }

  protected override tileClass(row: MessageRow): string {
    const note = signNote(row) ? 'esignable' : '';
    return `mail MessageListItemView ${note} ${isTakenBack(row) ? 'deleted' : ''}`;
  }

  protected tile(row: MessageRow, { areFilesShown }: TileView) {
    const { type, displayName, date, isRead, meta } = row;
    const { module, folder } = App.Globals.route ?? {};
    const subject = row.subject || Locale.Message.NO_SUBJECT;
    const note = signNote(row);
    return html`
      <div class="tile-details-holder ${isRead ? 'isread' : ''} ${type ? `status-${type}` : ''}">
        ${this.tickBox(row, type === 'recalled' ? 'icon-recall' : 'icon-secure-email', subject)}
        <a
          class="content-container"
          href="#${routeText({ module, folder, ...itemRoute(row) })}"
          aria-current=${meta?.isSelected ? 'true' : nothing}
          @click=${(event: Event) => this.onClickTile(row, event)}
        >
          <span class="line name">${displayName}</span>
          <span class="line subject">${subject}</span>
          <time class="line date">${dateUtils.getShortDate(date)}</time>
        </a>
        <div class="tile-footer">
          ${stateMark(row)}
          ${this.filesButton(row, areFilesShown === true)}
          ${this.trackingButton(row)}
          ${this.menuButton(row)}
        </div>
        ${note ? html`<p class="esign-note icon-ribbon-b">${note}</p>` : nothing}
      </div>
      ${areFilesShown ? attachmentsPopup(row, () => this.setView(row, { areFilesShown: false })) : nothing}
      ${row.showTrackingDetails ? this.details(row) : nothing}`;
  }

  private filesButton(row: MessageRow, areFilesShown: boolean): TemplateResult | typeof nothing {
    const { attachments } = row;
    if (attachments.length === 0 || isTakenBack(row)) return nothing;
    const kinds = new Set(attachments.slice(0, 6).map((file) => fileLook(file).extension.toUpperCase()));
    return html`
      <button
        class="attachments-line icon-attachment"
        aria-expanded=${areFilesShown}
        @click=${() => this.setView(row, { areFilesShown: !areFilesShown })}
      >${attachments.length} <i class="visually-hidden">${Locale.Message.SECURE_ATTACHMENTS}:</i> <span class="line">${[...kinds].join(' ')}</span></button>`;
  }

  private trackingButton(row: MessageRow): TemplateResult | typeof nothing {
    const { tracking } = row;
    if (!tracking || hidesTracking(row)) return nothing;
    const { retrieved, recipients } = tracking;
    return html`
      <button
        class="tracking-summary"
        aria-expanded=${row.showTrackingDetails === true}
        @click=${(event: Event) => this.onClickTrackingSummary(row, event)}
      ><i class="visually-hidden">${Locale.Tracking.RETRIEVED}:</i> ${countText(retrieved, recipients)} ${progressBar(retrieved, recipients)}</button>`;
  }

  private details({ guid, tracking }: MessageRow): TemplateResult | typeof nothing {
    if (!tracking) return nothing;
    const { RETRIEVED, REPLIED, FORWARDED } = Locale.Tracking;
    const { recipients: total, retrieved, replied, forwarded } = tracking;
    const lines = [
      { title: RETRIEVED, ...countOf(retrieved, total), timeline: 'rv' },
      { title: REPLIED, ...countOf(replied, total), timeline: 'rp' },
      { title: FORWARDED, ...countOf(forwarded, total), timeline: 'fw' },
    ];
    return trackingDetails(guid, lines, () => this.actions.showTracking());
  }
}

/** Drafts open in the composer, unless they are in the trash. */
function itemRoute({ guid, method, status }: MessageRow): RouteRecord {
  const { folder } = App.Globals.route ?? {};
  const { Draft, Trash } = Folders[ModuleNames.Messages]?.byName ?? {};
  const isDraft = folder === Draft || (method === 'Sent' && status === 'Draft' && folder !== Trash);
  return { action: isDraft ? ModuleAction.Compose : ModuleAction.View, guid, subAction: null };
}

/** True for shredded messages, and for recalled or expired ones unless the user is the sender. */
const hidesTracking = (row: MessageRow) =>
  row.type === 'shredded' || isTakenBack(row) || (row.type === 'expire' && !messageUtils.isMessageOwner(row));
