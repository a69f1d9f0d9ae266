import { vent } from '#base/bus';

declare module '#base/bus' {
  interface AppEvents {
    /** The labels take the place of the list, or leave it. */
    'toggle:label:list': [isShown: boolean];
  }
}

/** Pixels from the end of the rows at which the next page is asked for. */
const nearEnd = 250;
/** Milliseconds in which the end is reached only once. */
const pause = 200;

/** Watches the place where a list scrolls: asks for the next page in time, and tells that the user is active. */
export class InfiniteScroll {
  private isPaused = false;
  private pauseTimer: ReturnType<typeof setTimeout> | undefined;
  private activity: ReturnType<typeof setTimeout> | undefined;
  private nextCheck = 0;
  /** How often the notice of activity was put off. */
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

  /** The rows that came have yet to be laid out. */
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

  /** A second after a short scroll, and about once a second in a long one. */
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
