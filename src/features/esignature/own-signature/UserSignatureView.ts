/*
 * Shows the stored signature and initials and lets the user replace them, by canvases in the page
 * or, on a small mobile screen, in a separate window. Editors and window both send their picture
 * through `upload`, which remembers the promise so that leaving can wait for it. A stored picture
 * comes back through `onStored`, which ends the drawing and, for a signature, tells the owner.
 * Requests to leave go through `checkForUnsavedChanges`, which asks only if a drawing remains
 * after that wait.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { enterWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { Latest } from '#base/Latest';
import { Locale } from '#locale/Locale';
import { windowAddress } from '#service/session/windowAddress';
import { keepFocus } from '#view/keepFocus';
import { type LeaveGuard, setLeaveGuard } from '#view/leaving/leaveGuard';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import type { PictureKind } from './canvasSizes';
import { kindName } from './kindName';
import { PictureEditor } from './PictureEditor';
import './UserSignatureView.css';
import { UserSignatureWindow } from './UserSignatureWindow';
import type { UploadResult } from './uploadPicture';

interface Options extends PresenterOptions {
  /** Set when the page is a popup that was opened to change this picture. */
  subType: PictureKind | undefined;
  upload(kind: PictureKind, picture: Blob | null): Promise<UploadResult>;
  /** The user has cancelled a drawing window, or stored a new signature. */
  onDone(): void;
}

export const pictureKinds: readonly PictureKind[] = ['signature', 'initials'];

/** Tablets have room to draw in the page; their shorter side has at least this many pixels. */
const tabletSide = 600;

/**
 * A mobile device with a 390 by 844 screen gets the mobile view, since 390 is below 600; one with
 * 820 by 1180 does not. The mode `mobile` decides it whatever the screen.
 */
const isMobileView = () =>
  App.mode === 'mobile' || (App.platformInfo.isMobile && Math.min(screen.width, screen.height) < tabletSide);

/** The page that shows the user's signature and initials and, in design mode, a canvas for each. */
export class UserSignatureView extends Presenter<Options> implements LeaveGuard {
  private readonly editors = { signature: this.createEditor('signature'), initials: this.createEditor('initials') };
  /** The stored pictures as data URLs. */
  private readonly pictures: Partial<Record<PictureKind, string>> = {};
  /**
   * Where there is room, a popup starts with its canvases ready; in the mobile view the
   * constructor opens the drawing window instead.
   */
  private isDesignMode = this.options.subType !== undefined && !isMobileView();
  private popup: UserSignatureWindow | undefined;
  /** The last upload. */
  private saving: Promise<unknown> | undefined;
  private readonly leaving = new Latest();

  constructor(root: HTMLElement, options: Options) {
    super(root, { ...options, className: `UserSignatureView ${options.className ?? ''}` });
    // a popup outlives a change of the route
    if (options.subType) this.guardUnload();
    else this.stops.push(setLeaveGuard(this));
    // Mounting has to wait until `super` has returned, because the template reads `editors` and
    // `pictures`, which are initialised only then.
    this.mount();
    if (options.subType && isMobileView()) this.onPopUp(options.subType);
  }

  private guardUnload(): void {
    const lifetime = new AbortController();
    // The work is registered until the signal is aborted, which the entry in `stops` does.
    enterWork({ isUnsaved: () => this.hasChanges }, lifetime.signal);
    this.stops.push(() => lifetime.abort());
  }

  showPicture(kind: PictureKind, dataUrl: string): void {
    this.pictures[kind] = dataUrl;
    this.update();
  }

  enterView(): void {
    // Closes the drawing window and drops both drawings without a question, so callers that must
    // not lose work go through `confirmLeave`.
    this.popup?.close();
    for (const kind of pictureKinds) this.editors[kind].reset({ isDrawing: false });
  }

  get hasChanges(): boolean {
    // A drawing counts from the press of the draw button, even while its canvas is still empty.
    return this.popup?.hasChanges || pictureKinds.some((kind) => this.editors[kind].isDrawing);
  }

  confirmLeave(leave: () => void): Promise<void> {
    // The drawings are discarded before `leave` runs, so it finds no changes left. If the user
    // declines, neither happens.
    return this.checkForUnsavedChanges(() => {
      this.enterView();
      leave();
    });
  }

  /**
   * The promise settles once `goOn` has run or the question has been put, not when the question is
   * answered.
   */
  async checkForUnsavedChanges(goOn: () => void): Promise<void> {
    const signal = this.leaving.begin();
    // the service may take the drawing, and no answer to the question could undo that
    await this.saving;
    // A later request has taken over, or the view has been destroyed, during the wait.
    if (signal.aborted) return;
    if (!this.hasChanges) {
      goOn();
      return;
    }
    const { TITLE, MESSAGE, CONFIRM, CANCEL } = Locale.SettingsList.USER_SIGNATURE.SAVE_CONFIRM;
    vent.pub('confirm:event', {
      title: TITLE,
      text: MESSAGE,
      confirmText: CONFIRM,
      cancelText: CANCEL,
      owner: this,
      callback: (isConfirmed) => isConfirmed && goOn(),
    });
  }

