import { copyFrame } from '#widgets/message-body/BodyFrame';

/** Serializes the print view, with the page's styles, as a document for the phone's printer. */
export function deviceDocument(view: HTMLElement): string {
  const page = document.implementation.createHTMLDocument();
  const add = (tag: string, attributes: Record<string, string>, parent: Element = page.head) => {
    const element = parent.appendChild(page.createElement(tag));
    for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, value);
    return element;
  };
  add('meta', { charset: 'utf-8' });
  add('meta', { 'http-equiv': 'Content-Security-Policy', content: "script-src 'none'" });
  for (const { href, ownerNode } of document.styleSheets) {
    if (href) add('link', { rel: 'stylesheet', href });
    else if (ownerNode?.parentNode === document.head) page.head.append(ownerNode.cloneNode(true));
  }
  page.body.className = `${document.body.className} device-print`;
  page.body.append(page.importNode(view, true));
  for (const picture of page.images) picture.src = new URL(picture.getAttribute('src') ?? '', document.baseURI).href;

  // serializing includes no shadow root, so those of the message body are written as declarative ones
  const body = view.querySelector('.print-body > *');
  const writeRoot = (frame: Element) =>
    (add('template', { shadowrootmode: 'open' }, frame) as HTMLTemplateElement).content;
  if (body) page.querySelector('.print-body > *')!.replaceWith(copyFrame(body, writeRoot));
  return `<!doctype html>${page.documentElement.outerHTML}`;
}
