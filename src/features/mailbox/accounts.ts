// What the screens of a connected account share.
import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { isViewing } from '#app/routing/currentRoute';
import type { MailAccount } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';

type Action = keyof typeof Locale.Mailbox.FAILED;

export const failureNotice = (action: Action): AlertOptions => ({
  title: Locale.Mailbox.FAILED[action],
  text: Locale.Mailbox.TRY_LATER,
});

export const reportFailure = (action: Action): void => vent.pub('alert:event', failureNotice(action));

/** Reloads the current list when its account is connected or disconnected, and then closes what is open of it. */
export class ConnectionWatch {
  /** Undefined while it is unknown, as at the start of the page. */
  private isConnected: boolean | undefined;

  constructor(prefix: MailAccount) {
    this.isConnected = App[`${prefix}Controller`]?.loggedIn || undefined;
    const onStatus = (isConnected: boolean) => {
      const hasChanged = this.isConnected === !isConnected;
      this.isConnected = isConnected;
      if (!hasChanged || App.isBetweenSessions) return;
      if (!isConnected && isViewing()) vent.pub('app:clean:route');
      vent.pub('refresh:module:list', true, `${prefix}-status`);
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
