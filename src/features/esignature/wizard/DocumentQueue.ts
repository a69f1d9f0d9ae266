import type { MessageAnswer, MessageRecord } from '#service/messages/MessageRecord';
import type { DraftMessage } from '#service/messages/oneMessage';
import { requestRemoval } from '#service/messages/requestRemoval';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { readDraft } from '#service/messages/sentDraft';
import type { Failure } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { SaveQueue } from '#service/transport/SaveQueue';
import { addressesOf } from './Wizard';

/**
 * Writes the wizard's draft, which another window or device may have opened as a message. Each save but the first takes
 * over what was changed there.
 */
export class DocumentQueue extends SaveQueue<DraftMessage> {
  /** The draft as the service held it after the last save. */
  private common: MessageAnswer | undefined;
  private reading: Promise<void> | undefined;

  constructor(
    read: () => DraftMessage,
    private readonly takeOver: (common: MessageAnswer, stored: MessageRecord) => void,
  ) {
    super(read, (message, callback) => ServiceMessage.saveMessage(message, callback));
  }

  /** For the next session, in which the draft is saved as a message. */
  get kept(): object {
    const message = this.read();
    const { common } = this;
    return {
      ...message,
      ...(common && { loaded: { ...message, recipients: addressesOf(common) }, date: common.date }),
    };
  }

  protected override async write(): Promise<Failure | undefined> {
    const { messageGuid = '' } = this.read();
    await this.reading;
    if (this.common) {
      const [stored] = await Promise.all([
        askRenewing<MessageRecord>((callback) => ServiceMessage.getMessage({ messageGuid }, callback)),
        // somebody still writes what was deleted in another window
        requestRemoval([messageGuid], 'restore'),
      ]);
      if (stored.responseStatus) return stored;
      if (stored.date !== this.common.date) this.takeOver(this.common, stored);
    }
    const failure = await super.write();
    // also after a failure, since the service may have stored the draft
    this.reading = readDraft(messageGuid).then((answer) => {
      if (!answer.responseStatus) this.common = answer;
    });
    return failure;
  }
}
