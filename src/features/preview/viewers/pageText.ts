import type { PDFPageProxy } from 'pdfjs-dist';
import { loadRenderer } from './renderer';

/** The part of the document's tags that this file reads. */
interface Tag {
  children?: Tag[];
  /** "content" refers to the text with this `id`. */
  type?: string;
  id?: string;
}

const contentIds = ({ type, id, children = [] }: Tag): string[] =>
  type === 'content' && id ? [id] : children.flatMap(contentIds);

/**
 * Adds the page's text to `layer`, in reading order, each line where it is drawn. Rejects when `signal` aborts. `layer` is
 * not on the page yet: the renderer measures each piece of text, and the browser would first lay out all those before it.
 */
export async function addPageText(page: PDFPageProxy, layer: HTMLElement, signal: AbortSignal): Promise<void> {
  const { pdfjs } = await loadRenderer();
  signal.throwIfAborted();
  const text = new pdfjs.TextLayer({
    textContentSource: page.streamTextContent({ includeMarkedContent: true }),
    container: layer,
    viewport: page.getViewport({ scale: 1 }),
  });
  signal.addEventListener('abort', () => text.cancel());
  const [tags] = await Promise.all([page.getStructTree(), text.render()]);
  signal.throwIfAborted();
  // Without tags, the order in which the text is drawn is the best guess.
  const parts = new Map(Array.from(layer.querySelectorAll('[id]'), (part) => [part.id, part]));
  for (const id of contentIds(tags ?? {})) {
    const part = parts.get(id);
    if (part) layer.append(part);
  }
}
