import { PdfPage } from './PdfPage';
import { currentPage, pagesToDraw, type Span } from './pageRules';
import { printPages } from './printPages';
import { openPdf } from './renderer';
import { followSize, innerSize, type Viewer, type ViewerOptions } from './Viewer';
import './viewers.css';
import { type Direction, pageFit, pageZoomStep, scaleFor, type Zoom } from './zoom';

/** Pixels between the edge of the view and the place that it jumps to. */
const edgeGap = 8;

/** Shows a PDF as a column of pages, of which only those near the view are drawn. */
export class PdfPageViewerController implements Viewer {
  readonly pages: PdfPage[] = [];
  pageNum = 1;
  total = 0;
  zoom: Zoom;
  private scale = 1;
  private readonly list = Object.assign(document.createElement('div'), { className: 'pdf-pages' });
  /** Where the pages lie at the present scale. */
  private spans: Span[] = [];
  /** The pages to keep drawn, most urgent first. */
  private wanted: PdfPage[] = [];
  private isDrawing = false;
  /** The scroll position that the viewer set itself, which must not change the current page. */
  private ownScrollTop: number | undefined;

  constructor(protected readonly options: ViewerOptions) {
    this.zoom = options.zoom ?? 'page-width';
    options.signal.addEventListener('abort', () => this.destroy());
  }

  get pageHeight(): number {
    return this.spans[0]?.height ?? 0;
  }

  async render(data: ArrayBuffer): Promise<void> {
    const { scroller, holder, signal, onChange } = this.options;
    const doc = await openPdf(data, signal);
    const first = new PdfPage(await doc.getPage(1));
    signal.throwIfAborted();
    this.total = doc.numPages;
    this.scale = scaleFor(this.zoom, pageFit(first, innerSize(scroller)), 1);
    this.list.style.setProperty('--scale', `${this.scale}`);
    holder.append(this.list);
    this.add([first]);
    onChange();
    await first.draw(this.pixelScale);

    const others = await Promise.all(Array.from({ length: this.total - 1 }, (_, index) => doc.getPage(index + 2)));
    signal.throwIfAborted();
    this.add(others.map((source) => new PdfPage(source)));
    this.scrollSideways(first, 0);
    scroller.addEventListener('scroll', () => this.onScroll(), { signal, passive: true });
    followSize(this.options, () => this.refresh());
    this.drawNearView();
  }

  setZoom(zoom: Zoom): void {
    this.zoom = zoom;
    this.refresh();
    this.options.onChange();
  }

  stepZoom(direction: Direction): void {
    this.setScale(pageZoomStep(this.scale, direction));
    this.setZoom('custom');
  }

  refresh(): void {
    const { scroller } = this.options;
    const page = this.pages[this.pageNum - 1];
    if (page && scroller.clientWidth > 0)
      this.setScale(scaleFor(this.zoom, pageFit(page, innerSize(scroller)), this.scale));
  }

  setPage(wanted: number, x?: number, y?: number): void {
    if (Number.isNaN(wanted) || this.pages.length === 0) return;
    const { scroller, jumpOffset, onChange } = this.options;
    this.pageNum = Math.min(Math.max(wanted, 1), this.pages.length);
    const page = this.pages[this.pageNum - 1]!;
    scroller.scrollTop = page.element.offsetTop + (y ?? 0) * this.scale - (jumpOffset?.() || edgeGap);
    this.ownScrollTop = scroller.scrollTop;
    this.scrollSideways(page, x);
    this.drawNearView();
    onChange();
  }

  pagesForPrint(onPage: (page: number) => void): Promise<Blob[]> {
    const sources = this.pages.map(({ source }) => source);
    return printPages(sources, onPage, this.options.signal);
  }

  private destroy(): void {
    this.wanted = [];
    for (const page of this.pages.splice(0)) page.release();
    this.spans = [];
    this.list.remove();
  }

  // --- Layout ---

  private add(pages: PdfPage[]): void {
    for (const page of pages) {
      this.pages.push(page);
      this.list.append(page.element);
    }
    this.measure();
  }

  private measure(): void {
    this.spans = this.pages.map(({ element }) => ({ top: element.offsetTop, height: element.offsetHeight }));
  }

  private get view(): Span {
    const { scrollTop, clientHeight } = this.options.scroller;
    return { top: scrollTop, height: clientHeight };
  }

  /** Keeps the point at the middle of the view's top edge in its place. */
  private setScale(scale: number): void {
    const { scroller } = this.options;
    const page = this.pages[this.pageNum - 1];
    if (!page) return;
    if (scale !== this.scale) {
      const { element } = page;
      const isAtTop = scroller.scrollTop === 0;
      const x = (scroller.scrollLeft + scroller.clientWidth / 2 - element.offsetLeft) / this.scale;
      const y = (scroller.scrollTop - element.offsetTop) / this.scale;
      this.scale = scale;
      this.list.style.setProperty('--scale', `${scale}`);
      if (!isAtTop) scroller.scrollTop = element.offsetTop + y * scale;
      this.ownScrollTop = scroller.scrollTop;
      scroller.scrollLeft = element.offsetLeft + x * scale - scroller.clientWidth / 2;
      this.scrollSideways(page);
    }
    this.measure();
    this.drawNearView();
  }

  /** Centres a page that fits into the view. A wider one is scrolled to `x`, if that is given. */
  private scrollSideways({ element }: PdfPage, x?: number): void {
    const { scroller } = this.options;
    const spare = scroller.clientWidth - element.offsetWidth;
    if (spare >= 0) scroller.scrollLeft = element.offsetLeft - spare / 2;
    else if (x !== undefined) scroller.scrollLeft = element.offsetLeft + x * this.scale - edgeGap;
  }

  private onScroll(): void {
    const { view } = this;
    if (view.top !== this.ownScrollTop) {
      this.ownScrollTop = undefined;
      const page = currentPage(this.spans, view) ?? this.pageNum;
      const hasChanged = page !== this.pageNum;
      this.pageNum = page;
      if (hasChanged) this.options.onChange();
    }
    this.drawNearView();
  }

  // --- Drawing ---

  private get pixelScale(): number {
    return this.scale * devicePixelRatio;
  }

  private drawNearView(): void {
    // Until all pages are laid out, `render` is drawing the first one itself.
    if (this.pages.length < this.total || this.view.height === 0) return;
    this.wanted = pagesToDraw(this.spans, this.view).map((index) => this.pages[index]!);
    for (const page of this.pages) {
      if (this.wanted.includes(page)) page.cancelUnlessAt(this.pixelScale);
      else page.release();
    }
    if (!this.isDrawing) void this.drawWanted();
  }

  private async drawWanted(): Promise<void> {
    const next = () => this.wanted.find(({ drawnScale }) => drawnScale !== this.pixelScale);
    this.isDrawing = true;
    for (let page = next(); page; page = next()) await page.draw(this.pixelScale);
    this.isDrawing = false;
  }
}
