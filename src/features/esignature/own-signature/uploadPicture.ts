import { enterRequest } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { codeOf, SESSION_EXPIRED } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { tellRefusal } from '#view/onRefusal';
import type { PictureKind } from './canvasSizes';

/** "refused" means that the service does not take this picture; after "failed" the same one is worth another try. */
export type UploadResult = 'stored' | 'refused' | 'failed';

/** Replaces the user's signature or initials, with null by the default. Tells the user of a failure. */
export async function uploadPicture(kind: PictureKind, picture: Blob | null): Promise<UploadResult> {
  const answer = await enterRequest(
    askRenewing<object>((callback) => vent.pub(`api:upload:user:${kind}`, picture, callback)),
  );
  if (!answer.responseStatus) return 'stored';
  if (codeOf(answer) === SESSION_EXPIRED) return 'failed';
  // the service's own codes are strings; a number is the HTTP status of a response without an error record
  if (typeof answer.responseStatus.errorCode === 'number') {
    tellRefusal(answer.responseStatus);
    return 'failed';
  }
  const { TITLE, MESSAGE } = Locale.Outlook.UPLOAD_ERROR;
  vent.pub('alert:event', { title: TITLE, text: MESSAGE });
  return 'refused';
}
