import { Upload, type UploadFileRecord } from '../files/Upload';

/** Enters a record into the tables of `Upload`, as the engine would. */
export function fakeUpload(fields: Partial<UploadFileRecord> & { dataFileGuid: string }): UploadFileRecord {
  const record: UploadFileRecord = {
    date: new Date(),
    fileName: 'Scan.pdf',
    fileSize: 2048,
    totalBytesLength: 2048,
    signable: false,
    messageGuid: Upload.msgGuid || undefined,
    ...fields,
  };
  Upload.fileData.set(record.dataFileGuid, record);
  if (record.attachmentGuid) Upload.fileHash.set(record.attachmentGuid, record.dataFileGuid);
  return record;
}

export function forgetUploads(): void {
  Upload.msgGuid = false;
  Upload.fileData.clear();
  Upload.fileHash.clear();
}
