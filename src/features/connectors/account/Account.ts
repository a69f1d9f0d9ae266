import { App } from '#app/App';
import { preferencesSaved } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { ConnectionStatus, ConnectorAnswer, ConnectorFailure, StatusAnswer } from '#model/mail/ConnectorAnswer';
import { leaveForProvider } from '../authorization';
import { oauthClient } from '../settings';
import { type OauthTokenRecord, removeToken, storedToken, storeToken } from '../storedTokens';
import type { AccountCheck, Provider } from './Provider';
import { RequestQueue } from './RequestQueue';
import { type Renewal, renewToken } from './renewToken';
import { reserveRefreshToken } from './reserveRefreshToken';
import { isOutage, type OutsideRequest, refusal, send, unanswered } from './send';

/** How often one call is repeated after its token was rejected. */
const retryLimit = 3;
/** A resume renews a token that is older than this many milliseconds. */
const refreshingGap = 30 * 60_000;
/** Milliseconds between two looks at a provider that was out of reach or overloaded. */
const outageInterval = 30_000;
const defaultLifetimeSeconds = 3600;

/** The user's account at one provider: its token, its status, and the requests that carry the token. */
export class Account {
  /** Whether the provider has confirmed the token. */
  loggedIn = false;
  token?: OauthTokenRecord;
  private connection = new AbortController();
  private readonly queue: RequestQueue;
  private checking?: Promise<void>;
  private refreshing?: Promise<Renewal>;
  private refreshingTime = 0;
  private countdown?: ReturnType<typeof setTimeout>;
  private nextLook?: ReturnType<typeof setTimeout> | undefined;
  /** What has failed was loaded again, and the user has opened nothing since. */
  private hasResumed = false;

  /** Subscribes with the account as context; `destroy` also ends other subscriptions that use it. */
  constructor(readonly provider: Provider) {
    const { prefix, atOnce } = provider;
    this.queue = new RequestQueue(atOnce);
    vent.on(`${prefix}:auth`, this.authCall, this);
    vent.on(`${prefix}:connect`, () => vent.pub(`${prefix}:auth`), this);
    vent.on(`${prefix}:disconnect`, this.disconnect, this);
    vent.on(`${prefix}:toggle`, () => vent.pub(`${prefix}:${this.loggedIn ? 'disconnect' : 'connect'}`), this);
    vent.on(`${prefix}:expired`, this.offerLogin, this);
    vent.on(`${prefix}:status:check`, this.statusCheck, this);
    vent.on(
      `${prefix}:refresh`,
      (callback) => this.refresh().then((renewal) => callback?.(renewal === 'renewed')),
      this,
    );
    vent.on('oauth:resource:refresh', this.oauthRefresh, this);
    vent.on(
      'app:on:route',
      () => {
        this.hasResumed = false;
      },
      this,
    );
    vent.on('extend:api:refresh', () => this.expireCountdown(), this);
  }

  /** Aborts when the current connection ends. Read it before an `await`, and check it before keeping a response. */
  get signal(): AbortSignal {
    return this.connection.signal;
  }

  destroy(): void {
    this.forget();
    vent.destroy(this);
  }

  // --- Connecting ---

  /** Takes in the stored record, if there is one and no token is held yet. */
  async restore(): Promise<void> {
    const record = storedToken(this.provider.prefix);
    if (record && !this.token && !this.checking) {
      if (record.idproxy) this.idProxyAuth(record);
      else if (record.code) this.track(this.codeCall(record));
      else this.track(this.accessAuth(record));
    }
    await this.checking;
  }

  /** Takes in a token from the identity proxy, unless it was issued by another provider. */
  idProxyAuth({ access_token, refresh_token, idProviderUrl, clientId }: OauthTokenRecord): void {
    const { authKey } = this.provider;
    if (!authKey || !idProviderUrl?.includes(authKey)) return;
    this.keep({ idproxy: true, access_token, refresh_token, idProviderUrl, clientId });
    this.track(this.check());
  }

  /** Waits for the account check, and resolves to whether the account is connected. */
  async ready(): Promise<boolean> {
    if (this.token && !this.loggedIn && !this.checking) this.track(this.check());
    await this.checking;
    return this.loggedIn;
  }

  private track(check: Promise<void>): void {
    const { signal } = this;
    this.checking = check.finally(() => {
      if (!signal.aborted) this.checking = undefined;
    });
  }

