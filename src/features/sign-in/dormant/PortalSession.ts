import { App } from '#app/App';
import { isRegularWeb, servicecode } from '#app/launch/servicecode';
import type { PublicSettings } from '#app/portal/portalSettings';
import { type Preferences, preferencesSaved } from '#app/preferences/preferences';
import { K7Service } from '#service/k7/K7Service';
import { portalLookup } from '#service/portal/portalLookup';
import { ServiceService } from '#service/portal/ServiceService';
import { session } from '#service/session/session';
import { dropStoredSession } from '#service/session/storedSession';
import type { Answer } from '#service/transport/answer';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import type { Callback } from '#service/transport/operation';
import { userSettings } from '#service/user/userSettings';
import type { PortalChoice } from './hooks';

/** The legacy login's requests to the selected portal, and what it stores of them. */
export class PortalSession {
  /** Set when the selected portal has a page of its own, and so its own preferences. */
  foreignCode: string | undefined;
  private readonly requests = new Map<string, AbortController>();

  /** Aborts the previous request of the same kind. The promise of an aborted request never resolves. */
  ask<T>(kind: string, send: (callback: Callback<T>) => AbortController | undefined): Promise<Answer<T>> {
    this.requests.get(kind)?.abort();
    const current = new AbortController();
    this.requests.set(kind, current);
    return new Promise((resolve) => {
      const request = send((answer) => current.signal.aborted || resolve(answer));
      current.signal.addEventListener('abort', () => request?.abort());
    });
  }

  abort(): void {
    for (const request of this.requests.values()) request.abort();
  }

  pingVPS(apiUrl: string): Promise<Answer<object>> {
    return this.ask<object>('ping', (done) => portalLookup.pingVPS(apiUrl, done));
  }

  select(portal: PortalChoice): void {
    const { penCode = '', apiUrl } = portal;
    const isOwn = !isRegularWeb() || penCode.toLowerCase() === (servicecode() || '').toLowerCase();
    this.foreignCode = isOwn ? undefined : penCode;
    // the previous portal's session must not be sent to this one
    dropStoredSession();
    MessagingAPI.setSessionToken('');
    K7Service.updateAPIUrl(apiUrl);
    this.store(portal);
  }

  /** Writes to the selected portal's preferences. */
  store(values: Partial<Preferences>): void {
    if (this.foreignCode) App.setPortalPreferences(values, this.foreignCode);
    else App.setPref(values);
  }

  /** Loads the public settings and stores their branding. */
  async loadSettings(): Promise<Answer<PublicSettings>> {
    await this.ask<object>('ping', portalLookup.ping);
    const settings = await this.ask<PublicSettings>('settings', ServiceService.getServicePublicSettings);
    if (settings.responseStatus) return settings;
    const { branding = {}, serviceName, bannerLink } = settings;
    this.store({
      penImage: branding.imageLink64x || branding.imageLink48x || branding.imageLink24x,
      penBanner: branding.imageLinkBanner || settings.imageLinkBanner,
      poweredByImage: branding.poweredBy?.imageLink,
      penName: serviceName,
      bannerLink,
    });
    return settings;
  }

  async login(emailAddress: string, password: string): Promise<Answer<{ sessionToken: string }>> {
    dropStoredSession();
    const answer = await this.ask<{ sessionToken: string }>('login', (done) =>
      session.login(emailAddress, password, done),
    );
    if (!answer.responseStatus) this.keepToken(answer.sessionToken);
    return answer;
  }

  /** Exchanges a key for a session, and ends the session that a link handed over. */
  async authenticate(authKey: string): Promise<Answer<{ sessionToken: string }>> {
    MessagingAPI.setAuthToken(authKey);
    const answer = await this.ask<{ sessionToken: string }>('login', session.authenticate);
    if (answer.responseStatus) return answer;
    if (App.proxySessionToken) {
      session.logoutProxy();
      App.addExpiredToken(App.proxySessionToken);
    }
    this.keepToken(answer.sessionToken);
    return answer;
  }

  /** Requests and stores a "keep me logged in" key. */
  async newKey(): Promise<Answer<{ authenticationToken: string }>> {
    const answer = await this.ask<{ authenticationToken: string }>('key', userSettings.getNewAuthenticationToken);
    if (!answer.responseStatus) this.store({ authKey: answer.authenticationToken, keepLoggedIn: true });
    return answer;
  }

  async openForeignPortal(): Promise<void> {
    await preferencesSaved();
    if (this.foreignCode) App.assignPortal(this.foreignCode);
  }

  private keepToken(token: string): void {
    App.proxySessionToken = false;
    // the owner of the page's own portal is already cleared
    this.store(this.foreignCode ? { token, sessionOwner: '' } : { token });
  }
}
