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

/** Watches the list's scroll container to request the next page and to report user activity. */
export class InfiniteScroll {
  private isPaused = false;
  private pauseTimer: ReturnType<typeof setTimeout> | undefined;
  private activity: ReturnType<typeof setTimeout> | undefined;
  private nextCheck = 0;
  /** How many times the pending activity event has been postponed. */
  private delays = 0;
  private readonly onScroll = () => {
    this.noticeActivity();
    this.check();
  };

  constructor(private readonly container: HTMLElement) {
    vent.on('list:get:next:page:complete', this.checkSoon, this);
    vent.on('toggle:label:list', this.onToggleLabelList, this);
    this.onToggleLabelList(false);
  }

  destroy(): void {
    vent.destroy(this);
    this.container.removeEventListener('scroll', this.onScroll);
    clearTimeout(this.pauseTimer);
    clearTimeout(this.activity);
    cancelAnimationFrame(this.nextCheck);
  }

  /** Waits a frame, so that the new rows are laid out. */
  private checkSoon(): void {
    this.nextCheck = requestAnimationFrame(() => this.check());
  }

  private onToggleLabelList(isShown: boolean): void {
    if (isShown) this.container.removeEventListener('scroll', this.onScroll);
    else this.container.addEventListener('scroll', this.onScroll, { passive: true });
  }

  private check(): void {
    const { scrollTop, scrollHeight, clientHeight } = this.container;
    const isScrollable = scrollTop > 0 || scrollHeight > clientHeight;
    if (this.isPaused || !isScrollable || scrollTop + nearEnd < scrollHeight - clientHeight) return;
    this.isPaused = true;
    this.pauseTimer = setTimeout(() => {
      this.isPaused = false;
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
