import bodyStyle from './BodyFrame.css?inline';

/**
 * Renders a message body in a shadow root, which isolates its styles and ids from the page. The container must use CSS
 * containment to confine fixed-position elements.
 */
export class BodyFrame {
  private readonly content: ShadowRoot;

  constructor(place: HTMLElement) {
    const frame = document.createElement('div');
    this.content = frame.attachShadow({ mode: 'open' });
    this.content.addEventListener('click', (event) => this.onClick(event));
    place.replaceChildren(frame);
  }

  show(body: DocumentFragment | undefined): void {
    const style = document.createElement('style');
    style.textContent = bodyStyle;
    this.content.replaceChildren(...(body ? [style, body] : []));
  }

  /** Scrolls to the target of an in-message anchor. Hash links that contain "/" are app routes and are left alone. */
  private onClick(event: Event): void {
    const inText = ':is(a, area)[href^="#"]:not([href*="/"])';
    const link = event.target instanceof Element && event.target.closest(inText);
    if (!link) return;
    event.preventDefault();
    const place = link.getAttribute('href')!.slice(1);
    if (place)
      this.content.querySelector(`[id="${CSS.escape(place)}"], [name="${CSS.escape(place)}"]`)?.scrollIntoView();
  }
}

/** A copy of the open message's body as it is shown, in a shadow root of its own. Empty if no message is open. */
export function copyShownBody(): HTMLElement {
  const shown = document.querySelector('.msg-body > *')?.shadowRoot?.childNodes ?? [];
  const copy = document.createElement('div');
  copy.attachShadow({ mode: 'open' }).append(...[...shown].map((node) => node.cloneNode(true)));
  return copy;
}
