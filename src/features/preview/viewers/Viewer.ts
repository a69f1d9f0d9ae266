import type { OnPrintPage } from './printPages';
import type { Direction, Zoom } from './zoom';

export interface ViewerOptions {
  /** The scrolling container. */
  scroller: HTMLElement;
  /** The element inside the scroller that the viewer fills. */
  holder: HTMLElement;
  /** Ends the viewer and releases all it holds. */
  signal: AbortSignal;
  /** The page, the page count or the zoom has changed. */
  onChange(): void;
  /** Shows what can be read of a damaged document. Nobody should sign a part of one. */
  allowsDamage?: boolean;
  /** Replaces the viewer's own first zoom. */
  zoom?: Zoom | undefined;
  /** Pixels between the scroller's top and the place that `setPage` scrolls to. */
  jumpOffset?(): number;
}

/** What the window needs of a PDF or a picture. */
export interface Viewer {
  /** Counted from 1. */
  readonly pageNum: number;
  readonly total: number;
  readonly zoom: Zoom;
  /** The first page's height on screen, in pixels. */
  readonly pageHeight: number;
  /** Resolves once the content has its place on screen, where it may still be being drawn. Rejects if it can't be shown. */
  render(data: ArrayBuffer): Promise<void>;
  setZoom(zoom: Zoom): void;
  stepZoom(direction: Direction): void;
  /** `x` and `y` are in page units from the page's top left corner. */
  setPage(page: number, x?: number, y?: number): void;
  /** Applies the zoom to the scroller's present size. */
  refresh(): void;
  pagesForPrint(onPage: OnPrintPage): Promise<Blob[]>;
}

/** Goes to a neighbouring page. At either end of the document, the view stays where it is. */
export function turnPage(viewer: Viewer | undefined, step: 1 | -1): void {
  const wanted = (viewer?.pageNum ?? 1) + step;
  if (viewer && wanted >= 1 && wanted <= viewer.total) viewer.setPage(wanted);
}

/** Calls `refresh` whenever the scroller changes its size. */
export function followSize({ scroller, signal }: ViewerOptions, refresh: () => void): void {
  // Deferred, because a refresh can add a scroll bar and so change the observed size again.
  const observer = new ResizeObserver(() => requestAnimationFrame(() => !signal.aborted && refresh()));
  observer.observe(scroller);
  signal.addEventListener('abort', () => observer.disconnect());
}

export const innerSize = ({ clientWidth, clientHeight }: HTMLElement) => ({ width: clientWidth, height: clientHeight });
