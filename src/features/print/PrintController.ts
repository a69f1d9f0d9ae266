import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { isDocument } from '#model/files/fileLook';
import type { PrintFileRequest, PrintFileSheetRequest, PrintMessageRequest } from '#model/tracking/PrintRequest';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { askRenewing } from '#service/transport/ask';
import type { PrintCall } from './events';
import { PrintJob } from './PrintJob';
import { filePages } from './pages/filePages';
import { fileSheetPage } from './pages/fileSheetPage';
import { messagePage } from './pages/messagePage';
import { PrintFileWindow } from './windows/PrintFileWindow';
import { type BrowserPrintAnswer, PrintWithBrowserWindow } from './windows/PrintWithBrowserWindow';

/** Prints messages, files and tracking sheets, one at a time. */
export class PrintController {
  private job: PrintJob | undefined;
  /** The warning about printing a document is answered once, until the page is loaded again. */
  private warningAnswer: BrowserPrintAnswer | undefined;

  async onPrint(...call: PrintCall): Promise<void> {
    const [kind, request] = call;
    if (kind === 'print:message') await this.onPrintMessage(request);
    else if (kind === 'print:file:tl') await this.onPrintFileTL(request);
    else if (isDocument(request)) await this.onPrintDocument(request);
    else await this.onPrintFile(request);
  }

  onShowPrintFilePopup(isEsignature: boolean): void {
    const { FILE, ESIGNATURE } = Locale.ESIGNATURE.PRINT;
    const choice = new PrintFileWindow(isEsignature ? ESIGNATURE : FILE);
    choice.on(
      'close',
      (isSheet?: boolean) => isSheet !== undefined && vent.pub('print:attachment:from:popup', isSheet),
    );
    choice.show();
  }

  /** Cancels the print in preparation and removes its view. */
  dropJob(): void {
    this.job?.end();
    this.job = undefined;
  }

  private startJob(onPrinted?: () => void): PrintJob {
    this.dropJob();
    this.job = new PrintJob(onPrinted);
    return this.job;
  }

  private async onPrintMessage(request: PrintMessageRequest): Promise<void> {
    const job = this.startJob();
    // a sheet is no print of its message
    if (!request.printTl) {
      vent.pub('view:trackleaf:module:set:self:action', 'printed', request);
      if (request.guid) void askRenewing((callback) => ServiceMessage.trackPrintMessage(request.guid, callback));
    }
    await job.print(await messagePage(request, job.signal));
  }

  private async onPrintFileTL(request: PrintFileSheetRequest): Promise<void> {
    const job = this.startJob(refreshViewer);
    await job.print(await fileSheetPage(request, job));
  }

  private async onPrintFile(request: PrintFileRequest): Promise<void> {
    const job = this.startJob(refreshViewer);
    vent.pub('view:trackleaf:module:set:self:action', 'printed', { guid: request.guid });
    if (request.guid) void trackFilePrint(request.guid);
    await job.print(await filePages(request, job));
  }

  /** The header and footer that a browser adds spoil a legal document, so a download is offered instead. */
  private async onPrintDocument(request: PrintFileRequest): Promise<void> {
    this.warningAnswer ??= App.isElectron || App.isMobileApp ? 'print' : await onShowPrintWarningPopup();
    if (this.warningAnswer === 'print') return this.onPrintFile(request);
    refreshViewer();
    vent.pub('cancel:main:page:loader:print');
    if (this.warningAnswer === 'download') vent.pub('pdfviewer:download');
  }
}

/** The sheet is refreshed after the response, so that its totals count this print. */
async function trackFilePrint(guid: string): Promise<void> {
  await askRenewing((callback) => ServiceAttachment.trackPrintAttachment(guid, callback));
  vent.pub('view:trackleaf:module:refresh');
}

const refreshViewer = () => vent.pub('pdfviewer:refresh');

/** Resolves to undefined if the user closes the warning with Escape. */
function onShowPrintWarningPopup(): Promise<BrowserPrintAnswer | undefined> {
  vent.pub('cancel:main:page:loader:print');
  return new Promise((resolve) => {
    const warning = new PrintWithBrowserWindow();
    warning.on('close', (answer?: BrowserPrintAnswer) => resolve(answer));
    warning.show();
  });
}
