/*
 * Builds the full-page design view around a document preview that it requests over the event bus
 * and that sends its pages back the same way. When the pages arrive, a controller for the design
 * and a layer that draws on the pages are created, and loading starts. Changes go through the
 * controller, whose callback redraws the panel and then the pages. Unsaved work is tracked in the
 * global flag App.isEsignDesignChanges, which the leave guard reads and a completed save clears.
 * Closing publishes the preview's close event, and the view ends by listening to that same event.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleSubAction, type RouteRecord } from '#app/routing/route';
import { addSlices, store } from '#app/store';
import { vent } from '#base/bus';
import { bareGuid, isSameGuid } from '#base/guid';
import { Latest } from '#base/Latest';
import { Locale } from '#locale/Locale';
import { supportsDesignMode } from '#model/files/attachmentRules';
import { FileUtils } from '#model/files/FileUtils';
import type { DocumentToSign } from '#model/signing/DocumentToSign';
import { type LeaveGuard, setLeaveGuard } from '#view/leaving/leaveGuard';
import { onReconnect } from '#view/onReconnect';
import { Presenter } from '#view/Presenter';
import { askToSaveDesign } from '#widgets/files/draft/askToSaveDesign';
import type { PageSurface } from '#widgets/PageSurface';
import type { Levels } from './Design';
import { DnDController } from './DnDController';
import { hideFullScreenContainer, showFullScreenContainer } from './fullScreenContainer';
import './EsignatureDesignViewPresenter.css';
import { EsignaturePlaceholderController } from './EsignaturePlaceholderController';
import { esignatureSlice, resetEsignature } from './esignatureSlice';
import { DesignPages, type PagesHost } from './pages/DesignPages';
import type { BoxKind } from './pages/designBox';
import { addTagTooltips, esignatureDesignContactList } from './panel/EsignatureDesignContactList';
import { esignatureDesignSigningOrder, type OrderHost } from './panel/EsignatureDesignSigningOrder';
import { cornerChooser, panel, senderDetails, switchRow } from './panel/panelParts';
import { pickDeadline } from './pickDeadline';

export interface DesignRequest {
  file: DocumentToSign;
  recipients: string[];
  /** The design has a browser window of its own. */
  singleMode?: boolean | undefined;
}

/**
 * The sub-action is left out of the key, so a route that differs only there counts as the same
 * item and does not close the view.
 */
const itemOf = ({ module, action, guid }: RouteRecord) => [module, action, bareGuid(guid ?? '')].join('/');

/** The full-page view in which a sender prepares one document. It lives as long as its preview window. */
export class EsignatureDesignViewPresenter extends Presenter implements PagesHost, OrderHost, LeaveGuard {
  readonly signatories: readonly string[];
  /**
   * Field initializers run once super() has returned, so the base class has already set root here.
   */
  readonly dnd = new DnDController(this.root);
  chosenSigner: string | undefined;
  private readonly lifetime = new AbortController();
  /**
   * Has to be read before the full-screen container and the template appear, because either may
   * move the focus. onDestroy gives the focus back to this element.
   */
  private readonly opener = document.activeElement;
  private readonly mayPlaceBoxes: boolean;
  /** Both exist once the preview has laid out its pages. */
  private controller: EsignaturePlaceholderController | undefined;
  private pages: DesignPages | undefined;
  private readonly leaving = new Latest();
  /** In a narrow window the panel is a drawer below the pages. */
  private isDrawerOpen = true;

