// The baseline of the preview: draws page 1 of a PDF with the same renderer, and nothing else.
import { GlobalWorkerOptions, getDocument, PDFWorker } from 'pdfjs-dist/legacy/build/pdf.mjs';
import workerSrc from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url';
import { allowOwnScripts } from '../../src/start/trustedTypes';

declare global {
  interface Window {
    /** Returns the milliseconds from the bytes to the drawn page. */
    drawFirstPage(base64: string, width: number): Promise<number>;
  }
}

allowOwnScripts();
GlobalWorkerOptions.workerSrc = workerSrc;
const worker = new PDFWorker();

window.drawFirstPage = async (base64, width) => {
  const data = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
  const start = performance.now();
  const task = getDocument({ data, worker });
  const page = await (await task.promise).getPage(1);
  const viewport = page.getViewport({ scale: width / page.getViewport({ scale: 1 }).width });
  const canvas = Object.assign(document.createElement('canvas'), { width, height: viewport.height });
  document.body.replaceChildren(canvas);
  await page.render({ canvas, viewport }).promise;
  const time = performance.now() - start;
  await task.destroy();
  return time;
};
