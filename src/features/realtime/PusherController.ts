import { App } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { bareGuid, isSameGuid } from '#base/guid';
import { cachedLists, isOnScreen } from '#list/cachedLists';
import type { MessageListItem } from '#service/messages/MessageRecord';
import type { NotificationSessionOptions } from '#service/notificationPayloads';
import { ServiceNotification } from '#service/ServiceNotification';
import { NotificationSession } from './channel/NotificationSession';
import { Subscriptions } from './channel/Subscriptions';
import { PayloadDispatcher } from './payloads/PayloadDispatcher';
import { sessionEndEvents } from './sessionEndEvents';

const newAssetList = ['message', 'attachment', 'tracking', 'esignature'];
/** Milliseconds that "notification:resource:subscribe" waits for further calls. */
const gatherTime = 1000;

/** Connects the bus to the notification session, its subscriptions and its payloads. */
export class PusherController {
  private session: NotificationSession | undefined;
  private readonly subscriptions = new Subscriptions();
  readonly payloads = new PayloadDispatcher((key) => this.cachingList.has(key));
  /** The guids of the cached first page of the inbox, by bare guid. They stay subscribed in every module. */
  private cachingList = new Map<string, string>();
  private readonly resourceList = { attachment: [] as string[], message: [] as string[] };
  private gatherTimer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    vent.on('notification:init', this.createSession, this);
    vent.on('notification:destroy', this.removeSession, this);
    vent.on('notification:init:device', createDeviceSession, this);
    vent.on('notification:destroy:device', removeDeviceSession, this);
    vent.on('notification:check', () => ServiceNotification.getSession(), this);
    vent.on('notification:heartbeat', () => this.session?.sendHeartbeat(), this);
    vent.on('app:resume', () => this.session?.reconnectNow(), this);

    vent.on('notification:subscribe', (guids, kind) => this.subscriptions.subscribe(guids, kind), this);
    vent.on('notification:unsubscribe', this.unsubscribe, this);
    vent.on('notification:resource:subscribe', this.gather, this);
    vent.on('notification:cache:message', this.followCachedPage, this);
    vent.on('notification:subscribe:message:cache', this.subscribeCachedPage, this);

    // The service accepts the removal during a sign-out, but not in maintenance.
    vent.on('session:end', this.removeSession, this);
    for (const event of sessionEndEvents) vent.on(event, this.clear, this);
  }

  destroy(): void {
    vent.destroy(this);
    this.clear();
  }

  // --- Session ---

  private createSession({ userTracking = true, newAsset = newAssetList }: NotificationSessionOptions = {}): void {
    const { payloads } = this;
    this.session?.close();
    this.session = new NotificationSession({ userTracking, newAsset, deviceType: 'inApp' }, this.subscriptions, {
      onPayload: (name, data) => payloads[`on${name}`](data),
      onSubscribed: catchUp,
    });
    this.session.create();
  }

  private removeSession(done?: () => void): void {
    if (this.session?.isActive) ServiceNotification.removeSession(() => done?.());
    else done?.();
    this.closeSession();
  }

  private closeSession(): void {
    this.session?.close();
    this.session = undefined;
    this.subscriptions.clear();
  }

  private clear(): void {
    this.closeSession();
    this.payloads.clear();
    this.cachingList.clear();
    clearTimeout(this.gatherTimer);
    for (const guids of Object.values(this.resourceList)) guids.length = 0;
  }

  // --- Subscriptions ---

  private unsubscribe(guids: string[] = [], done?: () => void): void {
    this.payloads.cleanSubscriptionBuffering(guids);
    this.subscriptions.unsubscribe(guids, done);
  }

  private gather(guids: string | string[], kind: 'message' | 'attachment'): void {
    this.resourceList[kind].push(...[guids].flat());
    clearTimeout(this.gatherTimer);
    this.gatherTimer = setTimeout(() => {
      for (const [name, list] of Object.entries(this.resourceList)) this.subscriptions.subscribe(list.splice(0), name);
    }, gatherTime);
  }

  private followCachedPage(rows: MessageListItem[]): void {
    const before = this.cachingList;
    const statuses = new Map(rows.map(({ guid, status }) => [bareGuid(guid), status]));
    const active = rows.filter(({ status }) => status !== 'Recalled');
    this.cachingList = new Map(active.map(({ guid }) => [bareGuid(guid), guid]));

    // A message that newer ones have pushed off the page may still be in the list on screen.
    const isNeeded = (key: string) => this.cachingList.has(key) || (!statuses.has(key) && isListed(key));
    const removed = [...before].filter(([key]) => !isNeeded(key)).map(([, guid]) => guid);
    // Their buffered changes still go out: a mailbox learns of a recall by these alone.
    if (removed.length > 0) this.subscriptions.unsubscribe(removed);
    this.subscribeCachedPage();
  }

  private subscribeCachedPage(): void {
    this.subscriptions.subscribe([...this.cachingList.values()], 'message');
  }
}

/** A mailbox row has its mail's id as `guid`, and names the message by `secureGuid`. */
type ListedRow = Partial<Record<'guid' | 'secureGuid' | 'status', string>>;

function isListed(key: string): boolean {
  // The slice is added with the main page.
  const rows = (store.getState().currentList?.flatList ?? []) as ListedRow[];
  const row = rows.find(({ guid, secureGuid }) => isSameGuid(secureGuid ?? guid, key));
  return row !== undefined && row.status !== 'Recalled';
}

/** Removes the session of the app's previous run first, or the service would push every notice once for each run. */
function createDeviceSession(options: NotificationSessionOptions): void {
  const create = () => {
    if (App.isBetweenSessions) return;
    const device = { ...options, authenticationToken: App.getPref().authKey, userTracking: true };
    ServiceNotification.createDeviceSession(device);
  };
  if (App.getPref().deviceSessionToken) removeDeviceSession(create);
  else create();
}

function removeDeviceSession(done?: () => void): void {
  ServiceNotification.removeDeviceSession(() => done?.());
}

/**
 * Fetches what may have changed before the channel was subscribed: the list, the counts and the open item with the file
 * that is previewed over it. After an interruption, also the activities and the caches, which may be long out of date.
 */
function catchUp(wasInterrupted: boolean): void {
  if (wasInterrupted) vent.pub('pusher:reconnected');
  // the counts that have just been read follow the list
  if (wasInterrupted) vent.pub('refresh:module:list:event');
  else vent.pub('refresh:module:list', true, 'event');
  const { route, currentViewingGuid: previewed } = App.Globals;
  const item = route?.guid ?? undefined;
  if (item) vent.pub('notification:payload:subscription', item);
  if (previewed && !isSameGuid(previewed, item)) vent.pub('notification:payload:subscription', previewed);
  if (!wasInterrupted) return;
  vent.pub('refresh:glowhall:tracking');
  for (const list of cachedLists) if (!isOnScreen(list)) vent.pub(list.refreshEvent, 'reconnect');
}
