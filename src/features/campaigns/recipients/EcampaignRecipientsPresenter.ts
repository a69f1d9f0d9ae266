/*
 * Renders the import button, the notes and, on demand, a list of recipients that grows page by
 * page as it is scrolled. The recipients and their totals live in the store's open campaign; this
 * class holds only flags for what is shown or under way. Each handler sets its flags, updates,
 * awaits the store action, clears the flags and updates again. An import is started without
 * waiting for it, and its progress is read back through isImporting(). Adding and removing are
 * both blocked while either runs or the page has locked the recipients.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { guard } from 'lit-html/directives/guard.js';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { failedBanner } from '#view/failedPanel';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { foldingPanel } from '../foldingPanel';
import { spinner } from '../spinner';
import { hasStatus, isCampaignStarted } from '../store/Campaign';
import { getCampaignRecipients, RECIPIENTS_PAGE_SIZE, removeCampaignRecipients } from '../store/campaignActions';
import { isImporting, openCampaign } from '../store/campaignSlice';
import './EcampaignRecipientsPresenter.css';
import { importRecipients } from './importRecipients';

/**
 * The lock is a function, not a value, so that each render and each click asks for its present
 * state.
 */
interface RecipientsOptions extends PresenterOptions {
  /** The campaign is being started, so its recipients must not change. */
  isLocked(): boolean;
}

/** Pixels from the end of the list at which the next page is read. */
const readAhead = 400;

/** Imports, lists and removes the open campaign's recipients. Mounts on construction; the page updates it. */
export class EcampaignRecipientsPresenter extends Presenter<RecipientsOptions> {
  /**
   * Fixed at construction, so a campaign with a guid must be open by then.
   */
  private readonly guid = openCampaign().guid!;
  private showRecipients = false;
  /**
   * Hides the count of the last import once the user does something else here. Choosing a file
   * shows it again.
   */
  private hideNewRecipients = false;
  /**
   * Keeps scrolling or reopening the list from starting a second read beside the one under way.
   */
  private isReading = false;
  /** The next page was asked for, and has not arrived. */
  private isPageMissing = false;
  private isRemoving = false;
  private recallsSentMessages = false;

  constructor(root: HTMLElement, options: RecipientsOptions) {
    super(root, { ...options, className: 'EcampaignRecipientsView' });
    this.mount();
  }

  /**
   * Handlers must check this as well as the template: the buttons are only marked with
   * aria-disabled, which does not stop clicks.
   */
  private get isBusy(): boolean {
    return this.isRemoving || isImporting(this.guid) || this.options.isLocked();
  }

  protected template(): TemplateResult {
    const { Recipients, ADD_RECIPIENTS, VIEW_RECIPIENTS } = Locale.ECAMPAIGN;
    const { isBusy } = this;
    return html`
      <b>${Recipients}</b>
      <div class="toolbar">
        <button class="btn btn-normal icon-plus ${isBusy ? 'disabled' : ''}" aria-disabled=${isBusy} @click=${this.onAddRecipients}>${ADD_RECIPIENTS}</button>
        <button class="actionbtn icon-people" aria-expanded=${this.showRecipients} @click=${this.onViewRecipients}>${VIEW_RECIPIENTS}</button>
        <span role="status">${this.importNote()}</span>
        <input type="file" hidden @change=${this.onFileChosen}>
      </div>
      ${this.unsentNote()}
      ${this.showRecipients ? this.list() : nothing}`;
  }

  private importNote() {
    const { ADDING_RECIPIENTS, RECIPIENTS_IMPORTED } = Locale.ECAMPAIGN;
    const { newRecipientsCount } = openCampaign();
    if (isImporting(this.guid)) return spinner(ADDING_RECIPIENTS);
    if (!newRecipientsCount || this.hideNewRecipients) return nothing;
    return html`<span class="import-note icon-check">${newRecipientsCount} ${RECIPIENTS_IMPORTED}</span>`;
  }

  /** While the campaign runs, everybody may still get the message. */
  private unsentNote() {
    const campaign = openCampaign();
    if (!campaign.totalUnsent || !hasStatus(campaign, 'Completed', 'Stopped', 'Failed')) return nothing;
    const text = fill(Locale.ECAMPAIGN.RECIPIENTS_WITHOUT_COPY, { '%count%': `${campaign.totalUnsent}` });
    return html`<p class="unsent-note icon-caution">${text}</p>`;
  }

