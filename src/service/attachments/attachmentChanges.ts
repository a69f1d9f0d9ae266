import { type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';

/** Operations that modify an uploaded file. */
const changeOperations = {
  /** Converts a plain file to a document for signature, or back. */
  updateAttachment: operation<object>()(
    'api:update:attachment',
    (attachmentGuid: string, type: 'eSignature' | 'normal') => ({
      method: 'PUT',
      path: path`/attachments/${attachmentGuid}`,
      json: { type, attachmentGuid },
    }),
  ),
  updateAttachmentQRCodeLocation: operation<object>()(
    'api:update:attachment:qrcode:location',
    ({ guid, x, y }: { guid: string; x?: number | false | null; y?: number | false | null }) => ({
      method: 'PUT',
      path: path`/attachments/${guid}`,
      json: {
        useQrCodeCoordinates: true,
        attachmentGuid: guid,
        ...(typeof x === 'number' && { qrCodeXPosition: x }),
        ...(typeof y === 'number' && { qrCodeYPosition: y }),
      },
    }),
  ),
  removeAttachmentQRCodeLocation: operation<object>()(
    'api:remove:attachment:qrcode:location',
    ({ guid }: { guid: string }) => ({
      method: 'PUT',
      path: path`/attachments/${guid}`,
      json: { useQrCodeCoordinates: true, attachmentGuid: guid },
    }),
  ),
  setAttachmentExtensions: operation<object>()(
    'api:set:attachment:extensions',
    ({ guid, extensions = [] }: { guid: string; extensions?: object[] }) => ({
      method: 'PUT',
      path: path`/attachments/${guid}/extensions`,
      json: { attachmentGuid: guid, extensions },
    }),
  ),
  shareAttachment: operation<object>()(
    'api:share:attachment',
    ({ attachmentGuid, userServiceGuids }: { attachmentGuid: string; userServiceGuids: string[] }) => ({
      method: 'POST',
      path: path`/attachments/${attachmentGuid}/share`,
      json: { attachmentGuid, userServiceGuids, shareType: 'shareAccess' },
    }),
  ),
  unshareAttachment: operation<object>()(
    'api:unshare:attachment',
    ({
      attachmentGuid,
      userServiceGuids,
      reason,
    }: {
      attachmentGuid: string;
      userServiceGuids: string[];
      reason?: string;
    }) => ({
      method: 'DELETE',
      path: path`/attachments/${attachmentGuid}/share`,
      json: { attachmentGuid, userServiceGuids, unshareReason: reason || undefined },
    }),
  ),
  trackPrintAttachment: operation<object>()('api:track:print:attachment', (attachmentGuid: string) => ({
    method: 'POST',
    path: path`/attachments/${attachmentGuid}/tracking/print`,
    json: { attachmentGuid },
  })),
  deleteAttachment: operation<object>()('api:delete:attachment', (attachmentGuid: string) => ({
    method: 'DELETE',
    path: path`/attachments/${attachmentGuid}`,
    json: { attachmentGuid },
  })),
  /** Removes a file from a message. */
  removeAttachment: operation<object>()('api:remove:attachment', (messageGuid: string, attachmentGuid: string) => ({
    method: 'DELETE',
    path: path`/messages/${messageGuid}/attachments/${attachmentGuid}`,
    json: { messageGuid, attachmentGuid },
  })),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof changeOperations> {}
}

export const attachmentChanges = service(changeOperations);