  private async codeCall(record: OauthTokenRecord): Promise<void> {
    const { signal } = this;
    // A code is good only once.
    removeToken(this.provider.prefix);
    const answer = await this.provider.exchange?.(record);
    if (answer && !answer.error && answer.access_token && !signal.aborted) await this.accessAuth(answer);
  }

  private accessAuth(record: OauthTokenRecord): Promise<void> {
    this.keep(record);
    this.expireCountdown(true);
    return this.check();
  }

  private keep(record: OauthTokenRecord): void {
    this.token = { ...record, token_type: 'Bearer', clientId: record.clientId || this.clientId };
    this.refreshingTime = Date.now();
    storeToken(this.provider.prefix, this.token);
  }

  private get clientId(): string {
    return this.token?.clientId || oauthClient(this.provider.prefix).clientId || '';
  }

  /** A refused token gets one refresh and a second check before it is dropped. */
  private async check(): Promise<void> {
    const { signal } = this;
    const ask = async (): Promise<AccountCheck> => (await this.provider.check?.()) ?? {};
    let outcome = await ask();
    if (outcome === 'refused' && !signal.aborted) {
      const renewal = await this.refresh();
      if (renewal === 'renewed') outcome = await ask();
      else if (renewal === 'outage') outcome = 'unknown';
    }
    if (signal.aborted || outcome === 'unknown') return;
    if (outcome === 'refused') return this.clean();
    this.loginConfirm(outcome.address);
    this.provider.onConnected?.();
  }

  private loginConfirm(address?: string | null): void {
    this.loggedIn = true;
    App.idProvider = { ...App.idProvider, [this.provider.prefix]: address || false };
    this.statusCheck();
  }

  private statusCheck(callback?: (...status: ConnectionStatus) => void): void {
    const status: ConnectionStatus = [this.loggedIn, this.token?.idproxy === true];
    vent.pub(`${this.provider.prefix}:status`, ...status);
    callback?.(...status);
  }

  private authCall(): void {
    const { provider, clientId } = this;
    this.clean();
    if (provider.authorize) {
      provider.authorize();
      return;
    }
    const authorizeUrl = (state: string) => provider.authorizeUrl({ clientId, redirectUri: location.origin, state });
    vent.pub('search:resource', provider.prefix, (isFound) => {
      if (isFound) vent.pub('connect:resource', provider.prefix);
      else void leaveForProvider(provider.prefix, authorizeUrl);
    });
  }

  // --- Disconnecting ---

  /** Ends this tab's connection, but leaves the stored record to the other tabs. */
  forget(): void {
    this.connection.abort();
    this.connection = new AbortController();
    this.queue.release();
    clearTimeout(this.countdown);
    clearTimeout(this.nextLook);
    this.loggedIn = false;
    this.token = this.checking = this.refreshing = this.nextLook = undefined;
    App.idProvider = { ...App.idProvider, [this.provider.prefix]: false };
    this.provider.onClean?.();
    this.statusCheck();
  }

  clean(): void {
    removeToken(this.provider.prefix);
    this.forget();
  }

  private async disconnect(): Promise<void> {
    this.clean();
    App.setRoute({ action: null, guid: null });
    vent.pub('refresh:module:list', false, 'oauth-logout');
    await preferencesSaved();
    App.reload();
  }

  // --- Renewing the token ---

  /** Renews the token. Concurrent calls share one request, as a refresh token is good once. */
  refresh(): Promise<Renewal> {
    const { signal } = this;
    this.refreshing ??= this.refreshCall().finally(() => {
      if (!signal.aborted) this.refreshing = undefined;
    });
    return this.refreshing;
  }

  private async refreshCall(): Promise<Renewal> {
    const { signal, provider } = this;
    this.refreshingTime = Date.now();
    clearTimeout(this.countdown);
    if (!this.token?.refresh_token) return 'refused';
    const reservation = await reserveRefreshToken(provider.prefix, this.token, signal);
    if (!reservation) {
      // The user has disconnected the account in another tab.
      if (!signal.aborted) this.forget();
      return 'refused';
    }
    const { record, release } = reservation;
    const renewed = await renewToken(provider.prefix, record, signal);
    release(typeof renewed === 'object' && renewed.refresh_token !== record.refresh_token);
    if (typeof renewed !== 'object') return renewed;
    if (signal.aborted) return 'refused';
    this.keep(renewed);
    this.expireCountdown();
    if (this.loggedIn) void this.recheck();
    return 'renewed';
  }

  /** Only confirms: if the new token is no good either, the next request finds out and tells the user. */
  private async recheck(): Promise<void> {
    const { signal } = this;
    const outcome = await this.provider.check?.();
    if (typeof outcome === 'object' && !signal.aborted) this.loginConfirm(outcome.address);
  }

