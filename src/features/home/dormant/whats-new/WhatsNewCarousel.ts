/*
 * Shows one slide at a time and moves on by interval, arrow button or dot. Every change of slide
 * goes through `showSlide`, which stores the index and renders again. Three timers cooperate: one
 * advances the slides, one restarts that after a manual step, and one restarts it after a hover.
 * The index lives outside the class and outlasts each instance, while a route event with an action
 * destroys the instance.
 */
import { html, type TemplateResult } from 'lit-html';
import { classMap } from 'lit-html/directives/class-map.js';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';
import { type Slide, slidesFor } from './slides';
import './WhatsNewCarousel.css';

const ADVANCE_INTERVAL = 12_000;
/** After a hover of more than two seconds the user is probably reading. */
const READING_TIME = 60_000;

/** A new carousel continues where the last one stopped. */
let current = 0;

/** Slides that introduce the product's features, and advance by themselves. Mounts on construction. */
export class WhatsNewCarousel extends Presenter {
  private readonly slides: Slide[];
  private isLeftward = false;
  private pausedAt = 0;
  private advanceTimer: ReturnType<typeof setInterval> | undefined;
  private stepTimer: ReturnType<typeof setTimeout> | undefined;
  private hoverTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(root: HTMLElement, isPartnerMailbox = false) {
    super(root);
    this.slides = slidesFor(isPartnerMailbox);
    // The number of slides varies by user, and a partner mailbox has just one, so an index of 5
    // kept from a longer set would leave no slide active. This must precede `mount`, as the
    // template reads `current`.
    if (current >= this.slides.length) current = 0;
    vent.on('app:on:route', ({ action }) => action && this.destroy(), this);
    this.mount();
    this.start();
  }

  protected template(): TemplateResult {
    const slide = ({ name, content, isImage = false }: Slide, index: number) => {
      const active = index === current;
      return html`
        <div id="slide-${name}" class="slide ${classMap({ active, left: active && this.isLeftward, 'is-image': isImage })}">
          <h3 class="name">${titleOf(name)}</h3>
          ${content}
        </div>`;
    };
    const dot = ({ name }: Slide, index: number) =>
      html`<button ref=${index} class=${index === current ? 'active' : ''} aria-label=${titleOf(name)}></button>`;
    return html`
      <div id="whats-new">
        <div class="slides">
          <button class="close icon-close icon" aria-label=${Locale.Glowhall.CARD.CLEAR}
            @click=${() => vent.pub('glowhall:whatsnew:toggle', true)}></button>
          <div class="slides-container" @pointerenter=${this.pause} @pointerleave=${this.resumeAfterHover}>
            ${this.slides.map(slide)}
          </div>
          <div class="slides-control" @click=${this.onDotBarClick}>${this.slides.map(dot)}</div>
          <div class="buttons">
            <button class="left" @click=${() => this.stepByHand(current - 1, true)}>&lt;</button>
            <button class="right" @click=${() => this.stepByHand(current + 1)}>&gt;</button>
          </div>
        </div>
      </div>`;
  }

  protected override onDestroy(): void {
    // `pause` stops two of the timers and the next line the third; one left running would go on to
    // update a destroyed carousel.
    this.pause();
    clearTimeout(this.hoverTimer);
  }

  private showSlide(index: number, isLeftward = false): void {
    // Adding the length before the remainder keeps a step back from slide 0 positive: with 12
    // slides, -1 becomes 11, and 12 becomes 0.
    current = (index + this.slides.length) % this.slides.length;
    this.isLeftward = isLeftward;
    this.update();
  }

  private start(): void {
    // Several timers can lead here, so the old interval is cleared first and two never run side by
    // side.
    clearInterval(this.advanceTimer);
    this.advanceTimer = setInterval(() => this.showSlide(current + 1), ADVANCE_INTERVAL);
  }

  private pause(): void {
    this.pausedAt = Date.now();
    clearInterval(this.advanceTimer);
    clearTimeout(this.stepTimer);
  }

  private stepByHand(index: number, isLeftward = false): void {
    // Must come before the new timer is set, because `pause` clears `stepTimer`. Restarting takes
    // 12 seconds and the first advance another 12, so the chosen slide stays for about 24 unless a
    // hover intervenes.
    this.pause();
    this.showSlide(index, isLeftward);
    this.stepTimer = setTimeout(() => this.start(), ADVANCE_INTERVAL);
  }

  private resumeAfterHover(): void {
    // Rounding puts the limit at 2.5 seconds: a hover of 2.4 counts as 2 and restarts the interval
    // almost at once, one of 2.5 counts as 3 and waits a minute.
    const seconds = Math.round((Date.now() - this.pausedAt) / 1000);
    clearTimeout(this.hoverTimer);
    this.hoverTimer = setTimeout(() => this.start(), seconds > 2 ? READING_TIME : 1);
  }

  private onDotBarClick({ target }: Event): void {
    const index = (target as Element).getAttribute('ref');
    // A click between the dots has no `ref` and stops the slides without scheduling a restart.
    if (index === null) this.pause();
    else this.stepByHand(Number(index));
  }
}

const titleOf = (name: string) => name.replaceAll('_', ' ');
