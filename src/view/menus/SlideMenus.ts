const openDelay = 150;
const closeDelay = 112;
/** A touch that moves no further than this many pixels is a tap. */
const swipeThreshold = 10;

/** Which tile of a list has its menu open. At most one has, and the latest pointer event wins. */
export class SlideMenus {
  private openKey: string | undefined;
  private isOpenedByHover = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private touch: Touch | undefined;

  constructor(private readonly onChange: () => void) {}

  isOpen(key: string): boolean {
    return key === this.openKey;
  }

  open(key: string): void {
    this.show(key);
  }

  close(): void {
    this.show(undefined);
  }

  /** A menu that the pointer opened on its way to the click stays open. */
  toggle(key: string): void {
    this.show(this.isOpen(key) && !this.isOpenedByHover ? undefined : key);
  }

  /** The pointer has reached the tile's menu button. */
  hover(key: string): void {
    if (this.isOpen(key)) return;
    this.close();
    this.after(openDelay, () => {
      this.open(key);
      this.isOpenedByHover = true;
    });
  }

  /** Closes any other menu at once. */
  openSoon(key: string): void {
    if (!this.isOpen(key)) this.close();
    this.after(openDelay, () => this.open(key));
  }

  closeSoon(key: string): void {
    if (this.isOpen(key)) this.after(closeDelay, () => this.close());
  }

  /** Drops a pending opening or closing. The owner must call it when it is destroyed. */
  cancel(): void {
    clearTimeout(this.timer);
  }

  onTouchStart(event: TouchEvent): void {
    this.touch = event.changedTouches[0];
  }

  /** Swiping left opens the menu and swiping right closes it. Short or mostly vertical moves are ignored. */
  onTouchEnd(key: string, event: TouchEvent): void {
    const end = event.changedTouches[0];
    if (!this.touch || !end) return;
    const right = end.pageX - this.touch.pageX;
    if (Math.abs(right) <= swipeThreshold || Math.abs(end.pageY - this.touch.pageY) > Math.abs(right)) return;
    if (right < 0) this.openSoon(key);
    else this.closeSoon(key);
  }

  private show(key: string | undefined): void {
    this.cancel();
    this.isOpenedByHover = false;
    if (key === this.openKey) return;
    this.openKey = key;
    this.onChange();
  }

  private after(delay: number, act: () => void): void {
    this.cancel();
    this.timer = setTimeout(act, delay);
  }
}
