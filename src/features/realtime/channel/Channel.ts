import type Pusher from 'pusher-js';
import { App } from '#app/App';
import { extension } from '#app/platform/extension';
import { isFirefox } from '#app/platform/userAgent';
import { setting } from '#app/settings';
import { channelOptions } from './channelOptions';

declare module '#app/App' {
  interface Application {
    /** Set by a host: the page runs in the Firefox extension, which allows no real-time channel. */
    FirefoxExtension?: boolean;
  }
}

const payloadNames = ['UserTrackingPayload', 'NewAssetPayload', 'SubscriptionPayload'] as const;

export type PayloadName = (typeof payloadNames)[number];
export type FailureKind = 'connection' | 'subscription';

export interface ChannelListener {
  /** `data` is unchecked. */
  onPayload(name: PayloadName, data: unknown): void;
  /** Called again after every reconnection. */
  onSubscribed(): void;
  onFailed(kind: FailureKind, error?: unknown): void;
}

/** One channel of the real-time service. After a failure, the library reconnects and subscribes again by itself. */
export class Channel {
  private client: Pusher | undefined;
  private isClosed = false;
  private hasFailed = false;

  constructor(
    private readonly name: string,
    private readonly listener: ChannelListener,
  ) {}

  async open(): Promise<void> {
    const key = setting('PUSHER_KEY');
    const options = channelOptions(setting('PUSHER_URL'), location);
    const isFirefoxExtension = App.FirefoxExtension || (extension() !== undefined && isFirefox());
    if (!key || !options || isFirefoxExtension) return this.fail('connection');

    const library = await import('pusher-js').catch(() => undefined);
    if (!library) return this.fail('connection');
    if (!this.isClosed) this.subscribe(new library.default(key, options));
  }

  /** Skips the growing pause between the library's attempts to connect. */
  reconnectNow(): void {
    if (!this.client || this.client.connection.state === 'connected') return;
    this.client.disconnect();
    this.client.connect();
  }

  close(): void {
    this.isClosed = true;
    this.client?.channel(this.name).unbind_all();
    this.client?.disconnect();
    this.client = undefined;
  }

  private subscribe(client: Pusher): void {
    this.client = client;
    client.connection.bind('error', (error: unknown) => this.fail('connection', error));
    // Refused attempts raise no "error", only these states.
    for (const state of ['unavailable', 'failed']) client.connection.bind(state, () => this.fail('connection'));
    // Without WebSockets, the client has failed in its constructor.
    if (client.connection.state === 'failed') this.fail('connection');

    const channel = client.subscribe(this.name);
    channel.bind('pusher:subscription_error', (error: unknown) => this.fail('subscription', error));
    channel.bind('pusher:subscription_succeeded', () => {
      this.hasFailed = false;
      this.listener.onSubscribed();
    });
    for (const name of payloadNames) channel.bind(name, (data: unknown) => this.listener.onPayload(name, data));
  }

  /** Reports an outage only once: each report restarts the lists' polling interval, which would then never elapse. */
  private fail(kind: FailureKind, error?: unknown): void {
    if (this.isClosed || this.hasFailed) return;
    this.hasFailed = true;
    this.listener.onFailed(kind, error);
  }
}
