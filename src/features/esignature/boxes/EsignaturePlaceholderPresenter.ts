/*
 * Draws one box on a document page with lit-html and tracks whether it is filled correctly.
 * Typing, ticking and a successful fingerprint all end in `setValid`, which redraws the box and
 * tells the listener when validity flips. The portal's permissions choose between a name field and
 * a quick tick, and whether a press asks for the fingerprint. After a failed fingerprint the name
 * field accepts typing until it loses the focus.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import type { PageSize } from '#model/signing/geometry';
import { capitalsOf, getSignatureFullName, getSignatureInitial, isSignatureFullName } from '#model/signing/signerNames';
import type { SignaturePlaceholder } from '#service/attachments/AttachmentRecord';
import type { PersonRecord } from '#service/user/PersonRecord';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { boxStyle } from './boxLayout';
import { boxCaption, boxClass, boxName } from './boxLook';

/** What a box that the user fills reports to its owner. */
export interface BoxListener {
  onTouched(box: EsignaturePlaceholderPresenter): void;
  /**
   * Comes only when validity flips, with `isValid` already holding the new value.
   */
  onValidChange(box: EsignaturePlaceholderPresenter): void;
  /** The user is done with the box and wants to go on. */
  onDone(box: EsignaturePlaceholderPresenter): void;
  onKeyDown(event: KeyboardEvent, box: EsignaturePlaceholderPresenter): void;
}

export interface BoxOptions extends PresenterOptions {
  placeholder: SignaturePlaceholder;
  page: PageSize;
  user: PersonRecord;
  /** Without a listener the box is read-only. */
  listener?: BoxListener | undefined;
}

/** Milliseconds for the device's fingerprint prompt to close and return the focus. */
const promptCloseTime = 500;

/**
 * Both permissions must be on. They are read at each call, so `rearmFingerprint` picks up a
 * change.
 */
const isTouchIdEnabled = (): boolean =>
  App.portalPermissionsManager.isTouchValidationEnabled && App.portalPermissionsManager.isTouchIdEnabled;

/** One box of a sent document: filled by typing, by a tick or by a fingerprint, or read-only. */
export class EsignaturePlaceholderPresenter extends Presenter<BoxOptions> {
  isValid = false;
  private readonly fullName = getSignatureFullName(this.options.user);
  private typed = '';
  /** Pressing the box asks for the fingerprint instead of letting the user type. */
  private useTouchSign = isTouchIdEnabled();
  private focusTimer: ReturnType<typeof setTimeout> | undefined;

  focus(): void {
    this.root.querySelector('input')?.focus({ preventScroll: true });
  }

  protected override onDestroy(): void {
    // A failed fingerprint may have left a timer, which would otherwise still call `focus` after
    // the box is gone.
    clearTimeout(this.focusTimer);
    this.root.remove();
  }

  private setValid(isValid: boolean): void {
    const hasChanged = isValid !== this.isValid;
    this.isValid = isValid;
    // Redraws even if validity stays the same, since the text may have changed. While a name is
    // half typed, each letter redraws the box but the listener hears nothing.
    this.update();
    if (hasChanged) this.options.listener?.onValidChange(this);
  }

  private setTyped(text: string): void {
    this.typed = text;
    this.setValid(isSignatureFullName(text, this.options.user));
  }

  // --- Fingerprint ---

  private askFingerprint(): void {
    // The name field calls this on every press and blank, also while the user may type. A blank
    // must then stay a plain character.
    if (!this.useTouchSign) return;
    // The answer can come after the box is unmounted; it is dropped then.
    App.Device.verifyFingerprint(
      { message: Locale.TOUCHID.ESIGN_MSG },
      () => this.isMounted && this.onTouchSignSuccess(),
      () => this.isMounted && this.onTouchSignFailure(),
    );
  }

  private onTouchSignSuccess(): void {
    // Goes through the same check as typed text, so validity is settled before `onDone` is
    // reported.
    this.setTyped(this.fullName);
    this.options.listener?.onDone(this);
  }

