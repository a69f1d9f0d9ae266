/*
 * Keeps two timers while a user is signed in: a probe of the service every ten minutes, and, for
 * single sign-on users only, a look at the provider's cookie every minute. `start` sets both
 * going; `stop` clears both and also runs on `reset:counter`. The probe hands its answer to `App`,
 * and in a separate window checks the stored key as well. A stale key leads straight to
 * `App.signInAgain`, whereas an ended provider session first shows a notice.
 */
import { App } from '#app/App';
import { isSSOUser } from '#app/permissions/isSSOUser';
import { getCookie } from '#app/platform/getCookie';
import { isSeparate } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { ServiceService } from '#service/portal/ServiceService';
import { session } from '#service/session/session';
import { storedSession } from '#service/session/storedSession';
import { BaseController } from '#view/BaseController';
import { openPopup } from '#view/windows/openPopup';
import { isStale } from './isStale';
import { loggedOff, providerCookie } from './providerCookie';

const minute = 60_000;

/** Polls to detect that the session has ended, at the service or at the identity provider. */
export class SessionWatch extends BaseController {
  private probeTimer: ReturnType<typeof setTimeout> | undefined;
  private cookieTimer: ReturnType<typeof setInterval> | undefined;

  constructor() {
    super();
    vent.on('reset:counter', this.stop, this);
    this.stops.push(() => this.stop());
  }

  start(): void {
    // Clearing first lets `start` be called again without leaving a second pair of timers running.
    this.stop();
    this.probeLater();
    if (!isSSOUser()) return;
    this.cookieTimer = setInterval(() => this.checkCookie(), minute);
    this.checkCookie();
  }

  private stop(): void {
    clearTimeout(this.probeTimer);
    clearInterval(this.cookieTimer);
  }

  /**
   * Uses a timeout that renews itself instead of an interval, so that `pausing` is read anew for
   * each round. With a `sessionTimeout` of 3, a probe scheduled while pausing comes after 30
   * minutes; a change in between counts only from the next round.
   */
  private probeLater(): void {
    const { pausing, pausingTimer } = App.Device;
    const factor = pausing ? pausingTimer.sessionTimeout : 1;
    this.probeTimer = setTimeout(
      () => {
        // The next round is scheduled before the request is made, so polling doesn't depend on an
        // answer.
        this.probeLater();
        ServiceService.getServiceSettingsFlag((answer) => App.checkSessionExpiredAPI(answer));
        if (isSeparate()) this.checkKey();
      },
      10 * minute * factor,
    );
  }

  /**
   * The key of a separate window ends with the session of the page that has opened it. A session that the window has
   * opened with that key doesn't.
   */
  private checkKey(): void {
    const { authKey } = storedSession();
    if (!authKey) return;
    session.authenticateT(authKey, ({ responseStatus }) => {
      // Other errors, such as a failed connection, say nothing about the key and must not sign the
      // user out.
      if (responseStatus && isStale(responseStatus)) App.signInAgain();
    });
  }

  private checkCookie(): void {
    // An empty value counts as a sign-out only if the cookie was seen before, and a missing one
    // (`undefined`) changes nothing. `loggedOff` has to be tested first: it is a non-empty string,
    // and the second branch would record it as a live session.
    const value = getCookie()[providerCookie];
    const wasSeen = App.getPref().cookie === providerCookie;
    if (value === loggedOff || (value === '' && wasSeen)) this.end();
    else if (value) App.setPref({ cookie: providerCookie });
  }

  private end(): void {
    // Without this, the check a minute later would open another notice while the first is still
    // open.
    this.stop();
    const { TITLE, MESSAGE } = Locale.Session.EXPIRED;
    const notice = { title: TITLE, message: fillHtml(MESSAGE), hideCloseIcon: true, interrupts: true };
    void openPopup('alert:event', notice).closed.then(() => App.signInAgain());
  }
}