  private oauthRefresh(): void {
    if (this.loggedIn && Date.now() > this.refreshingTime + refreshingGap) void this.refresh();
  }

  /** Schedules a refresh after two thirds of the token's lifetime or, for a token of unknown age, after a second. */
  private expireCountdown(isSoon = false): void {
    if (!this.provider.expireCounter || !this.token) return;
    clearTimeout(this.countdown);
    const lifetime = Number(this.token.expires_in ?? defaultLifetimeSeconds) * 1000;
    // `setTimeout` fires at once for a delay beyond 32 bits.
    const delay = isSoon ? 1000 : Math.min((lifetime * 2) / 3, 2 ** 31 - 1);
    if (delay > 0) this.countdown = setTimeout(() => this.refresh(), delay);
  }

  // --- Requests ---

  /** Sends a request with the token, whether or not it is confirmed, and does not react to a rejection. */
  async sendUnchecked<T = StatusAnswer>(request: OutsideRequest): Promise<ConnectorAnswer<T>> {
    const { signal, provider } = this;
    const answer = await this.queue.run(() => {
      const token = this.token?.access_token ?? '';
      const header = provider.tokenHeader?.(token) ?? { Authorization: `Bearer ${token}` };
      return send<T>({ ...request, headers: { ...header, ...request.headers } }, signal);
    });
    if (answer.error && isOutage(answer) && !signal.aborted && !request.signal?.aborted) this.lookLater();
    return answer;
  }

  /**
   * Sends a request once the account is confirmed, and handles a rejected token as `onRejection` says. `policy` replaces
   * what the provider does without a response.
   */
  async request<T = StatusAnswer>(
    request: OutsideRequest,
    policy: Pick<Provider, 'onUnreachable'> = this.provider,
  ): Promise<ConnectorAnswer<T>> {
    const { signal, provider } = this;
    if (!(await this.ready()) || signal.aborted) return refusal('NotConnected', 'The account is not connected.');
    for (let replays = 0; ; replays++) {
      const { token } = this;
      const answer = await this.sendUnchecked<T>(request);
      if (!answer.error || signal.aborted) return answer;
      if (answer.responseStatus) policy.onUnreachable?.();
      if (!(provider.isRejection ?? isUnauthorized)(answer)) return answer;
      if (provider.onRejection === 'disconnect' || replays === retryLimit) {
        this.giveUp();
        return answer;
      }
      // Another call may have renewed the token while this one was under way.
      const renewal = this.token === token ? await this.refresh() : 'renewed';
      if (signal.aborted) return answer;
      if (renewal === 'outage') return unanswered('timeout');
      if (provider.onRejection === 'refresh') {
        if (renewal === 'refused') this.giveUp();
        return answer;
      }
    }
  }

  // --- After an outage of the provider ---

  private lookLater(wasAway = false): void {
    this.nextLook ??= setTimeout(() => void this.look(wasAway), outageInterval);
  }

  /** The check of the connection does not notice an outage of the provider alone, nor its end. */
  private async look(wasAway: boolean): Promise<void> {
    const { signal, provider } = this;
    const isBack = this.loggedIn ? (await provider.check?.()) !== 'unknown' : await this.ready();
    if (signal.aborted) return;
    this.nextLook = undefined;
    if (!isBack) {
      this.lookLater(true);
      return;
    }
    // a request that fails although the provider answers would be repeated for good
    if (this.hasResumed && !wasAway) return;
    this.hasResumed = true;
    vent.pub('reset:timeout:alert');
    vent.pub('app:resume', provider.prefix);
  }

  /** The lists of the account close what they show of it. What the user is writing stays open. */
  private giveUp(): void {
    this.clean();
    this.offerLogin();
  }

  private offerLogin(): void {
    const { prefix, displayName } = this.provider;
    if (!displayName) return;
    const { INVALID_SESSION, LOGIN } = Locale.Session;
    App.showErrorWindow({
      titleText: INVALID_SESSION.TITLE.replaceAll('{type}', displayName()),
      content: INVALID_SESSION.TEXT.replaceAll('{type}', displayName()),
      confirmBtnText: LOGIN,
      headerIconClass: 'icon-clock',
      onOkClicked(dialog) {
        dialog.close();
        vent.pub(`${prefix}:connect`);
      },
    });
  }
}

const isUnauthorized = ({ error }: ConnectorFailure) => error.code === 401 || error.code === 403;
