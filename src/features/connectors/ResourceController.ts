import { App } from '#app/App';
import { signOnAccount } from '#app/preferences/mailAccounts';
import type { MailAccount } from '#app/routing/route';
import { vent } from '#base/bus';
import type { IdentityProxy } from '#model/signing/IdentityProxy';
import { type IdProxyRecord, type ResourceList, refreshRequest, ServiceResource } from '#service/ServiceResource';
import { type Failure, hasAnswered } from '#service/transport/answer';
import { ask } from '#service/transport/ask';
import { whenReconnected } from '#view/onReconnect';
import { onRefusal } from '#view/onRefusal';
import type { Connectors } from './Connectors';
import { connectedAccounts, storedToken } from './storedTokens';

/** How many milliseconds the first route waits for a stored account. */
const longestWait = 3000;

const ssoTypes: Record<string, string> = { outlook: 'microsoft', google: 'google' };

/** The accounts that the service's identity proxy can connect for the signed-in user. */
export class ResourceController {
  /** Settles when the first route may open: once stored accounts are checked, or at once if there are none. */
  accountsChecked: Promise<unknown> = Promise.resolve();
  private list: ResourceList = {};
  private listRead: Promise<Failure | undefined> = Promise.resolve(undefined);
  private session = new AbortController();

  constructor(private readonly connectors: Connectors) {
    vent.on('init:resource', this.init, this);
    vent.on('session:end', this.forget, this);
    vent.on('search:resource', (provider, answer) => this.listRead.then(() => answer(this.search(provider))), this);
    vent.on('connect:resource', this.connect, this);
    vent.on('refresh:resource', (provider, token, answer) => answer(refreshRequest(provider, token)), this);
  }

  /** Whether the identity proxy holds an account of this provider ("outlook", "google"). */
  search(provider: string): boolean {
    return this.list.results?.some((resource) => resource.provider === provider) ?? false;
  }

  /** The provider that the user signed in with. */
  findAuth(): MailAccount | false {
    return signOnAccount() ?? false;
  }

  /** The identity proxy to use for re-authentication. */
  getReauthIdPx(name: string): IdentityProxy | false {
    return this.list.proxies?.find((proxy) => proxy.name === name) ?? false;
  }

  private init(): void {
    this.forget();
    const reconnection = this.reconnect();
    const checks = this.connectors.restore();
    if (checks.length === 0 && connectedAccounts().length === 0) return;
    const timeout = new Promise((resolve) => setTimeout(resolve, longestWait));
    this.accountsChecked = Promise.race([Promise.all([reconnection, ...checks]), timeout]);
  }

  /** Gets new tokens for the accounts that were connected when the user signed out. */
  private async reconnect(): Promise<void> {
    const { signal } = this.session;
    this.listRead = this.readList();
    const unread = await this.listRead;
    const lost = connectedAccounts().filter((provider) => !storedToken(provider) && this.search(provider));
    const failures = [unread, ...(await Promise.all(lost.map((provider) => this.takeTokens(provider))))];
    if (signal.aborted || failures.every((failure) => !failure || hasAnswered(failure))) return;
    vent.pub('assign:offline:status');
    whenReconnected(() => signal.aborted || void this.reconnect(), this);
  }

  /** Resolves to the response if it was a failure. */
  private async readList(): Promise<Failure | undefined> {
    const { signal } = this.session;
    const answer = await ask<ResourceList>(ServiceResource.getResources);
    if (signal.aborted) return undefined;
    if (answer.responseStatus) return answer;
    this.list = answer;
    const ssoType = ssoTypes[answer.results?.[0]?.provider ?? ''];
    if (!ssoType) return undefined;
    if (App.getPref().ssouser) App.setPref({ ssoType });
    // The sign-in published this before the list was known.
    vent.pub('portal:resource:update');
    return undefined;
  }

  private async connect(provider: string): Promise<void> {
    const refused = await this.takeTokens(provider);
    if (refused) onRefusal(refused, () => this.connect(provider));
  }

  /** Connects an account with tokens from the identity proxy. Resolves to the response if it was a failure. */
  private async takeTokens(provider: string): Promise<Failure | undefined> {
    const { signal } = this.session;
    const [record, account] = await Promise.all([
      ask<IdProxyRecord>((answered) => ServiceResource.connectResource(provider, answered)),
      this.connectors.load(provider),
    ]);
    if (signal.aborted) return undefined;
    if (record.responseStatus) return record;
    account?.idProxyAuth(record);
    const isConnected = await account?.ready();
    const module = App.Globals.route?.module;
    // Any list but that of the secure messages may be showing the row that offers to connect.
    if (isConnected && module && module !== App.ModuleNames.Messages)
      vent.pub('refresh:module:list', false, 'oauth-login');
    return undefined;
  }

  private forget(): void {
    this.session.abort();
    this.session = new AbortController();
    this.list = {};
  }

  destroy(): void {
    this.forget();
    vent.destroy(this);
  }
}
