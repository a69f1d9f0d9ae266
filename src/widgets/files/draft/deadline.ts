import { App } from '#app/App';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { onRefusal } from '#view/onRefusal';
import { fileNotices, showNotice } from '../fileNotices';

export interface DeadlineRequest extends Pick<UIAttachment, 'guid' | 'dataFileGuid' | 'eSignatureDeadline'> {
  /** Called however the picker ended, with the deadline that now holds, as ISO text. */
  onDone?(deadline: string | undefined): void;
}

export function addAttachmentDeadline(request: DeadlineRequest): void {
  if (App.portalPermissionsManager.isESignatureDeadlineEnabled) showDeadlineDatepicker(request);
  else showNotice(fileNotices.deadlinesOff(App.userPermissionsManager.isGuestUser));
}

/** Lets the user set or remove the signing deadline of a draft's document. */
export function showDeadlineDatepicker(request: DeadlineRequest): void {
  const { eSignatureDeadline, onDone } = request;
  const days = Number.parseInt(`${App.portalPermissionsManager.defaultESignatureDeadline}`, 10) || 1;
  const options = {
    defaultDate: eSignatureDeadline || dateUtils.getDefaultTime(days),
    confirmText: Locale.Trackleaf.SET_DEADLINE,
    cancelText: Locale.Trackleaf.REMOVE_DEADLINE,
  };
  const keepDeadline = () => onDone?.(eSignatureDeadline);
  const onAnswer = (isSet: boolean, date: string) => {
    if (isSet && dateUtils.isPastTime(date))
      showNotice({ ...fileNotices.deadlinePassed(), callback: keepDeadline, closecallback: keepDeadline });
    else storeDeadline(request, isSet ? date : undefined);
  };
  vent.pub('view:compose:show:datetime:picker', options, onAnswer, keepDeadline);
}

function storeDeadline(request: DeadlineRequest, deadline: string | undefined): void {
  const attachmentGuid = Upload.findGuid(request);
  ServiceAttachment.updateEsignatureDeadline({ attachmentGuid, deadline }, (answer) => {
    if (!answer.responseStatus) {
      forgetDetails();
      vent.pub('attachment:set:deadline', attachmentGuid, deadline ?? null);
      request.onDone?.(deadline);
    } else if (onRefusal(answer, () => storeDeadline(request, deadline))) request.onDone?.(request.eSignatureDeadline);
  });
}
