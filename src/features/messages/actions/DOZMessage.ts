import { type AppEvents, vent } from '#base/bus';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { onRefusal, tellUnloaded } from '#view/onRefusal';

/** Handles the recall of any message, open or not. One instance lives as long as the feature. */
export class DOZMessage {
  constructor() {
    vent.on('view:message:on:recall:click', openRecallDialog, this);
    vent.on('view:message:module:recall:message', this.recallMessage, this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  /** Recalls one message, or unless `isSingle`, also all later messages of its thread. */
  private recallMessage(reason: string, guid: string, isSingle: boolean): void {
    ServiceMessage.recallMessage(guid, reason, isSingle, (answer) => {
      if (answer.responseStatus) onRefusal(answer, () => this.recallMessage(reason, guid, isSingle));
      else vent.pub('view:message:on:message:recall:success', guid, !isSingle);
    });
  }
}

async function openRecallDialog(...click: AppEvents['view:message:on:recall:click']): Promise<void> {
  const code = await import('./onMessageRecallClick').catch(tellUnloaded);
  code?.onMessageRecallClick(...click);
}