  private onTouchSignFailure(): void {
    // A quick box has no text field to fall back on.
    this.useTouchSign = isQuick();
    // Redraws too: with `useTouchSign` off, the name field loses `readonly` before the focus
    // returns to it.
    this.setTyped('');
    this.focusTimer = setTimeout(() => this.focus(), promptCloseTime);
  }

  /**
   * Runs when the name field loses the focus. The fallback to typing thus lasts for one visit, and
   * the next press can ask for the fingerprint again.
   */
  private rearmFingerprint(): void {
    this.useTouchSign = isTouchIdEnabled();
    this.update();
  }

  // --- Templates ---

  protected template(): TemplateResult {
    const { placeholder, page, listener } = this.options;
    const { type, guid } = placeholder;
    // One press can report twice, by `pointerdown` and by `focusin`, so the listener must bear
    // repetition.
    const onTouched = () => listener?.onTouched(this);
    return html`
      <div
        class="${boxClass(type)} ${listener && type === 'Signature' && isQuick() ? 'in-place-quick' : ''}"
        data-placeholder-id=${guid ?? nothing}
        .style=${boxStyle(placeholder, page)}
        @pointerdown=${onTouched}
        @focusin=${onTouched}
        @keydown=${(event: KeyboardEvent) => listener?.onKeyDown(event, this)}
      >
        ${listener ? html`<span class="box-caption" aria-hidden="true">${boxCaption(type)}</span>${this.field()}` : this.readOnly()}
      </div>`;
  }

  private readOnly(): TemplateResult {
    const { placeholder, user } = this.options;
    const text = placeholder.type === 'Signature' ? this.fullName : getSignatureInitial(user);
    return html`<div class="input-placeholder view-only"><span class="line">${text}</span></div>`;
  }

  private field(): TemplateResult {
    const classes = `input-placeholder ${this.isValid ? 'correct-match' : ''}`;
    if (this.options.placeholder.type === 'Initials') return html`<label class=${classes}>${this.checkbox()}</label>`;
    if (!isQuick()) return html`<div class=${classes}>${this.nameInput()}</div>`;

    const hint = this.isValid ? this.fullName : Locale.ESIGNATURE.DESIGN.PLACEHOLDER.CHECK_TO_SIGN;
    // In a `label`, pressing the text toggles the checkbox. With the fingerprint the text is a
    // button in a plain `div`, so that pressing it asks instead.
    return this.useTouchSign
      ? html`<div class=${classes}>${this.checkbox()}<button class="line" @click=${this.askFingerprint}>${hint}</button></div>`
      : html`<label class=${classes}>${this.checkbox()}<span class="line">${hint}</span></label>`;
  }

  private checkbox(): TemplateResult {
    // `live` compares with the element's real state, which the user's click has already changed,
    // and not with the value drawn last.
    return html`
      <input
        class="checkbox"
        type="checkbox"
        aria-label=${boxName(this.options.placeholder)}
        .checked=${live(this.isValid)}
        @change=${() => this.setValid(!this.isValid)}
      >`;
  }

  /**
   * An empty field is not announced as invalid, although `isValid` is false.
   */
  private nameInput(): TemplateResult {
    return html`
      <input
        type="text"
        autocomplete="off"
        autocorrect="off"
        autocapitalize=${capitalsOf(this.fullName)}
        spellcheck="false"
        enterkeyhint="next"
        aria-label=${boxName(this.options.placeholder)}
        aria-invalid=${this.typed !== '' && !this.isValid}
        placeholder=${Locale.ESIGNATURE.DESIGN.PLACEHOLDER.TYPE_NAME}
        ?readonly=${this.useTouchSign}
        .value=${live(this.typed)}
        @input=${({ target }: Event) => this.setTyped((target as HTMLInputElement).value)}
        @pointerdown=${this.askFingerprint}
        @keydown=${({ key }: KeyboardEvent) => key === ' ' && this.askFingerprint()}
        @blur=${this.rearmFingerprint}
      >`;
  }
}

const isQuick = (): boolean => App.portalPermissionsManager.isESignatureInPlaceQuickEnabled;
