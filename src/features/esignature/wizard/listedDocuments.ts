import { vent } from '#base/bus';
import { getAttachmentsInfo } from '#model/files/attachmentsInfo';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';

export const listedDocuments = (): readonly UIAttachment[] => getAttachmentsInfo().esignatures;

export const failedDocuments = (): UIAttachment[] =>
  listedDocuments().filter(({ guid, dataFileGuid }) => Upload.recordOf(dataFileGuid ?? guid)?.uploadFailed);

/** False as soon as one upload has failed, since waiting for the others would not help. */
export const isUploading = (): boolean =>
  failedDocuments().length === 0 && listedDocuments().some(Upload.stillUploading);

/** Resolves once `isUploading` is false, or `signal` has aborted. */
export function whenUploaded(signal: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    const check = () => {
      if (isUploading() && !signal.aborted) return;
      vent.destroy(check);
      signal.removeEventListener('abort', check);
      resolve();
    };
    for (const event of ['attachment:uploaded', 'attachment:error', 'attachment:removed'] as const)
      vent.on(event, check, check);
    signal.addEventListener('abort', check);
    check();
  });
}
