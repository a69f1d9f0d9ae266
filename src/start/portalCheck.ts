import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { isRegularWeb, servicecode } from '#app/launch/servicecode';
import { Portal, usePresetPortal } from '#app/platform/Portal';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { K7Service } from '#service/legacy/K7Service';
import { Discovery, restoreRoute } from '#service/portal/Discovery';
import { type PortalRecord, ServiceAPI } from '#service/portal/ServiceAPI';
import { sessionTokenOf } from '#service/session/sessionTokenOf';
import { claimStoredSession, dropUnlabelledSession, storedSession } from '#service/session/storedSession';
import { ask } from '#service/transport/ask';
import { MessagingAPI } from '#service/transport/MessagingAPI';

let pinged: Promise<unknown> = Promise.resolve();

/** Resolves once the ping has finished. The features need the server's build from it; the sign-in page does not. */
export const whenPinged = (): Promise<unknown> => pinged;

/**
 * Resolves the page's portal and any session passed in the URL. May instead start a redirect to the portal's single
 * sign-on.
 */
export async function portalCheck(): Promise<void> {
  const code = portalCode();
  const portal = code ? await findPortal(code) : undefined;
  usePresetPortal();
  K7Service.updateAPIUrl(App.getPref().apiUrl);
  claimStoredSession();
  if (MessagingAPI.vpsUrl === MessagingAPI.ssoUrl) return;

  // Wait for the event: a cached ping calls back immediately, but only a fresh one has the server's build.
  pinged = new Promise((resolve) => vent.once('api:ping:complete', resolve));
  ServiceAPI.ping();
  // After a re-authentication the stored session goes on: another sign-on would lose the proof.
  const hasSession = (await takeSession(portal)) || QueryString.has('ReauthToken');
  if (!hasSession && portal && (isRegularWeb() || !hasCredentials())) Discovery.signOnByItself(portal);
}

/** Whether the page can sign in with what is stored. Only a frame or the phone app keeps its session between visits. */
export function hasCredentials(): boolean {
  const { token, authKey } = storedSession();
  return Boolean((!isRegularWeb() && token) || (authKey && App.getPref().keepLoggedIn));
}

function portalCode(): string | undefined {
  if (App.platform === 'mobile') return App.getPref().penCode;
  // A frame without a portal in its URL uses the portal of the host page's user.
  if (Portal.mode === 'webapp') return location.pathname.split('/')[1] || App.getPref().sourcePenCode;
  return servicecode() || undefined;
}

async function findPortal(code: string): Promise<PortalRecord | undefined> {
  // A browser tab authenticates again on every visit.
  if (isRegularWeb()) App.setPref({ token: false });
  const answer = await ask<Partial<PortalRecord>>((answered) => ServiceAPI.publicGetServiceSingle(code, answered));
  if (!answer.responseStatus) {
    if (answer.urls) return keepPortal(answer as PortalRecord);
    // An empty response: there is no such portal.
    App.removePortal();
    return undefined;
  }
  if (`${answer.responseStatus.errorCode}` === '800')
    vent.once('app:init:controller', () => setTimeout(askToRetry, 1000));
  return undefined;
}

function keepPortal(portal: PortalRecord): PortalRecord {
  const { serviceGuid, serviceCode, serviceName, urls, branding } = portal;
  const { penCode } = App.getPref();
  // In a frame all portals share one set of preferences. Never send one portal's credentials to another.
  if (penCode && penCode.toLowerCase() !== serviceCode.toLowerCase()) dropUnlabelledSession();
  App.setPref({
    apiUrl: urls.MessagingApi,
    webUrl: urls.Webmail,
    penName: serviceName,
    penImage: branding?.Square64x || branding?.Square48x || branding?.Square24x || '',
    poweredByImage: (branding && (portal.Banner || branding.Banner)) || '',
    penGuid: serviceGuid,
    penCode: serviceCode,
  });
  Discovery.discoveryData = portal;
  return portal;
}

/** Picks up a session passed in the URL. Returns whether there was one. */
async function takeSession(portal: PortalRecord | undefined): Promise<boolean> {
  const token = QueryString.get('t');
  // A token that is not a valid header value would break every request, even after a reload.
  const isToken = token && /^[\x21-\x7e]+$/.test(token);
  if (isToken && !App.getExpiredToken(token)) {
    // The token stays in the URL until sign-in has exchanged it.
    App.proxySessionToken = token;
    App.isProxySessionSso = Boolean(portal?.ssoEnabled);
    restoreRoute();
    return true;
  }
  QueryString.cleanItem('t');
  const [authGuid, dataToken] = [QueryString.get('AuthGuid'), QueryString.get('Token')];
  let session: string | false = false;
  if (authGuid) {
    const answer = await ask<{ authData?: string }>((answered) => ServiceAPI.getAuthData(authGuid, answered));
    session = sessionTokenOf('authData' in answer && answer.authData);
  } else if (dataToken) {
    const answer = await ask<{ data?: string }>((answered) => ServiceAPI.getData(dataToken, answered));
    session = sessionTokenOf('data' in answer && answer.data);
    App.isProxySessionSso = true;
  }
  if (session) App.proxySessionToken = session;
  if (token || authGuid || dataToken) QueryString.hideTokens();
  return session !== false;
}

function askToRetry(): void {
  const { PORTAL_RETRY_TITLE, PORTAL_RETRY_MESSAGE } = Locale.Login;
  vent.pub('confirm:event', {
    title: PORTAL_RETRY_TITLE,
    message: fillHtml(PORTAL_RETRY_MESSAGE),
    cancelText: Locale.Notification.CANCEL_BUTTON,
    confirmText: Locale.Notification.OK_BUTTON,
    callback: (isConfirmed) => (isConfirmed ? location.reload() : App.removePortal()),
  });
}
