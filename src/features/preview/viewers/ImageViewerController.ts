import { App } from '#app/App';
import { followSize, innerSize, type Viewer, type ViewerOptions } from './Viewer';
import './viewers.css';
import { type Direction, type Fit, pictureFit, pictureZoomStep, scaleFor, type Zoom } from './zoom';

/** Shows one picture. */
export class ImageViewerController implements Viewer {
  readonly pageNum = 1;
  readonly total = 1;
  zoom: Zoom = 'page-fit';
  private scale = 1;
  private readonly image = new Image();
  private file: Blob | undefined;

  constructor(
    private readonly options: ViewerOptions,
    name: string,
  ) {
    this.image.className = 'preview-picture';
    this.image.alt = name;
  }

  get pageHeight(): number {
    return this.image.offsetHeight;
  }

  async render(data: ArrayBuffer): Promise<void> {
    const { image } = this;
    const { holder, signal } = this.options;
    // The decoder detects the real format. The fixed type keeps the URL from ever being opened as a document.
    this.file = new Blob([data], { type: 'image/png' });
    await new Promise((resolve, reject) => {
      image.onload = resolve;
      image.onerror = reject;
      image.src = URL.createObjectURL(this.file!);
      signal.addEventListener('abort', () => URL.revokeObjectURL(image.src));
    });
    signal.throwIfAborted();
    holder.append(image);
    const onDesktop = this.fit.pageWidthScale > 1 ? 'page-actual' : 'page-fit';
    this.setZoom(App.platformInfo.isMobile ? 'page-width' : onDesktop);
    followSize(this.options, () => this.refresh());
  }

  setZoom(zoom: Zoom): void {
    this.zoom = zoom;
    this.refresh();
    this.options.onChange();
  }

  stepZoom(direction: Direction): void {
    const smallest = App.platformInfo.isMobile ? this.fit.pageWidthScale : undefined;
    this.scale = pictureZoomStep(this.scale, direction, smallest);
    this.setZoom('custom');
  }

  refresh(): void {
    if (!this.image.isConnected || this.options.scroller.clientWidth === 0) return;
    this.scale = scaleFor(this.zoom, this.fit, this.scale);
    this.image.style.width = `${this.scale * this.image.naturalWidth}px`;
  }

  /** A picture has no other page. */
  setPage(): void {}

  async pagesForPrint(): Promise<Blob[]> {
    return this.file ? [this.file] : [];
  }

  private get fit(): Fit {
    const { naturalWidth: width, naturalHeight: height } = this.image;
    return pictureFit({ width, height }, innerSize(this.options.scroller));
  }
}
