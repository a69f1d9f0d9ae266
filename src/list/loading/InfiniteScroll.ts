import { vent } from '#base/bus';

declare module '#base/bus' {
  interface AppEvents {
    /** Shows or hides the label list, which replaces the module list. */
    'toggle:label:list': [isShown: boolean];
  }
}

/** Distance from the bottom, in pixels, at which the next page is requested. */
const nearEnd = 250;
/** Minimum milliseconds between two next-page requests. */
const pause = 200;

/**
 * Watches the list's scroll container. Reports user activity, and requests the next page whenever the end is near, also
 * if there are too few rows to scroll.
 */
export class InfiniteScroll {
  private isPaused = false;
  /** A check was skipped during the pause. */
  private isCheckDue = false;
  private isLabelListShown = false;
  private readonly resizes = new ResizeObserver(() => this.checkSoon());
  private pauseTimer: ReturnType<typeof setTimeout> | undefined;
  private activity: ReturnType<typeof setTimeout> | undefined;
  private nextCheck = 0;
  /** How many times the pending activity event has been postponed. */
  private delays = 0;
  private readonly onScroll = () => {
    if (this.isLabelListShown) return;
    this.noticeActivity();
    this.check();
  };

  constructor(private readonly container: HTMLElement) {
    vent.on('get:list:complete', this.checkSoon, this);
    vent.on('module:listview:rendered', this.checkSoon, this);
    // a list that has been scrolled to its end gives no further sign
    vent.on('app:resume', this.checkSoon, this);
    vent.on('toggle:label:list', this.onToggleLabelList, this);
    container.addEventListener('scroll', this.onScroll, { passive: true });
    this.resizes.observe(container);
  }

  destroy(): void {
    vent.destroy(this);
    this.container.removeEventListener('scroll', this.onScroll);
    this.resizes.disconnect();
    clearTimeout(this.pauseTimer);
    clearTimeout(this.activity);
    cancelAnimationFrame(this.nextCheck);
  }

  /** Waits a frame, so that the new rows are laid out. */
  private checkSoon(): void {
    cancelAnimationFrame(this.nextCheck);
    this.nextCheck = requestAnimationFrame(() => this.check());
  }

  private onToggleLabelList(isShown: boolean): void {
    this.isLabelListShown = isShown;
    // both lists scroll in the same container
    this.container.scrollTop = 0;
  }

  private check(): void {
    const { scrollTop, scrollHeight, clientHeight } = this.container;
    const isVisible = clientHeight > 0 && !this.isLabelListShown;
    if (!isVisible || scrollTop + nearEnd < scrollHeight - clientHeight) return;
    this.isCheckDue = this.isPaused;
    if (this.isPaused) return;
    this.isPaused = true;
    this.pauseTimer = setTimeout(() => {
      this.isPaused = false;
      if (this.isCheckDue) this.check();
    }, pause);
    vent.pub('list:get:next:page');
  }

  /** Reports activity a second after a short scroll, and about once a second during a long one. */
  private noticeActivity(): void {
    if (this.delays === 5) return;
    this.delays += 1;
    clearTimeout(this.activity);
    this.activity = setTimeout(() => {
      this.delays = 0;
      vent.pub('module:list:extend:auto:refresh');
      vent.pub('extend:api:refresh');
    }, 1000);
  }
}