  override update(): void {
    // Has to be read before rendering, which may remove the focused button. Cancel, for example,
    // vanishes with its drawing, and the focus can then go to the draw button of the same picture.
    const panel = document.activeElement?.closest('.picture');
    keepFocus(
      this.root,
      () => super.update(),
      () => (panel?.isConnected ? panel : this.root).querySelector<HTMLElement>('.draw, .designModeButton')?.focus(),
    );
  }

  protected override onDestroy(): void {
    // Keeps a request that still waits for an upload from going on after the view has gone.
    this.leaving.stop();
    this.popup?.destroy();
  }

  private createEditor(kind: PictureKind): PictureEditor {
    // The callbacks look up `this.editors` only when they run, because the field is still being
    // filled while this method is called.
    return new PictureEditor(kind, {
      upload: (picture) => this.upload(kind, picture),
      onCancel: () => this.editors[kind].reset({ isDrawing: false }),
      onStored: () => this.onStored(kind),
      update: () => this.update(),
    });
  }

  private upload(kind: PictureKind, picture: Blob | null): Promise<UploadResult> {
    const upload = this.options.upload(kind, picture);
    this.saving = upload;
    return upload;
  }

  private onStored(kind: PictureKind): void {
    // The answer to an upload can arrive after the view has been destroyed.
    if (!this.isMounted) return;
    this.editors[kind].reset({ isDrawing: false });
    if (kind === 'signature') this.options.onDone();
  }

  private onPopUp(subType: PictureKind): void {
    this.popup = new UserSignatureWindow({ subType, upload: (picture) => this.upload(subType, picture) });
    // Cancelling ends the visit for either kind, whereas storing does so only for the signature. A
    // close for another reason, or for none, has no further effect.
    this.popup.on('close', (reason?) => {
      if (reason === 'cancel') this.options.onDone();
      else if (reason === 'stored') this.onStored(subType);
    });
    this.popup.show();
  }

  private onDraw(): void {
    if (isMobileView()) this.onPopUp('signature');
    // the add-in's pane is too narrow to draw in
    else if (App.mode === 'o365') window.open(windowAddress(location.hash.slice(1)), '_blank', 'noopener');
    else this.setDesignMode(true);
  }

  private setDesignMode(isOn: boolean): void {
    this.isDesignMode = isOn;
    this.update();
  }

  private onClose(): void {
    // By the time this callback runs, the drawings are gone, so design mode can be left without
    // losing any.
    void this.confirmLeave(() => {
      if (this.options.subType) vent.pub('close:popup:module');
      else this.setDesignMode(false);
    });
  }

  protected template(): TemplateResult {
    const { REPLACE_ADVICE_MOBILE, CLOSE } = Locale.SettingsList.USER_SIGNATURE.MANAGE;
    const { isDesignMode } = this;
    const close = html`<button class="btn btn-normal closeModeButton" @click=${this.onClose}>${CLOSE}</button>`;
    return html`
      <div class="signature-view ${isDesignMode ? '' : 'view-mode'}">
        <div class="pictures">${pictureKinds.map((kind) => this.picture(kind))}</div>
        <p class="advice">${REPLACE_ADVICE_MOBILE}</p>
        <div class="toolbar">
          ${isDesignMode ? nothing : this.drawButtons()}
          ${isDesignMode || this.options.subType ? close : nothing}
        </div>
      </div>`;
  }

  private drawButtons(): TemplateResult {
    const { DRAW_MY_OWN_MOBILE, DRAW_MY_OWN_INITIALS_MOBILE } = Locale.SettingsList.USER_SIGNATURE.MANAGE;
    // Design mode has a canvas for the initials too, so only the mobile view needs a button of
    // their own.
    const initials = html`
      <button class="btn btn-normal" @click=${() => this.onPopUp('initials')}>${DRAW_MY_OWN_INITIALS_MOBILE}</button>`;
    return html`
      <button class="btn btn-primary designModeButton" @click=${this.onDraw}>${DRAW_MY_OWN_MOBILE}</button>
      ${isMobileView() ? initials : nothing}`;
  }

  private picture(kind: PictureKind): TemplateResult {
    const editor = this.editors[kind];
    const [name, source] = [kindName(kind), this.pictures[kind]];
    const stored = html`<div class="stored">${source ? html`<img src=${source} alt=${name}>` : nothing}</div>`;
    // The canvas is inserted as the same element on each render, so what has been drawn on it
    // survives updates.
    return html`
      <div class="picture ${kind}" role="group" aria-label=${name}>
        <p class="title ${this.isDesignMode && !editor.isDrawing ? 'saved icon-check' : ''}">${name}</p>
        ${editor.isDrawing ? editor.canvas.element : stored}
        ${this.isDesignMode ? editor.buttons() : nothing}
      </div>`;
  }
}
