import { App } from '#app/App';
import { vent } from '#base/bus';
import { cachedLists, isOnScreen } from '#list/cachedLists';
import { BaseController } from '#view/BaseController';
import { sessionEndEvents } from '../sessionEndEvents';
import { RefreshThrottle } from './RefreshThrottle';

/** Refreshes the cached first pages of messages, files and documents in the background. */
export class RefreshController extends BaseController {
  // Followed by callback, not by ":complete": the lists send the same operations for themselves.
  private readonly caches = cachedLists.map((list) => ({
    list,
    throttle: new RefreshThrottle((extra, done) => vent.pub(list.operation, extra, done)),
  }));

  constructor() {
    super();
    for (const { list, throttle } of this.caches) {
      const refresh = (trigger = 'false') => throttle.refresh({ source: 'cache', type: 'throttle', cache: trigger });
      vent.on(list.refreshEvent, refresh, this);
    }
    vent.on('notification:precache', this.precache, this);
    for (const event of sessionEndEvents) vent.on(event, this.clear, this);
    this.stops.push(() => this.clear());
  }

  private precache(trigger = 'false'): void {
    if (!App.Globals.route?.module || App.singleMode?.enabled) return;
    for (const { list, throttle } of this.caches)
      if (!isOnScreen(list)) throttle.refresh({ source: 'precache', type: 'false', cache: trigger });
  }

  private clear(): void {
    for (const { throttle } of this.caches) throttle.clear();
  }
}
