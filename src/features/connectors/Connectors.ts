import { type ProviderName, preferencesSaved } from '#app/preferences/preferences';
import { type EventName, vent } from '#base/bus';
import { ownsStoredSession } from '#service/session/storedSession';
import { failure } from '#service/transport/answer';
import { tellRefusal } from '#view/onRefusal';
import type { Account } from './account/Account';
import { connectedAccounts, storedToken } from './storedTokens';

/** Each loads a provider's code, subscribes its requests and returns its account. */
const loaders: Partial<Record<ProviderName, () => Promise<Account>>> = {
  google: async () => (await import('./google/startGoogle')).startGoogle(),
  docusign: async () => (await import('./others/docuSign')).startDocuSign(),
  adobesign: async () => (await import('./others/adobeSign')).startAdobeSign(),
  dropbox: async () => (await import('./others/dropbox')).startDropbox(),
  box: async () => (await import('./others/box')).startBox(),
  quickbooks: async () => (await import('./others/quickBooks')).startQuickBooks(),
  outlook: async () => (await import('./outlook/OutlookController')).startOutlook(),
};

const isProvider = (name: string): name is ProviderName => Object.hasOwn(loaders, name);

/** Finds the provider in a request's name: "box:connect", "api:search:google:drive", "download:outlook:file". */
const requestName = /^(?:api:\w+:|download:(?:export:)?|upload:(?:basic:|export:)?)?(\w+)/;

/** Loads a provider's connector when a token is stored for it, or when one of its requests is published. */
export class Connectors {
  private readonly loading = new Map<ProviderName, Promise<Account>>();
  private readonly accounts = new Map<ProviderName, Account>();
  /** Stored tokens are read only during a session: before it, they may be another user's. */
  private isSignedIn = false;

  constructor() {
    vent.onUnhandled = (event, args) => this.onUnhandled(event, args);
    vent.on('clean:resource', () => this.endAll('clean'), this);
    vent.on('session:end', () => this.endAll('forget'), this);
    globalThis.addEventListener?.('storage', this.followTabs);
  }

  /** Connects the accounts that have a stored token. Returns one promise for each, which settles after its check. */
  restore(): Array<Promise<unknown>> {
    this.isSignedIn = true;
    const stored = Object.keys(loaders).filter(isProvider).filter(storedToken);
    return stored.map(async (name) => {
      const account = await this.load(name);
      if (this.isSignedIn) await account?.restore();
    });
  }

  /** Resolves to undefined for an unknown provider, or if its code can't be downloaded. */
  async load(name: string): Promise<Account | undefined> {
    if (!isProvider(name)) return undefined;
    if (!this.loading.has(name)) this.loading.set(name, loaders[name]!());
    try {
      const account = await this.loading.get(name)!;
      this.accounts.set(name, account);
      return account;
    } catch (error) {
      console.warn(error);
      this.loading.delete(name);
      return undefined;
    }
  }

  private async onUnhandled(event: EventName, args: unknown[]): Promise<void> {
    const name = requestName.exec(event)?.[1] ?? '';
    if (!isProvider(name) || this.accounts.has(name) || /:(status|complete)$/.test(event)) return;
    if (event === `${name}:status:check`) {
      vent.pub(`${name}:status`, false, false);
      if (typeof args[0] === 'function') args[0](false, false);
    } else if (await this.load(name)) {
      vent.pub(event, ...(args as never));
    } else {
      this.answerUnloaded(event, args);
    }
  }

  /** Answers a request whose code can't be downloaded like one that got no response. */
  private answerUnloaded(event: EventName, args: unknown[]): void {
    const unanswered = failure(0, 'timeout');
    const callback = args.at(-1);
    if (typeof callback === 'function') callback({ ...unanswered, error: { code: 0, message: 'timeout' } });
    else if (event.startsWith('api:search:'))
      vent.pub(`${event}:complete` as EventName, ...([unanswered, args[0]] as never));
    else if (event.endsWith(':connect')) tellRefusal(unanswered.responseStatus);
  }

  /** Ends the connections that the user has ended in another tab. */
  private readonly followTabs = async (): Promise<void> => {
    // also waits until the other tab's tokens are decrypted
    await preferencesSaved();
    if (!this.isSignedIn || !ownsStoredSession()) return;
    const connected = connectedAccounts();
    for (const [name, account] of this.accounts) if (account.token && !connected.includes(name)) account.forget();
  };

  private endAll(how: 'clean' | 'forget'): void {
    this.isSignedIn = false;
    for (const account of this.accounts.values()) account[how]();
  }

  destroy(): void {
    vent.onUnhandled = undefined;
    vent.destroy(this);
    globalThis.removeEventListener?.('storage', this.followTabs);
    for (const account of this.accounts.values()) account.destroy();
  }
}