  constructor(
    root: HTMLElement,
    private readonly request: DesignRequest,
  ) {
    super(root, { state: ({ esignature }) => esignature });
    const { file, recipients } = request;
    // Drops repeated addresses and keeps the order of first appearance: a, b, a becomes a, b. The
    // comparison is exact, so two spellings of one address remain two signatories.
    this.signatories = [...new Set(recipients)];
    this.mayPlaceBoxes = App.portalPermissionsManager.isESignatureInPlaceEnabled && supportsDesignMode(file);
    // The slice must be in the store before the first render, since the deadline panel reads its
    // state from there.
    addSlices({ esignature: esignatureSlice });
    resetEsignature(file.guid, file.eSignatureDeadline || null);
    // The flag is global, so a value left from elsewhere would make an untouched design look
    // changed and bring up the question on leaving.
    App.isEsignDesignChanges = false;

    // Taken once at opening. Later routes are compared with this one, and the first that leads to
    // another item closes the view.
    const item = itemOf(App.Globals.route ?? {});
    const destroy = () => this.destroy();
    vent.on('pdfviewer:pages', this.onPages, this);
    vent.on('esignature:design:save', () => this.save(true), this);
    vent.on('app:on:route', (route) => itemOf(route) === item || this.close(), this);
    vent.on('usercontacts:update', this.update, this);
    vent.on('pdfviewer:close', destroy, this);
    vent.on('pdfviewer:close:button:clicked', destroy, this);
    vent.on('preview:attachment:failed', destroy, this);
    this.stops.push(setLeaveGuard(this));
    showFullScreenContainer();
    // Mounting comes after the subscriptions, because onMount requests the preview and its pages
    // arrive as an event that must not be missed.
    this.mount();
  }

  /** Aborted when the view has ended. */
  get signal(): AbortSignal {
    return this.lifetime.signal;
  }

  get hasChanges(): boolean {
    return App.isEsignDesignChanges === true;
  }

  saveLast(): Promise<void> | undefined {
    return this.controller?.saveLast();
  }

  /**
   * Calls `leave` at once if nothing is unsaved, otherwise after the user has answered. It may
   * never be called: a later request can replace this one, or a save can fail.
   */
  async confirmLeave(leave: () => void): Promise<void> {
    const leaveView = () => {
      this.close();
      leave();
    };
    const latest = this.leaving.begin();
    // a save under way may leave nothing to ask about
    await this.controller?.saving;
    if (latest.aborted) return;
    if (!this.hasChanges) return leaveView();
    askToSaveDesign(async (isToSave) => {
      // The view can end while the question is still open. The answer then neither saves nor
      // leaves.
      if (this.signal.aborted) return;
      if (isToSave) await this.save(false);
      // Declining to save leaves and drops the changes. After a save, the view is left only if the
      // flag is down, so a failed save, or a change made during it, keeps the view open with the
      // work intact.
      if (!isToSave || !this.hasChanges) leaveView();
    });
  }

  /** Closes the preview window, and with it this view. Unsaved changes are dropped. */
  close(): void {
    vent.pub('pdfviewer:close');
  }

  announce(text: string): void {
    this.find('.design-news').textContent = text;
  }

  /**
   * Tells whether the focus really arrived: the result is false if the tag is missing or cannot
   * take the focus. The address is escaped because a quote in it would otherwise end the attribute
   * value in the selector.
   */
  focusTag({ email, type }: BoxKind): boolean {
    const tag = this.root.querySelector<HTMLElement>(`.tag[data-email="${CSS.escape(email)}"][data-type="${type}"]`);
    tag?.focus();
    return tag === document.activeElement;
  }

  chooseSigner(email: string | undefined): void {
    this.chosenSigner = email;
    this.update();
  }

  /**
   * Goes through change, so it marks the design as unsaved and does nothing until the design is
   * ready.
   */
  setLevels(levels: Levels): void {
    this.controller?.change({ levels });
  }

  protected override onMount(): void {
    const { file, singleMode = false } = this.request;
    this.stops.push(...addTagTooltips(this.root, this.mayPlaceBoxes));
    // The target is an element of the template, so it must have been rendered by now. The preview
    // replies with "pdfviewer:pages", which onPages handles.
    vent.pub('view:attachment', {
      guid: file.guid,
      fileUtils: new FileUtils({ fileName: file.fileName }),
      target: this.find('.design-document'),
      esign: false,
      signed: false,
      fullscreen: false,
      downloadBase: true,
      isDesignMode: true,
      isSingleMode: singleMode,
      fixedScaleSize: 'page-actual',
    });
  }

