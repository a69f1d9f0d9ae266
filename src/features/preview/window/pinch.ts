import type { Direction } from '../viewers/zoom';

/** Pixels by which the distance of the fingers must change for one zoom step. */
const stepDistance = 50;

/** Turns a two-finger gesture on the scroller into zoom steps. */
export function followPinch(scroller: HTMLElement, onStep: (direction: Direction) => void, signal: AbortSignal): void {
  let last: { fingers: string; distance: number } | undefined;

  const onMove = (event: TouchEvent) => {
    const [one, other, third] = event.touches;
    if (!one || !other || third) {
      last = undefined;
      return;
    }
    // Keeps the scroller still, and the browser from zooming the whole page.
    if (event.cancelable) event.preventDefault();
    const fingers = `${one.identifier} ${other.identifier}`;
    const distance = Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY);
    if (last?.fingers === fingers) {
      if (Math.abs(distance - last.distance) <= stepDistance) return;
      onStep(distance > last.distance ? 'in' : 'out');
    }
    last = { fingers, distance };
  };
  const onEnd = () => {
    last = undefined;
  };

  scroller.addEventListener('touchmove', onMove, { signal, passive: false });
  scroller.addEventListener('touchend', onEnd, { signal });
  scroller.addEventListener('touchcancel', onEnd, { signal });
}
