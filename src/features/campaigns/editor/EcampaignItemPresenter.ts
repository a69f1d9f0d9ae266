import { html, nothing, type TemplateResult } from 'lit-html';
import { watch } from '#app/store';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { failedPanel } from '#view/failedPanel';
import type { ItemOptions } from '#view/modules';
import { Presenter } from '#view/Presenter';
import { RichEditorController } from '#widgets/editor/RichEditorController';
import { foldingPanel } from '../foldingPanel';
import { EcampaignRecipientsPresenter } from '../recipients/EcampaignRecipientsPresenter';
import { EcampaignReportsPresenter } from '../reports/EcampaignReportsPresenter';
import { spinner } from '../spinner';
import { getCampaignStatus } from '../store/campaignActions';
import { EcampaignTrackingPresenter } from '../tracking/EcampaignTrackingPresenter';
import { CampaignPage, type CampaignScreen } from './CampaignPage';
import { campaignForm } from './campaignForm';
import { campaignToolbar } from './campaignToolbar';
import './EcampaignItemPresenter.css';
import { followRow, startStatusPolling } from './runControl';

/** The page of one campaign: its form, its run controls and its three panels. Mounts on construction. */
export class EcampaignItemPresenter extends Presenter implements CampaignScreen {
  private readonly page = new CampaignPage(this);
  private editor: RichEditorController | undefined;
  private recipients: EcampaignRecipientsPresenter | undefined;
  private tracking: EcampaignTrackingPresenter | undefined;
  private reports: EcampaignReportsPresenter | undefined;
  private stopStatusPolling: (() => void) | undefined;
  private isRefreshing = false;

  constructor(root: HTMLElement, { route }: ItemOptions) {
    super(root, { className: 'EcampaignComposeView' });
    vent.pub('init:trackleaf:view');
    vent.pub('trackleaf:hide:view');
    vent.pub('view:campaign:message');
    vent.on('get:compose:guid', (answer) => answer(this.page.campaign.guid), this);
    const opened = this.page.open(route.guid || undefined);
    this.stops.push(
      followRow(this.page),
      watch(
        ({ campaign }) => campaign,
        () => this.update(),
      ),
      watch(
        ({ campaignImports }) => campaignImports,
        () => this.update(),
      ),
    );
    this.mount();
    void opened.then(() => this.takeFocus());
  }

  showBody(content: string, isReadOnly: boolean): void {
    if (this.editor && !isReadOnly) {
      this.editor.setContent(content);
      return;
    }
    const target = this.find('#editorContainer');
    const label = Locale.ECAMPAIGN.Message;
    this.editor?.destroy();
    this.editor = new RichEditorController({ target, content, label, tools: isReadOnly ? [] : undefined });
    this.editor.setReadOnly(isReadOnly);
  }

  getBody(): string {
    return this.editor?.getContent() ?? '';
  }

  /** Continue, Start, Stop and "Delete all" leave the page when they have acted. The heading then takes their focus. */
  override update(): void {
    const hasFocus = () => this.root.contains(document.activeElement);
    const hadFocus = hasFocus();
    super.update();
    if (hadFocus && !hasFocus()) this.focusHeading();
  }

  protected template(): TemplateResult {
    const { phase, error } = this.page.state;
    const banner = html`
      <div class="banner error icon-caution" role="alert">
        <span class="plain-text">${error}</span>
        <button class="btn btn-text" @click=${() => this.page.change({ error: undefined })}>${Locale.View.OK}</button>
      </div>`;
    return html`
      ${error ? banner : nothing}
      ${phase === 'loading' ? spinner(Locale.ECAMPAIGN.LOADING) : nothing}
      ${phase === 'failed' ? failedPanel(() => this.page.load(this.page.campaign.guid!)) : nothing}
      ${phase === 'loading' || phase === 'failed' ? nothing : this.mainBlock()}`;
  }

  private mainBlock(): TemplateResult {
    const { page } = this;
    const { started, ranBefore } = page.flags;
    const { CREATING, CAMPAIGN_DETAILS, REPORTS } = Locale.ECAMPAIGN;
    const details = { title: CAMPAIGN_DETAILS, isFoldable: ranBefore, isFolded: started };
    return html`
      <div class="campaign-main ${started ? 'started' : ''}">
        ${campaignToolbar(page, { isRunning: this.isRefreshing, onClick: () => this.onRefreshClicked() })}
        <div id="trackingContainer"></div>
        ${page.state.phase === 'creating' ? spinner(CREATING) : foldingPanel(details, campaignForm(page))}
        ${ranBefore ? foldingPanel({ title: REPORTS.TITLE }, html`<div id="campaignReports"></div>`) : nothing}
      </div>`;
  }

  protected override onUpdated(): void {
    const { page } = this;
    const { exists, ranBefore, isPolled, isEditing } = page.flags;
    if (!exists || (page.state.phase !== 'open' && page.state.phase !== 'starting')) return;
    const isLocked = () => page.state.phase === 'starting';
    this.recipients ??= new EcampaignRecipientsPresenter(this.find('#campaignRecipients'), { isLocked });
    this.recipients.update();
    this.tracking ??= new EcampaignTrackingPresenter(this.find('#trackingContainer'));
    if (ranBefore) this.reports ??= new EcampaignReportsPresenter(this.find('#campaignReports'));
    this.editor?.setReadOnly(!isEditing);
    this.pollStatus(isPolled);
  }

  protected override onDestroy(): void {
    this.pollStatus(false);
    this.page.close();
    for (const part of [this.editor, this.tracking, this.recipients, this.reports]) part?.destroy();
  }

  /** A new campaign begins at its name. A stored one takes the focus only if the page before has dropped it. */
  private takeFocus(): void {
    if (!this.isMounted) return;
    if (!this.page.flags.exists) this.root.querySelector<HTMLElement>('#campaignName')?.focus();
    else if (document.activeElement === document.body) this.focusHeading();
  }

  private focusHeading(): void {
    this.root.querySelector('h2')?.focus({ preventScroll: true });
  }

  private pollStatus(isPolled: boolean): void {
    if (isPolled) this.stopStatusPolling ??= startStatusPolling(this.page);
    else {
      this.stopStatusPolling?.();
      this.stopStatusPolling = undefined;
    }
  }

  private async onRefreshClicked(): Promise<void> {
    this.isRefreshing = true;
    this.update();
    void this.reports?.getReports();
    // the next poll can be many minutes away
    if (this.page.flags.started) void getCampaignStatus(this.page.campaign.guid!);
    await this.tracking?.getCampaignTrackingData();
    this.isRefreshing = false;
    this.update();
  }

  private find(selector: string): HTMLElement {
    return this.root.querySelector(selector)!;
  }
}
