import { html, nothing, type TemplateResult } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { watch } from '#app/store';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { failedBanner } from '#view/failedPanel';
import { Presenter } from '#view/Presenter';
import { fileIcon } from '#widgets/files/fileIcon';
import { TrackingListController } from '#widgets/tracking/TrackingListController';
import type { WheelExportRequest } from '#widgets/tracking/TrackingWheelItem';
import { foldingPanel } from '../foldingPanel';
import { spinner } from '../spinner';
import { attachmentGroupOf, hasStatus, isCampaignStarted } from '../store/Campaign';
import { getAttachmentTrackingSummary, getTrackingSummary } from '../store/campaignActions';
import { openCampaign } from '../store/campaignSlice';
import { type TrackingCounts, type TrackingType, trackedTypesOf } from '../store/trackingCounts';
import { CampaignTrackingExport } from './CampaignTrackingExport';
import './EcampaignTrackingPresenter.css';
import { wheelItems } from './wheelItems';

/** What a row of wheels counts: a file, or the message if undefined. */
type Tracked = AttachmentRecord | undefined;

const keyOf = (attachment: Tracked) => attachment?.guid ?? 'message';

/** The wheels of the open campaign's message and files, with their exports. Mounts on construction. */
export class EcampaignTrackingPresenter extends Presenter {
  private readonly guid = openCampaign().guid!;
  // each by `keyOf`
  private readonly wheelLists = new Map<string, TrackingListController>();
  private readonly failed = new Set<string>();
  private readonly exporting = new Set<string>();

  constructor(root: HTMLElement) {
    super(root, { className: 'EcampaignTrackingView', state: ({ campaign }) => campaign });
    // Every start and every end changes the figures. An import into a running campaign does not change its status.
    this.stops.push(
      watch(
        ({ campaign }) => campaign.status,
        () => void this.getCampaignTrackingData(),
      ),
      watch(
        ({ campaign }) => isCampaignStarted(campaign) && campaign.newRecipientsCount,
        (count) => count && void this.getCampaignTrackingData(),
      ),
    );
    this.mount();
    void this.getCampaignTrackingData();
  }

  async getCampaignTrackingData(): Promise<void> {
    const counted = trackedAttachments().filter(countsOf);
    await this.read(undefined, getTrackingSummary(this.guid));
    // The new summary has replaced all counts, and may lack groups that were counted one by one.
    await Promise.all(counted.map((attachment) => this.readMissingCounts(attachment)));
  }

  protected template(): TemplateResult {
    const messagePanel = {
      title: Locale.ECAMPAIGN.MESSAGE_TRACKING,
      isFolded: !isCampaignStarted(openCampaign()),
      action: this.exportAllButton(undefined),
    };
    const attachments = trackedAttachments();
    return html`
      ${foldingPanel(messagePanel, this.wheels(undefined))}
      ${attachments.length > 0 ? html`<h3>${Locale.ECAMPAIGN.ATTACHMENT_TRACKING}</h3>` : nothing}
      ${repeat(attachments, keyOf, (attachment) => this.attachmentPanel(attachment))}`;
  }

  private attachmentPanel(attachment: AttachmentRecord): TemplateResult {
    const panel = {
      title: html`${fileIcon(attachment)}<span>${attachment.fileName}</span>`,
      isFolded: true,
      action: this.exportAllButton(attachment),
      onToggle: () => void this.readMissingCounts(attachment),
    };
    return foldingPanel(panel, this.wheels(attachment));
  }

  private wheels(attachment: Tracked): TemplateResult {
    const key = keyOf(attachment);
    const placeholder = this.failed.has(key)
      ? failedBanner(() => (attachment ? this.readMissingCounts(attachment) : this.getCampaignTrackingData()))
      : spinner(Locale.ECAMPAIGN.LOADING);
    return html`${countsOf(attachment) ? nothing : placeholder}<div data-wheels=${key}></div>`;
  }

  private exportAllButton(attachment: Tracked): TemplateResult {
    const isBusy = this.exporting.has(keyOf(attachment));
    return html`
      <button
        class="export-all actionbtn icon-excel ${isBusy ? 'disabled' : ''}"
        aria-disabled=${isBusy}
        @click=${() => isBusy || this.onExportAll(attachment)}
      >${Locale.ECAMPAIGN.EXPORT_ALL}</button>`;
  }

  protected override onUpdated(): void {
    for (const attachment of [undefined, ...trackedAttachments()]) this.showWheels(attachment);
  }

  protected override onDestroy(): void {
    for (const list of this.wheelLists.values()) list.destroy();
  }

  private showWheels(attachment: Tracked): void {
    const key = keyOf(attachment);
    const $el = this.root.querySelector<HTMLElement>(`[data-wheels="${CSS.escape(key)}"]`)!;
    let list = this.wheelLists.get(key);
    if (list?.root !== $el) {
      list?.destroy();
      list = new TrackingListController({ $el, items: [], listClassName: 'details ecampaign', circleSize: 70 });
      this.wheelLists.set(key, list);
    }
    const onExportClicked = (request: WheelExportRequest) => void exportWheel(request, attachment);
    const shown = list.options.items;
    // The list knows a running export by its item, so a wheel keeps its item when the figures change.
    list.options.items = wheelItems(countsOf(attachment) ?? {}, openCampaign().totalRecipients).map((item) =>
      Object.assign(shown.find(({ type }) => type === item.type) ?? { onExportClicked }, item),
    );
    list.update();
  }

  private async readMissingCounts(attachment: AttachmentRecord): Promise<void> {
    if (countsOf(attachment)) return;
    const group = attachmentGroupOf(openCampaign(), attachment.guid);
    await this.read(
      attachment,
      group ? getAttachmentTrackingSummary(this.guid, group, trackedTypesOf(attachment)) : false,
    );
  }

  private async read(attachment: Tracked, isRead: Promise<boolean> | boolean): Promise<void> {
    this.failed.delete(keyOf(attachment));
    if (!(await isRead)) this.failed.add(keyOf(attachment));
    this.update();
  }

  private async onExportAll(attachment: Tracked): Promise<void> {
    this.exporting.add(keyOf(attachment));
    this.update();
    await CampaignTrackingExport.onExportClicked(openCampaign(), { attachment });
    this.exporting.delete(keyOf(attachment));
    this.update();
  }
}

function trackedAttachments(): AttachmentRecord[] {
  const campaign = openCampaign();
  return (hasStatus(campaign, 'Completed') && campaign.message?.attachments) || [];
}

function countsOf(attachment: Tracked): TrackingCounts | undefined {
  const campaign = openCampaign();
  if (!attachment) return campaign.tracking.messageTracking;
  const counts = campaign.tracking.attachmentTracking?.[attachmentGroupOf(campaign, attachment.guid) ?? ''];
  const tracked: string[] = trackedTypesOf(attachment);
  return counts && Object.fromEntries(Object.entries(counts).filter(([type]) => tracked.includes(type)));
}

async function exportWheel({ attributes, exportMode, onExportFinished }: WheelExportRequest, attachment: Tracked) {
  await CampaignTrackingExport.onExportClicked(openCampaign(), {
    type: attributes.type as TrackingType,
    topTitle: attributes.topTitle,
    isExclusive: exportMode === 'exportButtonExclusive',
    attachment,
  });
  onExportFinished();
}
