import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import type { RouteRecord } from '#app/routing/route';
import { dateUtils } from '#base/dates/dateUtils';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter, type TileView } from '#list/ListPresenter';
import type { ListItem } from '#list/rows/ListItem';
import { Locale } from '#locale/Locale';
import { fileLook } from '#model/files/fileLook';
import { isTakenBack, type MessageRow } from '#model/messages/messageRow';
import { messageUtils } from '#model/messages/messageUtils';
import { signNote } from '#model/signing/signNote';
import { countText } from '#model/tracking/counts';
import { hasTileMenu } from '../tile-menu/rows/rowMenus';
import { attachmentsPopup } from './attachmentsPopup';
import { stateMark } from './stateMark';
import { countOf, progressBar, trackingDetails } from './trackingDetails';

declare module '#list/ListPresenter' {
  interface TileView {
    /** The attachment list is expanded below the tile. */
    areFilesShown?: boolean;
  }
}

/** What the tile of a row shows. */
export interface TileFace {
  className: string;
  /** Where the tile's link leads, within the current folder. */
  route: RouteRecord;
  /** A class name or a template. */
  icon: string | TemplateResult;
  displayName: string;
  subject: string;
  date: string;
  /** Where the row comes from: a mail provider or a portal. */
  action?: string;
  /** The secure message whose state, files, tracking and signing note the tile shows. */
  message?: MessageRow;
}

/** Base class of the lists of secure messages and of mails. */
export abstract class MessageTilePresenter<
  Row extends ListItem,
  Options extends ListOptions = ListOptions,
> extends ListPresenter<Row, Options> {
  protected abstract faceOf(row: Row): TileFace;

  protected override hasMenu(row: Row): boolean {
    return super.hasMenu(row) && hasTileMenu(row);
  }

  protected override tileClass(row: Row): string {
    const { className, message } = this.faceOf(row);
    if (!message) return `mail ${className}`;
    return `mail ${className} ${signNote(message) ? 'esignable' : ''} ${isTakenBack(message) ? 'deleted' : ''}`;
  }

  protected tile(row: Row, { areFilesShown = false }: TileView): TemplateResult {
    const face = this.faceOf(row);
    const { message, action } = face;
    const { module, folder } = App.Globals.route ?? {};
    const subject = face.subject || Locale.Message.NO_SUBJECT;
    const note = message && signNote(message);
    const hideFiles = () => this.setView(row, { areFilesShown: false });
    const unread = html`<span class="visually-hidden">${Locale.Message.UNREAD}</span>`;
    const lines = html`
      ${row.isRead ? nothing : unread}
      <span class="line name">${face.displayName}</span>
      <span class="line subject">${subject}</span>
      <time class="line date">${dateUtils.getShortDate(face.date)}</time>`;
    return html`
      <div
        class="tile-details-holder ${row.isRead ? 'isread' : ''} ${message?.type ? `status-${message.type}` : ''}"
        fyeotype=${message?.messageOptions?.fyeoType ?? nothing}
      >
        ${this.tickBox(row, face.icon, subject)}
        ${this.tileLink(row, { module, folder, ...face.route }, lines)}
        <div class="tile-footer">
          ${action ? html`<span class="line action">${action}</span>` : nothing}
          ${message ? stateMark(message) : nothing}
          ${message ? this.filesButton(row, message, areFilesShown) : nothing}
          ${message ? this.trackingButton(row, message) : nothing}
          ${this.menuButton(row)}
        </div>
        ${note ? html`<p class="esign-note icon-ribbon-b">${note}</p>` : nothing}
      </div>
      ${message && areFilesShown && hasFiles(message) ? attachmentsPopup(message, hideFiles) : nothing}
      ${message && row.showTrackingDetails ? this.details(message) : nothing}`;
  }

  private filesButton(row: Row, message: MessageRow, areFilesShown: boolean): TemplateResult | typeof nothing {
    const { attachments } = message;
    if (!hasFiles(message)) return nothing;
    const kinds = new Set(attachments.slice(0, 6).map((file) => fileLook(file).extension.toUpperCase()));
    return html`
      <button
        class="attachments-line icon-attachment"
        aria-expanded=${areFilesShown}
        @click=${() => this.setView(row, { areFilesShown: !areFilesShown })}
      >${attachments.length} <i class="visually-hidden">${Locale.Message.SECURE_ATTACHMENTS}:</i> <span class="line">${[...kinds].join(' ')}</span></button>`;
  }

  private trackingButton(row: Row, message: MessageRow): TemplateResult | typeof nothing {
    const { tracking } = message;
    if (!tracking || hidesTracking(message)) return nothing;
    const { retrieved, recipients } = tracking;
    return html`
      <button
        class="tracking-summary tracking-region"
        aria-expanded=${row.showTrackingDetails === true}
        @click=${(event: Event) => this.onClickTrackingSummary(row, event)}
      ><i class="visually-hidden">${Locale.Tracking.RETRIEVED}:</i> ${countText(retrieved, recipients)} ${progressBar(retrieved, recipients)}</button>`;
  }

  private details(message: MessageRow): TemplateResult | typeof nothing {
    const { guid, tracking } = message;
    if (!tracking || hidesTracking(message)) return nothing;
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

const hasFiles = (row: MessageRow) => row.attachments.length > 0 && !isTakenBack(row);

/** True for shredded messages, and for recalled or expired ones unless the user is the sender. */
const hidesTracking = (row: MessageRow) =>
  row.type === 'shredded' || isTakenBack(row) || (row.type === 'expire' && !messageUtils.isMessageOwner(row));
