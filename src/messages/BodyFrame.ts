import { App } from '../app/App';
import { ModuleAction, ModuleNames } from '../app/route';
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
    const link = event.target instanceof Element && event.target.closest('a[href^="#"], area[href^="#"]');
    if (!link) return;
    const [place = '', query] = link.getAttribute('href')!.slice(1).split('?');
    const isMail = query !== undefined && place === `${ModuleNames.Messages}/_/${ModuleAction.Compose}`;
    if (place.includes('/') && !isMail) return;
    event.preventDefault();
    if (isMail) {
      const { to, subject } = Object.fromEntries(new URLSearchParams(query));
      const route = { module: ModuleNames.Messages, folder: null, action: ModuleAction.Compose, guid: null };
      App.setRoute({ ...route, subAction: null }, { ...(to && { to }), ...(subject && { subject }) });
    } else if (place)
      this.content.querySelector(`[id="${CSS.escape(place)}"], [name="${CSS.escape(place)}"]`)?.scrollIntoView();
  }
}