  /**
   * With no recipients loaded, the order of the cases matters: a read or import under way gives
   * the spinner, a total above 0 means that the read brought nothing and offers page 1 again, and
   * a total of 0 gives the plain text. Once there are recipients, the list stays visible during
   * later reads.
   */
  private list() {
    const { Recipients, RECIPIENTS_FOUND, NO_RECORDS } = Locale.ECAMPAIGN;
    const campaign = openCampaign();
    const { recipients, totalRecipients } = campaign;
    const isReading = this.isReading || isImporting(this.guid);
    if (recipients.length === 0 && isReading) return spinner();
    if (recipients.length === 0 && totalRecipients > 0) return failedBanner(() => this.readPage(1));
    if (recipients.length === 0) return html`<p class="no-recipients">${NO_RECORDS}</p>`;
    // guard() rebuilds the lines only when the recipients array is another object, which keeps
    // updates of a long list cheap. A changed list must therefore arrive as a new array, not as
    // the old one altered in place.
    return foldingPanel(
      { title: `${totalRecipients} ${RECIPIENTS_FOUND}` },
      html`
        ${hasStatus(campaign, 'Completed') ? nothing : this.removalToolbar()}
        <ul class="recipients-list" tabindex="0" aria-label=${Recipients} @scroll=${this.onScroll}>
          ${guard([recipients], () => recipients.map(({ email }) => html`<li class="line">${email}</li>`))}
        </ul>
        ${this.isPageMissing ? failedBanner(() => this.readNextPage()) : nothing}`,
    );
  }

  private removalToolbar(): TemplateResult {
    const { RECALL_SENT_MESSAGES, DELETE_RECIPIENTS } = Locale.ECAMPAIGN;
    const onTick = ({ target }: Event) => {
      this.recallsSentMessages = (target as HTMLInputElement).checked;
    };
    // The live property is bound, since the checked attribute sets only the initial state of a
    // box.
    const recallBox = html`
      <label><input class="checkbox" type="checkbox" .checked=${this.recallsSentMessages} @change=${onTick}>${RECALL_SENT_MESSAGES}</label>`;
    return html`
      <div class="toolbar">
        ${isCampaignStarted(openCampaign()) ? recallBox : nothing}
        <button class="actionbtn icon-trash-bin ${this.isBusy ? 'disabled' : ''}" aria-disabled=${this.isBusy} @click=${this.onRemoveRecipients}>${DELETE_RECIPIENTS}</button>
      </div>`;
  }

  private onAddRecipients(): void {
    if (this.isBusy) return;
    this.hideNewRecipients = true;
    this.update();
    // Browsers open the file dialog only in response to a user's action, so this runs directly in
    // the click handler, with nothing awaited before it.
    this.root.querySelector<HTMLInputElement>('[type="file"]')?.click();
  }

  private onFileChosen({ target }: Event): void {
    const input = target as HTMLInputElement;
    // Must be read before the value is cleared, because clearing also empties the file list. The
    // File object itself stays usable.
    const file = input.files?.[0];
    // so that the same file can be chosen again
    input.value = '';
    // Another action may have begun while the file dialog was open, so the earlier check is not
    // enough.
    if (!file || this.isBusy) return;
    this.hideNewRecipients = false;
    // The campaign is passed as it is now: the import later compares this status with a fresh one,
    // to notice a stop in between.
    void importRecipients(openCampaign(), file);
  }

  private onViewRecipients(): void {
    // During an import the note stays enabled, so that its result shows when it ends. Otherwise
    // the old count goes away.
    this.hideNewRecipients = !isImporting(this.guid);
    this.showRecipients = !this.showRecipients;
    // readPage() updates by itself. Closing the list, or opening it during a read, needs only the
    // plain update.
    if (this.showRecipients && !this.isReading) void this.readPage(1);
    else this.update();
  }

  private onScroll({ target }: Event): void {
    const { scrollHeight, scrollTop, clientHeight } = target as HTMLElement;
    const { recipients, totalRecipients } = openCampaign();
    // A length that is no multiple of the page size means that the last page was short, so there
    // is no next page to compute. With pages of 100, 200 loaded of 250 leads to another read, but
    // 250 loaded of 260 does not.
    const hasMore = recipients.length < totalRecipients && recipients.length % RECIPIENTS_PAGE_SIZE === 0;
    // For a height of 2000, scrolled by 1300 with 400 visible, 300 pixels remain. That is below
    // the limit, so the next page is read.
    if (hasMore && !this.isReading && scrollHeight - scrollTop - clientHeight < readAhead) void this.readNextPage();
  }

  private readNextPage(): Promise<void> {
    // With pages of 100 and 200 recipients loaded, this asks for page 3. After a failed read the
    // length is unchanged, so a retry asks for the same page.
    return this.readPage(openCampaign().recipients.length / RECIPIENTS_PAGE_SIZE + 1);
  }

  private async readPage(page: number): Promise<void> {
    this.isReading = true;
    this.isPageMissing = false;
    this.update();
    const before = openCampaign().recipients;
    await getCampaignRecipients(this.guid, page);
    this.isReading = false;
    // The same array object after the request means that the store took no new page. Page 1 is
    // left out because list() has its own banner for an empty list.
    this.isPageMissing = page > 1 && openCampaign().recipients === before;
    this.update();
  }

  private async onRemoveRecipients(): Promise<void> {
    if (this.isBusy) return;
    this.hideNewRecipients = true;
    this.isRemoving = true;
    this.update();
    await removeCampaignRecipients(this.guid, { recallMessagesSent: this.recallsSentMessages });
    this.isRemoving = false;
    this.update();
  }
}
