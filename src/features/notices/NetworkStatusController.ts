import { App } from '#app/App';
import { baseUrl } from '#app/settings';
import { hasUnsavedWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { ServiceAPI } from '#service/portal/ServiceAPI';
import { type Answer, hasAnswered } from '#service/transport/answer';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { BaseController } from '#view/BaseController';
import { NetworkStatusBar } from './NetworkStatusBar';
import { type ErrorWindow, showErrorWindow } from './showErrorWindow';

declare module '#app/settings' {
  interface Settings {
    /** Origin that serves the images. Defaults to the page's origin. */
    CDN_URL?: string;
  }
}

const second = 1000;
/** Between two checks while nothing fails. After an outage, the checks stay more frequent. */
const usualInterval = 120 * second;
/** Consecutive failed checks tolerated before the connection counts as lost. */
const retryLimit = 5;

/** Polls whether the service is reachable, and shows the offline bar when it isn't. */
export class NetworkStatusController extends BaseController {
  private timer: ReturnType<typeof setInterval> | undefined;
  private retry = 0;
  /** The state last acted on; undefined before the first status update. */
  private isOnline: boolean | undefined;
  /** The browser or a check has found no connection since the last "app:resume". */
  private isAway = false;
  /** "app:resume" was published although the connection had not been away, and the user has pressed nothing since. */
  private hasRepeated = false;
  /** Set by a retry, so that reconnecting after it does not publish "app:resume". */
  private isRetried = false;
  private isManualRetry = false;
  private bar: NetworkStatusBar | undefined;
  private errorWindow: ErrorWindow | undefined;

  constructor() {
    super();
    vent.on('update:online:status', this.onUpdate, this);
    vent.on('check:online:status', this.onCheck, this);
    vent.on('retry:online:status', this.onRetry, this);
    vent.on('assign:offline:status', this.onAssignOffline, this);
    vent.on('show:offline:alert', this.showBar, this);
    vent.on('show:timeout:alert', this.onShowTimeout, this);
    vent.on('reset:timeout:alert', this.onResetTimeout, this);
    this.followBrowser();
    const firstCheck = setTimeout(() => this.check(), 5 * second);
    this.checkEvery(usualInterval);
    this.stops.push(
      () => clearTimeout(firstCheck),
      () => clearInterval(this.timer),
      () => this.closeBar(),
      () => this.onResetTimeout(),
    );
  }

  private followBrowser(): void {
    const lifetime = new AbortController();
    const { signal } = lifetime;
    const onOffline = () => {
      this.isAway = true;
    };
    const onClick = ({ isTrusted }: Event) => {
      // the page clicks its own buttons, too
      if (isTrusted) this.hasRepeated = false;
    };
    window.addEventListener('offline', onOffline, { signal });
    window.addEventListener('click', onClick, { signal, capture: true });
    window.addEventListener('online', () => this.check(), { signal });
    this.stops.push(() => lifetime.abort());
  }

  private checkEvery(interval: number): void {
    clearInterval(this.timer);
    this.timer = setInterval(() => this.check(), interval);
  }

  private check(): void {
    this.onCheck((isOnline) => vent.pub('update:online:status', isOnline), this.isOnline === false);
  }

  /**
   * Tests the connection by loading a small image with a cache-busting URL. Ad blockers refuse it, and its server may be
   * up while the portal is not. So the portal has the last word if the image fails, or after the failure of a request.
   */
  private onCheck(callback: (isOnline: boolean) => void, isAfterFailure = false): void {
    const image = new Image();
    const ping = () => ServiceAPI.pingVPS(MessagingAPI.vpsUrl, onPing);
    const onPing = (answer: Answer<unknown>) => {
      const isOnline = hasAnswered(answer);
      this.isAway ||= !isOnline;
      callback(isOnline);
    };
    image.onload = () => (isAfterFailure ? ping() : callback(true));
    image.onerror = ping;
    image.src = `${baseUrl('CDN_URL')}/images/o.gif?d=${encodeURIComponent(new Date().toISOString())}`;
  }

  private onUpdate(isOnline: boolean): void {
    if (isOnline) this.onOnline();
    else if (this.isOnline !== false) this.onOffline();
  }

  private onOnline(): void {
    const isReconnection = (this.isAway || this.isOnline === false) && !this.isRetried && this.isWorthResuming();
    if (this.bar && this.isOnline !== false) this.checkEvery(usualInterval);
    this.retry = 0;
    this.isOnline = true;
    this.closeBar();
    if (this.isManualRetry) reloadOrResume();
    this.isManualRetry = false;
    if (isReconnection) vent.pub('app:resume', 'network');
  }

  /**
   * What gets no answer although the connection stands is loaded once more, and then not until the user has pressed
   * something: it would fail for good, as a download that a virus scanner cuts off.
   */
  private isWorthResuming(): boolean {
    const { isAway, hasRepeated } = this;
    this.isAway = false;
    this.hasRepeated ||= !isAway;
    return isAway || !hasRepeated;
  }

  private onOffline(): void {
    this.isRetried = false;
    this.isOnline = this.retry < retryLimit;
    if (this.isOnline) this.retry += 1;
    else this.showBar();
    this.checkEvery(this.isOnline && !this.bar ? 30 * second : 10 * second);
  }

  private onRetry(isManual = false): void {
    // an automatic retry must not cancel the reload that the user asked for
    this.isManualRetry ||= isManual;
    this.isRetried = true;
    this.retry = 0;
    this.check();
    vent.pub('reset:timeout:alert');
  }

  private onAssignOffline(): void {
    this.isOnline = false;
    this.isRetried = false;
    this.checkEvery((this.bar ? 10 : 30) * second);
  }

  /** Does nothing until the main page is rendered. A check soon removes a bar that a single failed request has shown. */
  private showBar(): void {
    const header = document.getElementById('network-status-header');
    if (this.bar?.root === header && this.bar?.isMounted) return;
    this.closeBar();
    if (!header) return;
    this.bar = new NetworkStatusBar(header);
    this.checkEvery(10 * second);
  }

  private closeBar(): void {
    this.bar?.destroy();
    this.bar = undefined;
  }

  private onShowTimeout(): void {
    const { TITLE, TITLE_NOTE, MESSAGE } = Locale.ApiTimeout;
    this.onResetTimeout();
    this.errorWindow = showErrorWindow({
      hideCloseIcon: true,
      titleText: TITLE,
      titleNote: TITLE_NOTE,
      content: MESSAGE,
      confirmBtnText: Locale.MessageList.REFRESH,
      headerIconClass: 'icon-clock',
      onOkClicked: () => {
        this.onResetTimeout();
        reloadOrResume();
      },
    });
  }

  private onResetTimeout(): void {
    this.errorWindow?.close();
    this.errorWindow = undefined;
  }
}

/** A page with unsaved work stays, and only fetches what it has missed. */
function reloadOrResume(): void {
  if (!hasUnsavedWork()) {
    App.reload();
    return;
  }
  vent.pub('hide:main:page:loader');
  vent.pub('app:resume', 'network');
}
