/** Called with the subscription's `bind` as `this`. */
type Handler<A extends unknown[]> = (...args: A) => unknown;

export interface Subscription {
  callback: Handler<never>;
  bind: unknown;
  once: boolean;
}

/** An event's arguments. Using `infer` keeps type checking fast with hundreds of events. */
export type Args<Events, K extends keyof Events> = Events[K] extends infer A extends unknown[] ? A : never;

/**
 * Publish/subscribe by event name. Handlers run synchronously, in subscription order. Subscribing the same event,
 * callback and `bind` again has no effect.
 */
export class Vent<Events = Record<string, unknown[]>> {
  private readonly subscriptions = new Map<keyof Events, Subscription[]>();

  retrieveSubscription<K extends keyof Events>(
    name: K,
    callback: Handler<Args<Events, K>>,
    bind: unknown = this,
  ): Subscription | null {
    return this.subscriptions.get(name)?.find((one) => one.callback === callback && one.bind === bind) ?? null;
  }

  isSubscribed<K extends keyof Events>(name: K, callback: Handler<Args<Events, K>>, bind?: unknown): boolean {
    return this.retrieveSubscription(name, callback, bind) !== null;
  }

  subscribe<K extends keyof Events>(name: K, callback: Handler<Args<Events, K>>, bind: unknown = this): Subscription {
    const known = this.retrieveSubscription(name, callback, bind);
    if (known) return known;
    const added: Subscription = { callback, bind, once: false };
    const list = this.subscriptions.get(name);
    if (list) list.push(added);
    else this.subscriptions.set(name, [added]);
    return added;
  }

  /** Subscribes for the next publish only. An existing permanent subscription becomes a one-time one. */
  subscribeOnce<K extends keyof Events>(name: K, callback: Handler<Args<Events, K>>, bind?: unknown): Subscription {
    const subscription = this.subscribe(name, callback, bind);
    subscription.once = true;
    return subscription;
  }

  unsubscribe<K extends keyof Events>(name: K, callback: Handler<Args<Events, K>>, bind: unknown = this): void {
    this.drop((one) => one.callback === callback && one.bind === bind, name);
  }

  publish<K extends keyof Events>(name: K, ...args: Args<Events, K>): void {
    const called = [...(this.subscriptions.get(name) ?? [])];
    for (const one of called)
      if (this.subscriptions.get(name)?.includes(one) && typeof one.callback === 'function')
        (one.callback as Handler<unknown[]>).apply(one.bind, args);
    this.drop((one) => one.once && called.includes(one), name);
  }

  protected hasSubscribers(name: keyof Events): boolean {
    return Boolean(this.subscriptions.get(name)?.length);
  }

  /** Removes the subscriptions that match, of one event or of all. */
  protected drop(matches: (one: Subscription) => boolean, name?: keyof Events): void {
    for (const key of name === undefined ? [...this.subscriptions.keys()] : [name]) {
      const list = this.subscriptions.get(key);
      if (list?.some(matches))
        this.subscriptions.set(
          key,
          list.filter((one) => !matches(one)),
        );
    }
  }
}