  /**
   * The boxes are drawn on the preview's pages, outside this template, so they need a render of
   * their own after each update.
   */
  protected override onUpdated(): void {
    this.pages?.render();
  }

  protected override onDestroy(): void {
    // The abort lets the controller hide the loader if a save is under way. Ending the drag next
    // removes its listeners and stops its scrolling.
    this.lifetime.abort();
    this.dnd.destroy();
    App.isEsignDesignChanges = false;
    hideFullScreenContainer();
    // Comes after the container is hidden. The check is needed because the active element may have
    // been null or not an HTML element.
    if (this.opener instanceof HTMLElement) this.opener.focus();
  }

  private onPages(surface: PageSurface): void {
    const { guid } = this.request.file;
    // The event is shared by all previews, so surfaces for another purpose or another document are
    // ignored.
    if (surface.purpose !== 'design' || !isSameGuid(surface.guid, guid)) return;
    surface.signal.addEventListener('abort', () => this.destroy());
    this.controller = new EsignaturePlaceholderController({
      guid,
      signatories: this.signatories,
      pages: surface.pages,
      signal: this.signal,
      onChange: () => this.update(),
    });
    // Must be assigned before load is called: load reports a change before its first wait, and
    // that update already renders the pages.
    this.pages = new DesignPages(surface, this.controller, this);
    void this.controller.load();
  }

  private async save(shouldClose: boolean): Promise<void> {
    // The deadline is not part of the design and is sent separately, even if the design has no
    // changes or its save fails afterwards.
    vent.pub('attachment:set:deadline', this.request.file.guid, store.getState().esignature.deadline);
    if (!(await this.controller?.save())) return;
    // A change made while the save was under way keeps the view open even for "save and close",
    // since closing would drop it.
    if (!shouldClose || this.hasChanges) this.announce(Locale.ESIGNATURE.DESIGN.SAVED);
    else if (App.singleMode.enabled && App.Globals.route?.subAction === ModuleSubAction.ESignatureDesign)
      window.close();
    else this.close();
  }

  private toggleDrawer(): void {
    this.isDrawerOpen = !this.isDrawerOpen;
    this.update();
  }

  private find(selector: string): HTMLElement {
    // Only for elements that the template always renders, and only after mounting; there is no
    // check for a missing one.
    return this.root.querySelector(selector)!;
  }

  // --- Templates ---

  private get isReady(): boolean {
    // False before the pages arrive, while loading and after a failed load. The save buttons and
    // switches depend on it, so an unloaded design cannot be overwritten.
    return this.controller?.status === 'ready';
  }

