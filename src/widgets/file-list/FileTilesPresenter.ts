import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import { Locale } from '#locale/Locale';
import type { FileTileRow } from '#model/files/fileListRow';
import { fileIcon } from '../files/fileIcon';
import { percentBar, type TrackingDetail, trackingDetails } from '../message-tile/trackingDetails';
import './FileTilesPresenter.css';

/** Renders the rows of the Files list and of the e-signature list. */
export abstract class FileTilesPresenter<Row extends FileTileRow> extends ListPresenter<Row, ListOptions> {
  constructor(root: HTMLElement, options: ListOptions, className: string) {
    super(root, { ...options, className: `${className} file-tiles timeline-module` });
  }

  protected abstract getTrackingDetailsList(row: Row): TrackingDetail[];
  /** A further line at the end of the tile. */
  protected note?(row: Row): TemplateResult | typeof nothing;

  protected override tileClass({ meta }: Row): string {
    return `${meta.tileClass} ${meta.isTrackingDisabled ? 'tracking-disabled' : ''}`;
  }

  protected tile(row: Row): TemplateResult {
    const { guid, displayName, subject, size, meta } = row;
    const { module, folder } = App.Globals.route ?? {};
    const lines = html`
      <span class="line name">${displayName}</span>
      <span class="line subject">${subject}</span>
      <time class="line date">${meta.dateFormatted}</time>`;
    return html`
      <div class="tile-details-holder isread">
        ${this.tickBox(row, fileIcon(row.originalData), subject)}
        ${this.tileLink(row, { module, folder, action: ModuleAction.View, guid }, lines)}
        <div class="tile-footer">
          <span class="size">${size}</span>
          ${stateMark(row)}
          ${this.trackingButton(row)}
          ${this.menuButton(row)}
        </div>
        ${meta.tileClass.includes('deleted') ? recalledNote() : nothing}
        ${this.note?.(row)}
      </div>
      ${row.showTrackingDetails ? this.details(row) : nothing}`;
  }

  private trackingButton(row: Row): TemplateResult {
    const { trackingSummaryCaption: caption, trackingSummaryPercentage: percentage } = row.meta;
    return html`
      <button
        class="tracking-summary tracking-region ${percentage === undefined ? 'icon-trackleaf' : ''}"
        aria-expanded=${row.showTrackingDetails === true}
        @click=${(event: Event) => this.onClickTrackingSummary(row, event)}
      ><i class="visually-hidden">${Locale.FileList.TRACKING}</i> ${caption} ${percentBar(percentage)}</button>`;
  }

  private details(row: Row): TemplateResult {
    return trackingDetails(row.guid, this.getTrackingDetailsList(row), () => this.actions.showTracking());
  }
}

const recalledNote = () => html`<p class="recalled-note icon-recall">${Locale.FileList.RECALLED_FILE}</p>`;

function stateMark({ status, attachmentOptions }: FileTileRow): TemplateResult | typeof nothing {
  const { EXPIRED, CONFIDENTIAL, FYEO_SHORT } = Locale.Trackleaf;
  const mark = (icon: string, word: string) => html`<span class="state ${icon}">${word}</span>`;
  if (status === 'expired') return mark('icon-expired', EXPIRED);
  if (attachmentOptions?.fyeoType === 'AccountPassword') return mark('icon-confidential', CONFIDENTIAL);
  return attachmentOptions?.fyeoType === 'UniquePassword' ? mark('icon-lock', FYEO_SHORT) : nothing;
}
