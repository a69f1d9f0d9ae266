import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import type { NotificationSessionOptions } from '#service/notificationPayloads';
import { ServiceNotification } from '#service/ServiceNotification';
import { Channel, type ChannelListener, type FailureKind } from './Channel';
import type { Subscriptions } from './Subscriptions';

/** Milliseconds between heartbeats for each minute of the session's timeout. */
const heartbeatTimer = 40_000;
const defaultTimeout = 20;

interface SessionListener extends Pick<ChannelListener, 'onPayload'> {
  /**
   * The channel works, for the first time or again after an interruption. The service does not repeat what has happened
   * before.
   */
  onSubscribed(wasInterrupted: boolean): void;
}

/** The in-app notification session of one sign-in, with its channel. Keeps it alive, and renews it when it is gone. */
export class NotificationSession {
  private channel: Channel | undefined;
  private heartbeat: ReturnType<typeof setInterval> | undefined;
  private state: 'none' | 'creating' | 'active' | 'closed' = 'none';
  /** The channel has been subscribed or has failed before, so its next subscription ends an interruption. */
  private hasStarted = false;
  /** The current token's channel has been subscribed or has failed before, so the token may have run out since. */
  private mayHaveExpired = false;

  constructor(
    private readonly options: NotificationSessionOptions,
    private readonly subscriptions: Subscriptions,
    private readonly listener: SessionListener,
  ) {}

  /** Whether the service has given a token that it has not reported gone. */
  get isActive(): boolean {
    return this.state === 'active';
  }

  create(): void {
    this.state = 'creating';
    this.subscriptions.hold();
    ServiceNotification.createSession(this.options, (answer) => {
      if (this.state === 'closed') return;
      this.channel?.close();
      const token = !answer.responseStatus && answer.notificationSessionToken;
      if (token) this.onCreated(token);
      else this.onRefused(answer.responseStatus);
    });
  }

  sendHeartbeat(): void {
    const { channel } = this;
    ServiceNotification.updateHeartbeat((answer) => {
      const { responseStatus } = answer;
      const isOutdated = this.state === 'closed' || this.state === 'creating' || channel !== this.channel;
      if (isOutdated) return;
      if (responseStatus?.errorCode === 0) vent.pub('show:offline:alert');
      // after a long sleep the user's session is renewed first
      App.checkSessionExpiredAPI(answer, () => this.sendHeartbeat());
      if (responseStatus?.errorCode !== '815') return;
      this.hasStarted = true;
      this.create();
    });
  }

  reconnectNow(): void {
    this.channel?.reconnectNow();
  }

  /** Closes the socket and stops the heartbeat. Responses that arrive later are ignored. */
  close(): void {
    this.state = 'closed';
    this.channel?.close();
    clearInterval(this.heartbeat);
  }

  private onCreated(token: string): void {
    this.state = 'active';
    this.mayHaveExpired = false;
    App.Globals.pusherDisabled = false;
    this.channel = new Channel(token, {
      onPayload: this.listener.onPayload,
      onSubscribed: () => this.onSubscribed(),
      onFailed: (kind, error) => this.onFailed(kind, error),
    });
    void this.channel.open();

    const timeout = Service.getData('settings', 'notificationSessionTimeout') || defaultTimeout;
    clearInterval(this.heartbeat);
    this.heartbeat = setInterval(() => this.sendHeartbeat(), timeout * heartbeatTimer);
    this.subscriptions.sendAll();
  }

  /** After a refused renewal the heartbeat goes on, and its next "815" tries again. */
  private onRefused(error: unknown): void {
    this.state = 'none';
    this.onFailed('connection', error);
  }

  private onSubscribed(): void {
    App.Globals.pusherDisabled = false;
    if (this.mayHaveExpired) this.sendHeartbeat();
    this.listener.onSubscribed(this.hasStarted);
    this.hasStarted = true;
    this.mayHaveExpired = true;
  }

  private onFailed(kind: FailureKind, error?: unknown): void {
    this.hasStarted = true;
    this.mayHaveExpired = true;
    App.Globals.pusherDisabled = true;
    vent.pub(`pusher:error:${kind}`, error);
  }
}
