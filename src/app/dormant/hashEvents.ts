import { vent } from '#base/bus';

/*
 * The two routers that preceded `router`. They publish every URL hash as an event of its own, for screens such as
 * `DOZLogin`. The application does not start them.
 */

/** What the caller of `go` passes on to the subscriber. */
interface Navigation {
  data?: unknown;
  /** The hash that the navigation left. */
  last?: string;
  callback?: (() => void) | undefined;
}

declare module '#base/bus' {
  interface AppEvents {
    /** The URL's hash is empty. */
    'route:event': [segments: string[], navigation: Navigation];
    /** The hash has changed; the event's name ends with its first segment. */
    [name: `route:event:${string}`]: [segments: string[], navigation: Navigation];
    /** The hash, as the first part of the event's name, has changed. */
    [name: `${string}:route:event`]: [];
  }
}

const currentHash = () => location.hash.slice(1);

/** Publishes the hash by its first segment. */
export class Routing {
  private navigation: Navigation = {};

  constructor() {
    window.addEventListener('hashchange', this.publish);
  }

  go(target: string, data?: unknown, callback?: () => void): void {
    const last = currentHash();
    if (target === last) return;
    this.navigation = { data, last, callback };
    location.hash = target;
  }

  destroy(): void {
    window.removeEventListener('hashchange', this.publish);
  }

  private readonly publish = (): void => {
    const { navigation } = this;
    this.navigation = {};
    const segments = currentHash().split('/');
    vent.pub(segments[0] ? `route:event:${segments[0]}` : 'route:event', segments, navigation);
  };
}

/** Publishes the whole hash. */
export class Router {
  constructor() {
    window.addEventListener('hashchange', this.publish);
  }

  /** Publishes the hash with which the page was opened. */
  initialize(): void {
    this.publish();
  }

  destroy(): void {
    window.removeEventListener('hashchange', this.publish);
  }

  private readonly publish = (): void => {
    const hash = currentHash();
    if (hash) vent.pub(`${hash}:route:event`);
  };
}
