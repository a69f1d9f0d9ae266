import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { Latest } from '#base/Latest';
import { Locale } from '#locale/Locale';
import type { AdministratorRecord } from '#service/portal/administration';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { failedPanel } from '#view/failedPanel';
import { Presenter } from '#view/Presenter';
import { onAnyClose } from '#view/windows/onAnyClose';
import { renewAdminSession, serviceGuid } from '../adminSession';
import { type AdminConsole, type ConsoleRequest, loadConsole } from './adminConsole';

/** Hosts the administrator console: loads it, gives it a session, and tells it the view. Mounts on construction. */
export class PortalAdminController extends Presenter {
  private readonly dom = document.createElement('div');
  /** Set between the console's `init` and `destroy`, the only time in which it may be called. */
  private console: AdminConsole | undefined;
  private readonly starting = new Latest();
  /** Set while the failure of the last start is shown. */
  private retry: (() => void) | undefined;

  constructor(root: HTMLElement, uniqueId: string) {
    super(root, { className: 'PortalAdminController' });
    vent.on('prep:clear:content:region', this.onDestroyACXModule, this);
    vent.on('session:end', this.onDestroyACXModule, this);
    this.mount();
    this.showView(uniqueId);
  }

  showView(uniqueId: string): void {
    if (App.isAdmin === false) notAdmin();
    else if (this.console) {
      this.console.showViewById(uniqueId);
      this.console.setIsAcxLogin(App.isACXLogin === true);
    } else void this.start(uniqueId);
  }

  protected template(): TemplateResult {
    return html`${this.dom} ${this.retry ? failedPanel(this.retry) : nothing}`;
  }

  override destroy(done?: () => void): void {
    // The console is removed while its element is still in the page.
    this.onDestroyACXModule();
    super.destroy(done);
  }

  private async start(uniqueId: string): Promise<void> {
    const signal = this.starting.begin();
    this.offerRetry(undefined);
    try {
      const [adminConsole, sessionId] = await Promise.all([loadConsole(), currentSessionId()]);
      if (signal.aborted) return;
      this.renderView(adminConsole, sessionId);
      this.showView(uniqueId);
    } catch (error) {
      if (signal.aborted) return;
      console.error(error);
      this.offerRetry(() => void this.start(uniqueId));
    }
  }

  private offerRetry(retry: (() => void) | undefined): void {
    this.retry = retry;
    this.update();
  }

  private renderView(adminConsole: AdminConsole, sessionId: string): void {
    adminConsole.init({
      dom: this.dom,
      serviceGuid: serviceGuid(),
      sessionId,
      acxUrl: `${MessagingAPI.ssoUrl}/api`,
      sessionRequester: onSessionRequest,
      webappCallback,
      gatewayGuid: setting('GATEWAY_GUID'),
      messageRuleGuid: setting('MESSAGE_RULE_GUID'),
    });
    this.console = adminConsole;
  }

  private onDestroyACXModule(): void {
    this.starting.stop();
    this.console?.destroy(this.dom);
    this.console = undefined;
  }
}

async function currentSessionId(): Promise<string> {
  const { sessionId } = App.isAdmin || {};
  return sessionId || (await onSessionRequest()).sessionId;
}

/** Gets a new administrator session. Rejects with the error status if the service refuses. */
async function onSessionRequest(
  callback?: (sessionId: string) => void,
): Promise<AdministratorRecord & { sessionId: string }> {
  const answer = await renewAdminSession();
  if (answer.responseStatus) throw answer.responseStatus;
  const { sessionId } = answer;
  if (!sessionId) throw new Error('The response has no session id.');
  callback?.(sessionId);
  return { ...answer, sessionId };
}

function webappCallback({ options }: ConsoleRequest): void {
  if (!options) return;
  const { event, data, extraOptions, callbackFunction } = options;
  const bus = vent as { pub(event: string, ...args: unknown[]): void };
  if (!extraOptions) {
    bus.pub(event, data, callbackFunction);
    return;
  }
  const support = extraOptions.to === 'support' && { to: Service.getData('settings', 'administratorEmailAddress') };
  bus.pub(event, data, { ...extraOptions, ...support }, callbackFunction);
}

function notAdmin(): void {
  const { TITLE, TEXT } = Locale.Glowhall.NOT_ADMIN;
  vent.pub('alert:event', { title: TITLE, text: TEXT, ...onAnyClose(() => vent.pub('app:empty:route')) });
}
