import { vent } from '#base/bus';
import { BaseController } from '#view/BaseController';

/** Milliseconds that the window gets to take its new size after a turn. */
const settleTime = 100;

/** Tracks whether the window is upright, and publishes "orientation:change" when the device is turned. */
export class OrientationController extends BaseController {
  readonly g = { PORTRAIT: 'portrait', LANDSCAPE: 'landscape' } as const;
  current: 'portrait' | 'landscape' = 'landscape';
  /** The window's sides in pixels. */
  size = { long: 0, short: 0 };
  degree: number | false = false;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    super();
    this.check();
    screen.orientation?.addEventListener('change', this.onChange);
  }

  protected override onDestroy(): void {
    screen.orientation?.removeEventListener('change', this.onChange);
    clearTimeout(this.timer);
  }

  private check(): void {
    this.current = innerHeight > innerWidth ? this.g.PORTRAIT : this.g.LANDSCAPE;
    this.size = { long: Math.max(innerWidth, innerHeight), short: Math.min(innerWidth, innerHeight) };
    this.degree = screen.orientation?.angle ?? false;
  }

  private readonly onChange = (): void => {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      this.check();
      vent.pub('orientation:change');
    }, settleTime);
  };
}
