import { type AppEvents, vent } from '#base/bus';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { onRefusal } from '#view/onRefusal';
import { deleteMessage } from './deleteMessage';

/** Acts on messages wherever they are shown, open or not. There is one, from the start of the program to its end. */
export class DOZMessage {
  constructor() {
    vent.on('view:message:on:restore:click', (guid) => deleteMessage(guid), this);
    vent.on('view:message:on:recall:click', askForReach, this);
    vent.on('view:message:module:recall:message', this.recallMessage, this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  /** Takes a message back from its recipients, alone or with everything that was sent after it. */
  private recallMessage(reason: string, guid: string, isSingle: boolean): void {
    ServiceMessage.recallMessage(guid, reason, isSingle, (answer) => {
      if (answer.responseStatus) onRefusal(answer, () => this.recallMessage(reason, guid, isSingle));
      else vent.pub('view:message:on:message:recall:success', guid, !isSingle);
    });
  }
}

async function askForReach(...click: AppEvents['view:message:on:recall:click']): Promise<void> {
  const { onMessageRecallClick } = await import('./onMessageRecallClick');
  onMessageRecallClick(...click);
}