  protected template(): TemplateResult {
    const { DESIGN, ESIGN_CONFIRM_SEND } = Locale.ESIGNATURE;
    const { isESignatureSigningOrderEnabled, isESignatureQrCodesEnabled } = App.portalPermissionsManager;
    const { isReady } = this;
    const title = Locale.Trackleaf.MESSAGE_DETAILS_HEADER;
    // The pages exist before the design has loaded, so their presence alone is not enough to offer
    // tags for placing.
    const tagPages = isReady && this.mayPlaceBoxes ? this.pages : undefined;
    // The document element is static and empty here, so lit-html leaves alone what the preview
    // puts into it when the panel renders again.
    return html`
      <main class="EsignatureDesignView">
        <h1 class="visually-hidden">${ESIGN_CONFIRM_SEND.DESIGN}</h1>
        <div class="design-document"></div>
        <section class="design-panel ${this.isDrawerOpen ? '' : 'closed'}" aria-label=${title}>
          <header>
            <h2 class="icon-trackleaf">${title}</h2>
            <button
              class="drawer-toggle actionbtn ${this.isDrawerOpen ? 'icon-down' : 'icon-up'}"
              aria-label=${title}
              aria-expanded=${this.isDrawerOpen}
              @click=${this.toggleDrawer}
            ></button>
          </header>
          ${this.controller?.status === 'failed' ? this.failureBanner() : nothing}
          <div class="design-options">
            ${senderDetails()}
            ${panel(DESIGN.SIGNATORIES, esignatureDesignContactList(this.signatories, tagPages))}
            ${isESignatureSigningOrderEnabled ? this.signingOrderPanel() : nothing}
            ${this.deadlinePanel()}
            ${isESignatureQrCodesEnabled ? this.qrCodePanel() : nothing}
          </div>
          <footer class="toolbar">
            <button class="btn btn-normal" ?disabled=${!isReady} @click=${() => this.save(false)}>${DESIGN.SAVE}</button>
            <button class="btn btn-primary" ?disabled=${!isReady} @click=${() => this.save(true)}>
              ${DESIGN.SAVE_AND_CLOSE}
            </button>
          </footer>
        </section>
        <p id="design-box-keys" hidden>${DESIGN.BOX.KEYS}</p>
        <p class="design-news visually-hidden" role="status"></p>
      </main>`;
  }

  private failureBanner(): TemplateResult {
    // The button and the reconnect hook share this retry. Loading resets the status first, so the
    // banner disappears until the new attempt has also failed.
    const load = () => void this.controller?.load();
    return html`
      <div class="banner error icon-caution" role="alert" ${onReconnect(load)}>
        <span>${Locale.ESIGNATURE.DESIGN.LOAD_FAILED}</span>
        <button class="btn btn-normal" @click=${load}>${Locale.View.RETRY}</button>
      </div>`;
  }

  private signingOrderPanel(): TemplateResult {
    const { SIGNING_PRIORITY } = Locale.ESIGNATURE.DESIGN;
    const levels = this.controller?.design.levels;
    const toggle = switchRow({
      id: 'design-signing-order',
      label: SIGNING_PRIORITY,
      isOn: Boolean(levels),
      isEnabled: this.isReady,
      // Switching off sets the levels to false. Switching on again starts from the levels the
      // saver has loaded, or else from the design's first levels, so an unsaved order is not
      // restored.
      onClick: () => this.controller?.toggleSigningOrder(),
    });
    return panel(SIGNING_PRIORITY, [toggle, levels ? esignatureDesignSigningOrder(levels, this) : nothing]);
  }

  private deadlinePanel(): TemplateResult {
    const { formattedDeadline } = store.getState().esignature;
    const toggle = switchRow({
      id: 'design-deadline',
      label: Locale.ESIGNATURE.DESIGN.DEADLINE,
      detail: formattedDeadline,
      isOn: Boolean(formattedDeadline),
      isEnabled: this.isReady && App.portalPermissionsManager.isESignatureDeadlineEnabled,
      onClick: () => pickDeadline(this.request.file.guid, this.signal),
    });
    return panel(Locale.Trackleaf.ENHANCED_SECURITY_OPTIONS, toggle);
  }

  private qrCodePanel(): TemplateResult {
    const { QRCODE_TL, QRCODE_ENABLE_PLACEMENT } = Locale.ESIGNATURE.DESIGN;
    // False stands for no QR code, and is also used until the controller exists.
    const corner = this.controller?.design.corner ?? false;
    const toggle = switchRow({
      id: 'design-qr-code',
      label: QRCODE_ENABLE_PLACEMENT,
      isOn: corner !== false,
      isEnabled: this.isReady,
      onClick: () => this.pages?.toggleQrCode(),
    });
    return panel(QRCODE_TL.TITLE, [toggle, cornerChooser(corner, (chosen) => this.pages?.putCorner(chosen))]);
  }
}
