import { App } from '#app/App';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { fileChangesOf } from '#model/files/FileChanges';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { tellRefusal } from '#view/onRefusal';
import { onAnyClose } from '#view/windows/onAnyClose';
import { fileNotices, showNotice } from '../fileNotices';
import { storeDeadline } from './storedFiles';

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
  const options = { ...deadlinePickerTexts(), defaultDate: eSignatureDeadline || defaultDeadline() };
  const keepDeadline = () => onDone?.(eSignatureDeadline);
  const store = async (deadline: string | null) =>
    (await setDeadline(Upload.findGuid(request), deadline)) ? onDone?.(deadline ?? undefined) : keepDeadline();
  const onAnswer = (isSet: boolean, date: string) => {
    if (isSet && dateUtils.isPastTime(date))
      showNotice({ ...fileNotices.deadlinePassed(), ...onAnyClose(keepDeadline) });
    else void store(isSet ? date : null);
  };
  vent.pub('view:compose:show:datetime:picker', options, onAnswer, keepDeadline);
}

export const deadlinePickerTexts = () => ({
  confirmText: Locale.Trackleaf.SET_DEADLINE,
  cancelText: Locale.Trackleaf.REMOVE_DEADLINE,
});

/** What the picker proposes for a document without a deadline. */
export function defaultDeadline(): string {
  const days = Number.parseInt(`${App.portalPermissionsManager.defaultESignatureDeadline}`, 10) || 1;
  return dateUtils.getDefaultTime(days);
}

/** Stores a document's deadline; null removes it. Resolves with false if the service refuses, which the user is told. */
export const setDeadline = (attachmentGuid: string, deadline: string | null): Promise<boolean> =>
  fileChangesOf().run(attachmentGuid, async () => {
    const failure = await storeDeadline({ attachmentGuid }, deadline);
    if (failure) {
      tellRefusal(failure.responseStatus);
      return false;
    }
    forgetDetails();
    vent.pub('attachment:set:deadline', attachmentGuid, deadline);
    return true;
  });
