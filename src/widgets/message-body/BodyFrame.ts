import bodyStyle from './BodyFrame.css?inline';

const quoteFrames = '.vp-quote > div';

/**
 * Renders a message body in a shadow root, which isolates its styles and ids from the page. Each quote in it gets a frame
 * of its own, so that it cannot change the words above it. The container must use CSS containment to confine positioned
 * elements.
 */
export class BodyFrame {
  private readonly content: ShadowRoot;

  constructor(place: HTMLElement) {
    const frame = document.createElement('div');
    this.content = frame.attachShadow({ mode: 'open' });
    this.content.addEventListener('click', (event) => this.onClick(event));
    place.replaceChildren(frame);
  }

  show(body: DocumentFragment | undefined, isQuote = false): void {
    const style = document.createElement('style');
    style.textContent = bodyStyle;
    for (const quote of body?.querySelectorAll<HTMLElement>('.vp-quote:not(.vp-quote *)') ?? []) {
      // Not with a Range: each change to the page updates all that were ever made, and a mail can have thousands of quotes.
      const quoted = quote.ownerDocument.createDocumentFragment();
      while (quote.firstChild) quoted.append(quote.firstChild);
      new BodyFrame(quote).show(quoted, true);
      quote.append(document.createElement('quote-end'));
    }
    // Chrome and Safari select, as all, only that child of a shadow root in which the cursor stands.
    const all = document.createElement('whole-body');
    if (body) all.append(style, body);
    this.content.replaceChildren(all);
    if (isQuote) return;
    // Both also end a triple click at the start of the next line, which would be beyond the message after its last one.
    const nextLine = document.createElement('next-line');
    nextLine.textContent = '\u200b';
    this.content.append(nextLine);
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

/** A copy of the open message's body as it is shown. Undefined if no message is open. */
export function copyShownBody(): Element | undefined {
  const frame = document.querySelector('.msg-body > *');
  return frame?.shadowRoot ? copyFrame(frame) : undefined;
}

/** Copies a frame with its shadow root and those of its quotes, which `cloneNode` leaves out. `addRoot` makes the new ones. */
export function copyFrame(
  frame: Element,
  addRoot = (copy: Element): DocumentFragment => copy.attachShadow({ mode: 'open' }),
): Element {
  const copy = frame.cloneNode() as Element;
  const [content, newContent] = [frame.shadowRoot!, addRoot(copy)];
  for (const node of content.childNodes) newContent.append(node.cloneNode(true));
  const quotes = content.querySelectorAll(quoteFrames);
  for (const [index, quote] of newContent.querySelectorAll(quoteFrames).entries())
    quote.replaceWith(copyFrame(quotes[index]!, addRoot));
  return copy;
}
