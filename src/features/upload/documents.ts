import { App } from '#app/App';
import { dateUtils } from '#base/dates/dateUtils';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { Answer } from '#service/transport/answer';
import { tellRefusal } from '#view/onRefusal';
import { request } from './request';

export const changeType = (attachmentGuid: string, isDocument: boolean): Promise<Answer<object>> =>
  request((done) => ServiceAttachment.updateAttachment(attachmentGuid, isDocument ? 'eSignature' : 'normal', done));

/** Gives a document the portal's default deadline. Resolves with it, unless the portal has none or refuses. */
export async function applyDefaultDeadline(attachmentGuid: string): Promise<string | undefined> {
  const days = App.portalPermissionsManager.defaultESignatureDeadline;
  if (typeof days !== 'number') return undefined;
  const deadline = dateUtils.getDefaultTime(days);
  const { responseStatus } = await request<object>((done) =>
    ServiceAttachment.updateEsignatureDeadline({ attachmentGuid, deadline }, done),
  );
  if (!responseStatus) return deadline;
  tellRefusal(responseStatus);
  return undefined;
}
