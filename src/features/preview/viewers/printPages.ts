import type { PDFPageProxy } from 'pdfjs-dist';
import { drawPage, openPdf, releaseCanvas } from './renderer';

const printScale = 4;

const toPng = (canvas: HTMLCanvasElement) =>
  new Promise<Blob>((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('The page could not be encoded')))),
  );

export type OnPrintPage = (page: number, total: number) => void;

/** Draws the pages upright, one at a time on a single canvas, and returns them as PNG files. */
export async function printPages(
  pages: readonly PDFPageProxy[],
  onPage: OnPrintPage,
  signal: AbortSignal,
): Promise<Blob[]> {
  const canvas = document.createElement('canvas');
  const files: Blob[] = [];
  try {
    for (const page of pages) {
      signal.throwIfAborted();
      onPage(page.pageNumber, pages.length);
      const { width, height } = page.getViewport({ scale: 1 });
      await drawPage(page, canvas, { scale: printScale, turn: width > height ? 90 : 0, intent: 'print' }).promise;
      files.push(await toPng(canvas));
      page.cleanup();
    }
    return files;
  } finally {
    releaseCanvas(canvas);
  }
}

/** As `printPages`, for a document that is not on screen. It is released when `signal` aborts. */
export async function printPdf(data: ArrayBuffer, onPage: OnPrintPage, signal: AbortSignal): Promise<Blob[]> {
  const source = await openPdf(data, signal);
  const numbers = Array.from({ length: source.numPages }, (_, index) => index + 1);
  return printPages(await Promise.all(numbers.map((number) => source.getPage(number))), onPage, signal);
}
