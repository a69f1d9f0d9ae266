import { html } from 'lit-html';
import { App } from '#app/App';
import type { PrintFileRequest } from '#model/tracking/PrintRequest';
import type { PrintJob, PrintPage } from '../PrintJob';

/** The pages of a PDF, one on each sheet of paper, or a picture. */
export async function filePages({ isImage, pages }: PrintFileRequest, job: PrintJob): Promise<PrintPage> {
  const pictures = await Promise.all(pages.map((page) => job.loadPicture(page)));
  if (isImage) return { className: 'image-print', content: html`${pictures}` };
  return {
    className: 'attachment-print',
    isBorderless: true,
    content: html`${pictures.map((picture) => html`<div class="file-page ${pageClass(picture)}">${picture}</div>`)}`,
  };
}

/** The phone's printer has one orientation for all pages. */
function pageClass({ naturalWidth, naturalHeight }: HTMLImageElement): string {
  if (App.isMobileApp) return App.platformInfo.isIOS ? 'on-ios' : 'on-android';
  return naturalHeight > naturalWidth ? 'is_portrait' : 'is_landscape';
}
