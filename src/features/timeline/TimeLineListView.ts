import { html, nothing, type TemplateResult } from 'lit-html';
import { dateUtils } from '#base/dates/dateUtils';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import type { EventRow } from './eventRow';
import './TimeLineListView.css';

interface TimeLineListOptions extends ListOptions {
  onOpen(row: EventRow): void;
}

const icons: Record<string, string> = {
  MyMessageSent: 'icon-airplane',
  MessageReceived: 'icon-eye',
  MessageReplied: 'icon-reply',
  MessageForwarded: 'icon-forward',
  MessagePrinted: 'icon-print',
  MessageDeleted: 'icon-trash-bin',
  MessageRecalled: 'icon-recall',
  MessageArchived: 'icon-archive',
  AttachmentDownloaded: 'icon-download',
  AttachmentPreviewed: 'icon-eye',
  AttachmentPrinted: 'icon-print',
  AttachmentEsigned: 'icon-ribbon-b',
  AttachmentEsignSent: 'icon-ribbon-note',
  AttachmentEsignDeclined: 'icon-decline',
};

function actionText(trackingType: string): string {
  const text = lookUp(Locale.Notification, trackingType);
  return (typeof text === 'string' && text) || trackingType;
}

/** Renders the user's tracking events. */
export class TimeLineListView extends ListPresenter<EventRow, TimeLineListOptions> {
  constructor(root: HTMLElement, options: TimeLineListOptions) {
    super(root, { ...options, className: 'TimeLineListView' });
  }

  protected override tileClass(): string {
    return 'TimeLineListItemView';
  }

  protected tile(row: EventRow): TemplateResult {
    const { trackingType, name, subject, date, meta } = row;
    return html`
      <div class="tile-details-holder isread">
        ${this.tickBox(row, `${lookUp(icons, trackingType) ?? 'icon-secure-email'} ${trackingType}`, subject)}
        <button
          class="content-container"
          aria-current=${meta?.isSelected ? 'true' : nothing}
          @click=${() => this.options.onOpen(row)}
        >
          <span class="line name">${name}</span>
          <span class="line subject">${subject}</span>
          <span class="line action">${actionText(trackingType)}</span>
          <time class="line date">${dateUtils.getShortDate(date)}</time>
        </button>
      </div>`;
  }
}
