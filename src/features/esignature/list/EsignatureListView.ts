/*
 * Shows documents for signature as tiles and decides what a click on one does. Rows arrive ready
 * made from `itemRefactor`, so the view only turns their classes, notes and summaries into markup.
 * A click passes the checks for a disabled module and a closed document before anything opens. The
 * tile layout and the normal way of opening come from FileTilesPresenter.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import type { ListOptions } from '#list/ListOptions';
import { Locale } from '#locale/Locale';
import { isOversizedAttachment } from '#model/files/attachmentRules';
import { isOwnAddress } from '#model/people/isOwnAddress';
import { cancelEvent } from '#view/cancelEvent';
import { FileTilesPresenter } from '#widgets/file-list/FileTilesPresenter';
import { fileNotices } from '#widgets/files/fileNotices';
import { viewInSingleMode } from '#widgets/files/preview/otherWindows';
import type { TrackingDetail } from '#widgets/message-tile/trackingDetails';
import './EsignatureListView.css';
import type { EsignatureListRow } from './esignatureRow';

const isOwn = ({ uploadedBy }: EsignatureListRow) => isOwnAddress(uploadedBy);

/** Renders the documents for signature of a folder. */
export class EsignatureListView extends FileTilesPresenter<EsignatureListRow> {
  constructor(root: HTMLElement, options: ListOptions) {
    super(root, options, 'EsignatureListView');
  }

  /**
   * The order matters: in a disabled module even the user's own documents stay closed. Otherwise
   * those who uploaded a document can still open it after it was recalled or deleted, while others
   * get a notice.
   */
  override onClickTile(row: EsignatureListRow, event?: Event): void {
    cancelEvent(event);
    if (this.options.moduleDisabled) vent.pub('alert:event', deactivatedNotice());
    else if (['deleted', 'recalled'].includes(row.status) && !isOwn(row))
      vent.pub('alert:event', fileNotices.documentClosed());
    else this.open(row);
  }

  /** A document that is too large to preview still opens, as a download. */
  private open(row: EsignatureListRow): void {
    // Holds the alert to show, or a falsy value if the size is fine. The alert doesn't end the
    // method.
    const tooLarge = isOversizedAttachment(row.originalData);
    if (tooLarge) vent.pub('alert:event', tooLarge);
    if (App.portalPermissionsManager.isFileViewInAppDisabled) viewInSingleMode(row);
    else {
      // Resets the count in the folder selector only when the document opens in this window, not
      // when it goes to another one.
      vent.pub('folder:selector:counts:updated', { esignature: 0 });
      super.onClickTile(row);
    }
  }

  protected override tileClass(row: EsignatureListRow): string {
    return `EsignatureListItemView ${super.tileClass(row)}`;
  }

  protected override note({ meta }: EsignatureListRow): TemplateResult | typeof nothing {
    // lit-html renders `nothing` as no content at all, so a tile without a note gets no empty
    // paragraph.
    return meta.eSignNote ? html`<p class="esign-note ${noteIcon(meta.tileClass)}">${meta.eSignNote}</p>` : nothing;
  }

  protected getTrackingDetailsList(row: EsignatureListRow): TrackingDetail[] {
    const { SIGNED, PREVIEWED, DOWNLOADED, RECALLED } = Locale.Tracking;
    // Only the status `deleted` hides the figures, and only from others. Whoever uploaded the
    // document still sees its numbers.
    const isRecalled = row.status === 'deleted' && !isOwn(row);
    // Replaces a missing summary with '0'. For a recalled document the percentage is dropped along
    // with the count.
    const count = (value = '0', percentage?: number) => (isRecalled ? { value: RECALLED } : { value, percentage });
    return [
      { title: SIGNED, timeline: 'si', ...count(row.signedSummary, row.signedPercentage) },
      { title: PREVIEWED, timeline: 'pv', ...count(row.previewedSummary, row.previewedPercentage) },
      { title: DOWNLOADED, timeline: 'dl', ...count(row.downloadedSummary, row.downloadedPercentage) },
    ];
  }
}

/**
 * Matches on parts of the class list, with the signed state first. `esigned esignable` gets the
 * check mark, `deadline-passed esignable` the caution sign, and a plain `esignable` the ribbon,
 * because that word doesn't contain `esigned`.
 */
function noteIcon(tileClass: string): string {
  if (tileClass.includes('esigned')) return 'icon-check';
  return /declined|deadline-passed/.test(tileClass) ? 'icon-caution' : 'icon-ribbon-b';
}

function deactivatedNotice(): AlertOptions {
  // Takes the first two paragraphs of the promotional text, with an empty line between them.
  // Further ones are left out.
  const paragraphs = Locale.Lists.PROMO_TEXT.ESignatures.disabled.slice(0, 2).map(({ text }) => text);
  return { title: Locale.ESIGNATURE.DEACTIVATED_TITLE, message: fillHtml(paragraphs.join('<br><br>')) };
}
