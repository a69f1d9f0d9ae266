import { App } from '#app/App';
import { vent } from '#base/bus';
import type { IdentityProxy } from '#model/signing/IdentityProxy';
import { type ResourceList, refreshRequest, ServiceResource } from '#service/ServiceResource';
import { ask } from '#service/transport/ask';
import { onRefusal } from '#view/onRefusal';
import type { Connectors } from './Connectors';

/** How many milliseconds the first route waits for a stored account. */
const longestWait = 3000;

const ssoTypes: Record<string, string> = { outlook: 'microsoft', google: 'google' };

/** The accounts that the service's identity proxy can connect for the signed-in user. */
export class ResourceController {
  /** Settles when the first route may open: once stored accounts are checked, or at once if there are none. */
  accountsChecked: Promise<unknown> = Promise.resolve();
  private list: ResourceList = {};
  private listRead: Promise<void> = Promise.resolve();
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
  findAuth(): 'outlook' | 'google' | false {
    const { ssoType } = App.getPref();
    return ssoType === 'microsoft' ? 'outlook' : ssoType === 'google' && 'google';
  }

  /** The identity proxy to use for re-authentication. */
  getReauthIdPx(name: string): IdentityProxy | false {
    return this.list.proxies?.find((proxy) => proxy.name === name) ?? false;
  }

  private init(): void {
    this.forget();
    this.listRead = this.readList();
    const checks = this.connectors.restore();
    if (checks.length === 0) return;
    const timeout = new Promise((resolve) => setTimeout(resolve, longestWait));
    this.accountsChecked = Promise.race([Promise.all([this.listRead, ...checks]), timeout]);
  }

  private async readList(): Promise<void> {
    const { signal } = this.session;
    const answer = await ask<ResourceList>(ServiceResource.getResources);
    if (signal.aborted || answer.responseStatus) return;
    this.list = answer;
    const ssoType = ssoTypes[answer.results?.[0]?.provider ?? ''];
    if (!ssoType) return;
    if (App.getPref().ssouser) App.setPref({ ssoType });
    // The sign-in published this before the list was known.
    vent.pub('portal:resource:update');
  }

  private connect(provider: string): void {
    const { signal } = this.session;
    ServiceResource.connectResource(provider, async (record) => {
      const account = await this.connectors.load(provider);
      if (signal.aborted) return;
      if (record.responseStatus) return onRefusal(record, () => this.connect(provider));
      account?.idProxyAuth(record);
      const isConnected = await account?.ready();
      // Any list but that of the secure messages may be showing the row that offers to connect.
      if (isConnected && App.Globals.route?.module !== App.ModuleNames.Messages)
        vent.pub('refresh:module:list', false, 'oauth-login');
    });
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
