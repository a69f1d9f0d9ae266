// What the screens of a connected account share.
import type { MailAccount } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { ConnectorAnswer, ConnectorCallback } from '#model/mail/ConnectorAnswer';

/** Resolves to the answer that a connector request passes to its callback. */
export const answerOf = <T = object>(publish: (callback: ConnectorCallback<T>) => void): Promise<ConnectorAnswer<T>> =>
  new Promise(publish);

export function reportFailure(action: keyof typeof Locale.Mailbox.FAILED): void {
  vent.pub('alert:event', { title: Locale.Mailbox.FAILED[action], text: Locale.Mailbox.TRY_LATER });
}

/** Reloads the current list when its account changes from disconnected to connected. */
export class ReconnectWatch {
  private isConnected: boolean | undefined;

  constructor(prefix: MailAccount) {
    const onStatus = (isConnected: boolean) => {
      if (isConnected && this.isConnected === false) vent.pub('refresh:module:list', true, `${prefix}-status`);
      this.isConnected = isConnected;
    };
    vent.on(`${prefix}:status`, onStatus, this);
  }

  /** Call when the list was answered with the prompt to connect, which may come before any status. */
  noteDisconnected(): void {
    this.isConnected = false;
  }

  destroy(): void {
    vent.destroy(this);
  }
}
