import { App } from '#app/App';
import '#app/Globals';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import type { ListOptions } from '../ListOptions';

declare module '#app/Globals' {
  interface Globals {
    /** The real-time channel has failed. */
    pusherDisabled?: boolean;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** The user is busy with the list: its next refresh by itself comes a full period later. */
    'module:list:extend:auto:refresh': [];
    /** The real-time channel has failed, or its subscription. */
    'pusher:error:connection': [error?: unknown];
    'pusher:error:subscription': [error?: unknown];
  }
}

const minute = 60_000;

/** Lets a list ask again by itself: seldom while nobody looks, and not while rows are ticked. */
export class AutoRefresh {
  private timer: ReturnType<typeof setInterval> | undefined;
  /** Ticks since the page was last seen, and since the user began to write a message. */
  private hidden = 0;
  private composing = 0;

  constructor(private readonly options: ListOptions) {
    vent.on('module:list:start:auto:refresh', this.start, this);
    vent.on('module:list:stop:auto:refresh', this.stop, this);
    vent.on('module:list:extend:auto:refresh', this.restart, this);
    vent.on('pusher:error:connection', this.restart, this);
    vent.on('pusher:error:subscription', this.restart, this);
    this.start();
  }

  destroy(): void {
    vent.destroy(this);
    this.stop();
  }

  private start(): void {
    if (this.timer !== undefined || !this.options.supportAutoRefreshPolling) return;
    const { supportRefreshByNotification, supportAutoRefreshPollingTimer = 60 } = this.options;
    const isTold = supportRefreshByNotification && !App.Globals.pusherDisabled;
    this.hidden = 0;
    this.composing = 0;
    this.timer = setInterval(() => this.tick(), (isTold ? 30 : supportAutoRefreshPollingTimer) * minute);
  }

  private stop(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  /** What has stopped stays so. */
  private restart(): void {
    if (this.timer === undefined) return;
    this.stop();
    this.start();
  }

  private tick(): void {
    const isHidden = globalThis.document?.visibilityState === 'hidden';
    const isComposing = App.Globals.route?.action === ModuleAction.Compose;
    this.hidden = isHidden ? this.hidden + 1 : 0;
    this.composing = isComposing ? this.composing + 1 : 0;
    if (this.hidden % 10 === 0 && this.composing % 3 === 0) vent.pub('refresh:module:list', true, 'auto-refresh');
  }
}
