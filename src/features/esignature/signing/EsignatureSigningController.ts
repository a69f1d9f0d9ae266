import { App } from '#app/App';
import { vent } from '#base/bus';
import { isForInputMethod } from '#base/composition';
import { placeholderDimensions } from '#model/signing/geometry';
import type { PageSurface } from '#widgets/PageSurface';
import { displayPosition, placeStyle } from '../boxes/boxLayout';
import { type BoxListener, EsignaturePlaceholderPresenter } from '../boxes/EsignaturePlaceholderPresenter';
import { nextOpenBox, signingBoxes } from './signingBoxes';

type Box = EsignaturePlaceholderPresenter;

/** Within these milliseconds after the user was led on, Enter or Tab was meant for the box before. */
const ledOnTime = 1000;

const sign = () => vent.pub('esignature:sign:in:place:sign');

/** Shows the boxes of a sent document, counts those that the user has filled, and leads from one to the next. */
export class EsignatureSigningController implements BoxListener {
  private readonly boxes: Box[];
  /** The boxes that the user fills, in reading order. */
  private readonly placeholdersToSign: Box[];
  private lastTouched: Box | undefined;
  /** The user has asked to be led to a box. From then on, filling one leads to the next. */
  private isLeading = false;
  private ledOnAt = Number.NEGATIVE_INFINITY;
  private readonly highlightBar = Object.assign(document.createElement('div'), {
    className: 'signature-highlight-bar on-page',
  });

  /** Lives until the surface's signal aborts. */
  constructor(private readonly surface: PageSurface) {
    const { signatures, pages, maySign, signal } = surface;
    this.boxes = signingBoxes(signatures, pages).map((placeholder) => {
      const page = pages[placeholder.page - 1]!;
      const host = page.layer.appendChild(document.createElement('div'));
      const listener = placeholder.isOwn && maySign ? this : undefined;
      return new EsignaturePlaceholderPresenter(host, { placeholder, page, user: placeholder.user, listener });
    });
    for (const box of this.boxes) box.mount();
    this.placeholdersToSign = this.boxes.filter(({ options }) => options.listener);

    vent.on('esignature:focus:next:placeholder', this.onFocusNext, this);
    window.visualViewport?.addEventListener('resize', () => this.keepAboveKeyboard(), { signal });
    signal.addEventListener('abort', () => this.destroy());
    if (this.placeholdersToSign.length > 0) this.publishProgress();
  }

  onTouched(box: Box): void {
    const { placeholder, page } = box.options;
    const { y } = displayPosition(placeholder, page);
    this.lastTouched = box;
    const height = placeholderDimensions[placeholder.type].y;
    this.highlightBar.style.cssText = placeStyle({ x: 0, y }, { x: page.width, y: height });
    box.root.parentElement?.prepend(this.highlightBar);
  }

  onValidChange(box: Box): void {
    this.publishProgress();
    const next = this.isLeading && box.isValid && nextOpenBox(this.placeholdersToSign, box);
    if (!next) return;
    this.ledOnAt = performance.now();
    this.goTo(next);
  }

  onDone(box: Box): void {
    // the focus may have moved on already, when the box became valid
    this.lastTouched = box;
    this.focusNextPlaceholder(sign);
  }

  onKeyDown(event: KeyboardEvent, box: Box): void {
    const { key, shiftKey, altKey, ctrlKey, metaKey } = event;
    if (isForInputMethod(event)) return;
    const isPlain = !(shiftKey || altKey || ctrlKey || metaKey);
    if (isPlain && (key === 'Enter' || key === 'Tab') && performance.now() - this.ledOnAt < ledOnTime) {
      event.preventDefault();
      this.ledOnAt = Number.NEGATIVE_INFINITY;
    } else if (key === 'Enter' && isPlain) {
      event.preventDefault();
      this.onDone(box);
    } else if (key === 'Tab' && (isPlain || shiftKey)) {
      const next = nextOpenBox(this.placeholdersToSign, box, shiftKey);
      // With no other box open, the browser's Tab leads on to the buttons.
      if (!next || next === box) return;
      event.preventDefault();
      this.goTo(next);
    } else if (key === 'Escape') {
      // Tab circles among the open boxes, so this is the keyboard's way out of them, to the buttons below the pages.
      event.preventDefault();
      (document.getElementById('completeEsignButton') ?? this.surface.scroller).focus();
    }
  }

  private publishProgress(): void {
    const totalPlaceholders = this.placeholdersToSign.length;
    const validPlaceholders = this.placeholdersToSign.filter(({ isValid }) => isValid).length;
    const complete = validPlaceholders === totalPlaceholders;
    vent.pub('esignature:sign:in:place:complete', { complete, validPlaceholders, totalPlaceholders });
  }

  private onFocusNext(onNoneLeft?: () => void): void {
    this.isLeading = true;
    this.focusNextPlaceholder(onNoneLeft);
  }

  private focusNextPlaceholder(onNoneLeft?: () => void): void {
    const next = nextOpenBox(this.placeholdersToSign, this.lastTouched);
    if (next) this.goTo(next);
    else onNoneLeft?.();
  }

  private goTo(box: Box): void {
    const { placeholder, page } = box.options;
    const { x, y } = displayPosition(placeholder, page);
    this.onTouched(box);
    vent.pub('pdfviewer:set:page', placeholder.page, x, y);
    // The iOS web view shifts the whole page for its keyboard, and does not shift it back.
    if (App.platform === 'mobile' && App.platformInfo.isIOS) window.scrollTo(0, 0);
    box.focus();
  }

  private keepAboveKeyboard(): void {
    const { activeElement } = document;
    if (this.lastTouched?.root.contains(activeElement)) activeElement?.scrollIntoView({ block: 'nearest' });
  }

  private destroy(): void {
    vent.destroy(this);
    this.highlightBar.remove();
    for (const box of this.boxes) box.destroy();
  }
}
