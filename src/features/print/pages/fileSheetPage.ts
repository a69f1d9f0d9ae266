import { html } from 'lit-html';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import { isDocument } from '#model/files/fileLook';
import { nameOrAddress } from '#model/people/contactNames';
import type { PrintFileSheetRequest } from '#model/tracking/PrintRequest';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { readHistory } from '#widgets/tracking/readHistory';
import type { PrintJob, PrintPage } from '../PrintJob';
import { fileLine, printedHistory, signers, trackingNumber } from './printedLists';
import { dateText, loadQrCode, type PrintHeader, printHeader, retentionFact } from './printHeader';

/** The tracking sheet of a file or document. */
export async function fileSheetPage({ guid, file, picture }: PrintFileSheetRequest, job: PrintJob): Promise<PrintPage> {
  const item = { kind: isDocument(file) ? 'document' : 'file', guid, record: file } as const;
  const [qrcode, events, thumbnail, detail] = await Promise.all([
    App.portalPermissionsManager.isAttachmentQrCodesEnabled
      ? loadQrCode(
          (callback) => ServiceAttachment.downloadAttachmentQrCode({ attachmentGuid: guid }, callback),
          job.signal,
        )
      : undefined,
    readHistory(item, job.signal),
    picture && job.loadPicture(picture),
    isDocument(file) ? signers(file, job.signal) : trackingNumber(file),
  ]);
  const header = printHeader({
    title: file.fileName,
    sender: nameOrAddress(file.uploadedBy),
    guid,
    deliveredDate: file.uploadDate,
    qrcode,
    sheet: sheetFacts(file),
  });
  return {
    className: 'file-print print-tl',
    content: html`
      ${header}
      <section id="attachmentHeader">${fileLine(file, detail, thumbnail)}</section>
      <section id="timelineContainer">${printedHistory(item, events)}</section>`,
  };
}

function sheetFacts(file: AttachmentRecord): PrintHeader['sheet'] {
  const { attachmentOptions, retentionDate, eSignatureDeadline, expiryDate } = file;
  const dates = [retentionFact(attachmentOptions?.retentionDate ?? retentionDate)];
  if (isDocument(file)) dates.push([Locale.Message.ESIGNATURE_DEADLINE, dateText(eSignatureDeadline)]);
  dates.push([Locale.Message.FILE_EXPIRY, dateText(expiryDate)]);
  return { fyeoType: attachmentOptions?.fyeoType, dates };
}
