// These functions are sent to the page as source text, so they can use nothing from outside their own bodies.

/** The first visible match whose text or label contains `text`. A selector continues in a shadow root after ">>>". */
export function find(selector: string, text: string): Element {
  const [outer = '', inner] = selector.split('>>>');
  let elements = [...document.querySelectorAll(outer)];
  if (inner) elements = elements.flatMap((host) => [...(host.shadowRoot?.querySelectorAll(inner) ?? [])]);
  const found = elements.find(
    (element) =>
      `${element.textContent} ${element.getAttribute('aria-label')}`.includes(text) &&
      element.getClientRects().length > 0 &&
      getComputedStyle(element).visibility === 'visible',
  );
  if (!found) throw new Error(`Nothing visible matches ${selector} with "${text}"`);
  return found;
}

/**
 * Returns the point at which to click the element. Until `endClick`, mouse events that miss it are swallowed, since the
 * page may move between this call and the click.
 */
export function beginClick(element: Element): { x: number; y: number } {
  element.scrollIntoView({ block: 'nearest', behavior: 'instant' });
  const { left, top, width, height } = element.getBoundingClientRect();
  const [x, y] = [Math.round(left + width / 2), Math.round(top + height / 2)];
  const topmost = document.elementFromPoint(x, y);
  if (!element.contains(topmost)) throw new Error(`The target is covered by ${topmost?.outerHTML.slice(0, 200)}`);
  if (element.matches(':disabled')) throw new Error('The target is disabled');

  const guard = new AbortController();
  const check = (event: Event) => {
    if (!element.contains(event.target as Node)) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else if (event.type === 'click') guard.abort();
  };
  for (const type of ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click']) {
    addEventListener(type, check, { capture: true, signal: guard.signal });
  }
  Object.assign(window, { clickGuard: guard });
  return { x, y };
}

/** Whether the click reached its element. After a click that loaded another page, there is no guard. */
export function endClick(): boolean {
  const { clickGuard } = window as { clickGuard?: AbortController };
  const isHit = clickGuard?.signal.aborted ?? true;
  clickGuard?.abort();
  return isHit;
}

/** The number of dark pixels in each half of a canvas. */
export function inkOf(element: Element): { top: number; bottom: number } {
  const canvas = element as HTMLCanvasElement;
  const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height);
  const ink = { top: 0, bottom: 0 };
  for (let at = 0; at < data.length; at += 4) {
    const isDark = data[at]! < 160 && data[at + 3] === 255;
    if (isDark) ink[at < data.length / 2 ? 'top' : 'bottom']++;
  }
  return ink;
}
