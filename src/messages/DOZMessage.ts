import { App } from '../app/App';
import '../app/alert';
import { type AppEvents, vent } from '../base/bus';
import { ServiceMessage } from '../service/ServiceMessage';
import '../service/UserSession';
import { deleteMessage } from './deleteMessage';
import './events';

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
      const { responseStatus } = answer;
      if (!responseStatus) vent.pub('view:message:on:message:recall:success', guid, !isSingle);
      else if (Number(responseStatus.errorCode) === 811)
        App.checkSessionExpiredAPI(answer, () => this.recallMessage(reason, guid, isSingle));
      else if (Number(responseStatus.errorCode) === 0) vent.pub('show:offline:alert');
      else vent.pub('alert:event', { text: responseStatus.message });
    });
  }
}

async function askForReach(...click: AppEvents['view:message:on:recall:click']): Promise<void> {
  const { onMessageRecallClick } = await import('./onMessageRecallClick');
  onMessageRecallClick(...click);
}
