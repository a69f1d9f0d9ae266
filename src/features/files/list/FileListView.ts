import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, routeText } from '#app/routing/route';
import { vent } from '#base/bus';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import { Locale } from '#locale/Locale';
import type { FileListRow } from '#model/files/fileListRow';
import { cancelEvent } from '#view/cancelEvent';
import { fileIcon } from '#widgets/files/fileIcon';
import { viewInSingleMode } from '#widgets/files/preview/otherWindows';
import { percentBar, trackingDetails } from '#widgets/message-tile/trackingDetails';
import './FileListView.css';
import { getTrackingDetailsList, openRefusal } from './fileRowRules';

/** Renders the secure files of a folder. */
export class FileListView extends ListPresenter<FileListRow, ListOptions> {
  constructor(root: HTMLElement, options: ListOptions) {
    super(root, { ...options, className: 'FileListView timeline-module' });
  }

  override onClickTile(row: FileListRow, event?: Event): void {
    cancelEvent(event);
    const refusal = openRefusal(row);
    if (refusal) vent.pub('alert:event', refusal);
    else if (App.portalPermissionsManager.isFileViewInAppDisabled) viewInSingleMode(row);
    else {
      vent.pub('folder:selector:counts:updated', { attachment: 0 });
      super.onClickTile(row);
    }
  }

  protected override tileClass({ meta }: FileListRow): string {
    return `${meta.tileClass} ${meta.isTrackingDisabled ? 'tracking-disabled' : ''}`;
  }

  protected tile(row: FileListRow): TemplateResult {
    const { guid, displayName, subject, size, meta } = row;
    const { module, folder } = App.Globals.route ?? {};
    return html`
      <div class="tile-details-holder isread">
        ${this.tickBox(row, fileIcon(row.originalData), subject)}
        <a
          class="content-container"
          href="#${routeText({ module, folder, action: ModuleAction.View, guid })}"
          aria-current=${meta.isSelected ? 'true' : nothing}
          @click=${(event: Event) => this.onClickTile(row, event)}
        >
          <span class="line name">${displayName}</span>
          <span class="line subject">${subject}</span>
          <time class="line date">${meta.dateFormatted}</time>
        </a>
        <div class="tile-footer">
          <span class="size">${size}</span>
          ${stateMark(row)}
          ${this.trackingButton(row)}
          ${this.menuButton(row)}
        </div>
        ${meta.tileClass.includes('deleted') ? recalledNote() : nothing}
      </div>
      ${row.showTrackingDetails ? this.details(row) : nothing}`;
  }

  private trackingButton(row: FileListRow): TemplateResult {
    const { trackingSummaryCaption: caption, trackingSummaryPercentage: percentage } = row.meta;
    return html`
      <button
        class="tracking-summary ${percentage === undefined ? 'icon-trackleaf' : ''}"
        aria-expanded=${row.showTrackingDetails === true}
        @click=${(event: Event) => this.onClickTrackingSummary(row, event)}
      ><i class="visually-hidden">${Locale.FileList.TRACKING}</i> ${caption} ${percentBar(percentage)}</button>`;
  }

  private details(row: FileListRow): TemplateResult {
    return trackingDetails(row.guid, getTrackingDetailsList(row), () => this.actions.showTracking());
  }
}

const recalledNote = () => html`<p class="recalled-note icon-recall">${Locale.FileList.RECALLED_FILE}</p>`;

function stateMark({ status, attachmentOptions }: FileListRow): TemplateResult | typeof nothing {
  const { EXPIRED, CONFIDENTIAL, FYEO_SHORT } = Locale.Trackleaf;
  const mark = (icon: string, word: string) => html`<span class="state ${icon}">${word}</span>`;
  if (status === 'expired') return mark('icon-expired', EXPIRED);
  if (attachmentOptions?.fyeoType === 'AccountPassword') return mark('icon-confidential', CONFIDENTIAL);
  return attachmentOptions?.fyeoType === 'UniquePassword' ? mark('icon-lock', FYEO_SHORT) : nothing;
}
