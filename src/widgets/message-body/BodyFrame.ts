import bodyStyle from './BodyFrame.css?inline';

/**
 * Where the text of a message stands: a document of its own inside the page, whose styles and names end at its edge. The
 * place around it keeps even what is fixed to the window.
 */
export class BodyFrame {
  private readonly content: ShadowRoot;

  constructor(place: HTMLElement) {
    const frame = document.createElement('div');
    // whoever copies the page, to print it, gets the text too
    this.content = frame.attachShadow({ mode: 'open', clonable: true });
    this.content.addEventListener('click', (event) => this.onClick(event));
    place.replaceChildren(frame);
  }

  show(body: DocumentFragment | undefined): void {
    const style = document.createElement('style');
    style.textContent = bodyStyle;
    this.content.replaceChildren(...(body ? [style, body] : []));
  }

  /** Links into the program open there, others that begin with "#" lead to a place in the text. */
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
