import { ServiceMessage } from '#service/messages/ServiceMessage';
import { SaveQueue } from '#service/transport/SaveQueue';
import type { SaveMessageRequest } from './saveRequest';

/** The only writer of a draft. */
export class DraftQueue extends SaveQueue<SaveMessageRequest> {
  constructor(read: () => SaveMessageRequest) {
    super(read, (request, callback) => ServiceMessage.saveMessage(request, callback));
  }
}
