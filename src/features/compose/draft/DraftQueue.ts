import { ServiceMessage } from '#service/messages/ServiceMessage';
import { SaveQueue } from '#service/transport/SaveQueue';
import type { SaveMessageRequest } from './saveRequest';

/** The only writer of a draft. An auto-save that repeats the previous one is not sent. */
export class DraftQueue extends SaveQueue<SaveMessageRequest> {
  constructor(read: () => SaveMessageRequest) {
    super(read, (request, callback, isAuto) => {
      const isSent = ServiceMessage.saveMessage({ ...request, ...(isAuto && { autosave: true }) }, callback);
      if (!isSent) callback({}, {});
    });
  }
}
