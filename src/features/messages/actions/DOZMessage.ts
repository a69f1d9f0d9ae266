import { type AppEvents, vent } from '#base/bus';
import { subjectsOf } from '#list/rows/subjectsOf';
import { Locale } from '#locale/Locale';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { askRenewing } from '#service/transport/ask';
import { announce } from '#view/announce';
import { tellUnloaded } from '#view/onRefusal';
import { carryOut, tellUndone } from '#view/orders/carryOut';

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
  private async recallMessage(reason: string, guid: string, isSingle: boolean): Promise<void> {
    const order = { kind: 'recall', guid, name: subjectsOf([guid]) } as const;
    const answer = await carryOut(order, () =>
      askRenewing<object>((callback) => ServiceMessage.recallMessage(guid, reason, isSingle, callback)),
    );
    if (answer.responseStatus) tellUndone(order, answer);
    else {
      announce(Locale.Message.MESSAGE_RECALLED);
      vent.pub('view:message:on:message:recall:success', guid, !isSingle);
    }
  }
}

async function openRecallDialog(...click: AppEvents['view:message:on:recall:click']): Promise<void> {
  const code = await import('./onMessageRecallClick').catch(tellUnloaded);
  code?.onMessageRecallClick(...click);
}
