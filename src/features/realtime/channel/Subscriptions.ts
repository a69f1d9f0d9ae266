import { bareGuid } from '#base/guid';
import { type NotificationSubscription, ServiceNotification } from '#service/ServiceNotification';

/** The guid of the row that a mailbox list shows while its account is not connected. */
const placeholderGuid = '000000';

/** Sends one request, and calls `next` after its response. */
type Task = (next: () => void) => void;

/** Keeps the service's list of subscribed items in step. Requests go out one at a time, in the order of the calls. */
export class Subscriptions {
  /** By bare guid. An item keeps the type of its first subscription. */
  private readonly wanted = new Map<string, NotificationSubscription>();
  /** The first task is in flight. */
  private queue: Task[] = [];
  private hasSession = false;

  subscribe(guids: string[], kind: string): void {
    const subscriptionType = kind.toLowerCase() === 'message' ? 'Message' : 'Attachment';
    const added: NotificationSubscription[] = [];
    for (const subscriptionGuid of guids) {
      if (!subscriptionGuid || subscriptionGuid === placeholderGuid) continue;
      if (this.wanted.has(bareGuid(subscriptionGuid))) continue;
      const subscription = { subscriptionType, subscriptionGuid } as const;
      this.wanted.set(bareGuid(subscriptionGuid), subscription);
      added.push(subscription);
    }
    if (this.hasSession) this.send(added);
  }

  /** An empty list removes all subscriptions. `done` is called after any response, or at once without a session. */
  unsubscribe(guids: string[], done?: () => void): void {
    if (guids.length === 0) this.wanted.clear();
    for (const guid of guids) this.wanted.delete(bareGuid(guid));
    if (this.hasSession) this.sendRemoval(guids, done);
    else done?.();
  }

  /** Until `sendAll`, calls only change the list of what is wanted. */
  hold(): void {
    this.hasSession = false;
  }

  /** Subscribes everything that is wanted on a new session, in one request. */
  sendAll(): void {
    this.hasSession = true;
    this.send([...this.wanted.values()]);
  }

  clear(): void {
    this.hold();
    this.wanted.clear();
    this.queue = [];
  }

  private send(subscriptions: NotificationSubscription[]): void {
    if (subscriptions.length === 0) return;
    this.enqueue((next) =>
      ServiceNotification.subscribe({ subscriptions }, ({ responseStatus }) => {
        // After "815" they stay wanted, for the renewed session.
        if (responseStatus && responseStatus.errorCode !== '815') this.forget(subscriptions);
        next();
      }),
    );
  }

  private sendRemoval(guids: string[], done?: () => void): void {
    const removeAll = guids.length === 0;
    this.enqueue((next) =>
      ServiceNotification.unsubscribe({ removeAll, subscriptions: guids }, () => {
        next();
        done?.();
      }),
    );
  }

  /** Lets the next list response send these again. Spares those that were removed and subscribed anew meanwhile. */
  private forget(subscriptions: NotificationSubscription[]): void {
    for (const subscription of subscriptions) {
      const key = bareGuid(subscription.subscriptionGuid);
      if (this.wanted.get(key) === subscription) this.wanted.delete(key);
    }
  }

  private enqueue(task: Task): void {
    const { queue } = this;
    const next = () => {
      queue.shift();
      // `clear` replaces the queue
      if (queue === this.queue) queue[0]?.(next);
    };
    queue.push(task);
    if (queue.length === 1) task(next);
  }
}
