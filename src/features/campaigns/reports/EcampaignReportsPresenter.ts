/*
 * Shows a button and, below it, a spinner, the table of reports or a banner to try again. The
 * reports live in the store's open campaign, while this class keeps only two flags for requests
 * under way. getReports() serves the first load, the retry from the banner and the refresh after a
 * new report was requested. Rows are built by plain functions, which need nothing from the
 * presenter.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { formatAttachment } from '#model/files/UIAttachment';
import type { CampaignReport } from '#service/ServiceCampaign';
import { failedBanner } from '#view/failedPanel';
import { Presenter } from '#view/Presenter';
import { onDownloadAttachment } from '#widgets/files/download/downloadAttachment';
import { spinner } from '../spinner';
import { getCampaignReports, startCampaignReport } from '../store/campaignActions';
import { openCampaign } from '../store/campaignSlice';
import './EcampaignReportsPresenter.css';

/** Generates, lists and downloads the open campaign's reports. Mounts on construction. */
export class EcampaignReportsPresenter extends Presenter {
  private readonly guid = openCampaign().guid!;
  /**
   * True from the start, because the first render comes before any read. With false it would show
   * the failure banner, as there may be no reports yet.
   */
  private loading = true;
  private isGenerating = false;

  constructor(root: HTMLElement) {
    super(root, { className: 'EcampaignReportsView', state: ({ campaign }) => campaign.reports });
    this.mount();
    void this.getReports();
  }

  async getReports(): Promise<void> {
    this.loading = true;
    this.update();
    await getCampaignReports(this.guid);
    this.loading = false;
    this.update();
  }

  protected template(): TemplateResult {
    return html`
      <button class="btn btn-primary" @click=${this.onGenerateReportClicked}>${Locale.ECAMPAIGN.REPORTS.GENERATE_REPORT}</button>
      ${this.loading ? spinner() : this.reports()}`;
  }

  private reports(): TemplateResult {
    const { reports } = openCampaign();
    // Missing reports mean that the read brought none, so a retry is offered. An empty array is a
    // valid answer, which reportsTable() turns into a text.
    return reports ? reportsTable(reports) : failedBanner(() => this.getReports());
  }

  private async onGenerateReportClicked(): Promise<void> {
    // The button is not disabled during the request, so this check drops further clicks.
    if (this.isGenerating) return;
    this.isGenerating = true;
    const isStarted = await startCampaignReport(this.guid);
    this.isGenerating = false;
    // Without a started report there is neither an alert nor a new read. The flag is already
    // cleared, so the user can try again.
    if (!isStarted) return;
    const { TITLE, TEXT } = Locale.ECAMPAIGN.REPORTS.GENERATE_REPORT_ALERT;
    vent.pub('alert:event', { title: TITLE, text: TEXT });
    // The user may have left the page during the request. The alert is still shown then, but the
    // list is not read.
    if (this.isMounted) await this.getReports();
  }
}

function reportsTable(reports: CampaignReport[]): TemplateResult {
  const { TITLE, DATE, STATUS, NO_REPORTS_FOUND } = Locale.ECAMPAIGN.REPORTS.LIST;
  if (reports.length === 0) return html`<p>${NO_REPORTS_FOUND}</p>`;
  // The status heading spans two columns, because each row has a separate cell for the download
  // button.
  return html`
    <table>
      <thead><tr><th>${TITLE}</th><th>${DATE}</th><th colspan="2">${STATUS}</th></tr></thead>
      <tbody>${reports.map(reportRow)}</tbody>
    </table>`;
}

function reportRow(report: CampaignReport): TemplateResult {
  const { STATUS_IN_PROGRESS, DOWNLOAD } = Locale.ECAMPAIGN.REPORTS.LIST;
  // A report with this status is shown as in progress and has no download. Any other status is
  // shown as the service gives it, with the button.
  const isInProgress = report.status === 'NotStarted';
  const download = html`<button class="actionbtn icon-download" @click=${() => onDownloadReport(report)}>${DOWNLOAD}</button>`;
  return html`
    <tr>
      <td>${report.name}</td>
      <td>${dateUtils.getDateTime(report.startTime)}</td>
      <td>${isInProgress ? STATUS_IN_PROGRESS : report.status}</td>
      <td>${isInProgress ? nothing : download}</td>
    </tr>`;
}

function onDownloadReport({ reportAttachmentGuid: guid, name: fileName }: CampaignReport): void {
  // Without an attachment guid there is nothing to fetch, and the click has no effect.
  if (guid)
    onDownloadAttachment({
      ...formatAttachment({ attachment: { guid, fileName, status: 'completed' } }),
      downloadType: 'normal',
    });
}
