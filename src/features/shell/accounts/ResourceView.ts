import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { signOnAccount } from '#app/preferences/mailAccounts';
import { type MailAccount, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { fill, fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { Upload } from '#model/files/Upload';
import { markup } from '#view/markup';
import { closeMenus } from '#view/menus/menus';
import { Presenter } from '#view/Presenter';
import { buttonOf, type ConnectedService, services, statusText } from './connectedServices';
import './ResourceView.css';

declare module '#app/App' {
  interface Application {
    /** Set by a host: accounts connected through single sign-on can be disconnected like any other. */
    ssoMixMode?: boolean;
  }
}

const modulesWithout: unknown[] = [ModuleNames.Settings, ModuleNames.Apps, ModuleNames.Campaigns];

/** Shows the status of external accounts below the list, and lets the user connect them. Mounts on construction. */
export class ResourceView extends Presenter {
  private connections = { outlook: { isConnected: false }, google: { isConnected: false } };

  constructor(root: HTMLElement) {
    super(root);
    vent.on('app:on:route', this.redraw, this);
    vent.on('portal:permissions:update', this.redraw, this);
    vent.on('to:hide:resource:view', () => closeMenus(), this);
    vent.on('outlook:status', (...status) => this.onStatus('outlook', ...status), this);
    vent.on('google:status', (...status) => this.onStatus('google', ...status), this);
    this.mount();
    this.redraw();
    vent.pub('outlook:status:check');
    vent.pub('google:status:check');
  }

  private get isOnline(): boolean {
    return Object.values(this.connections).some(({ isConnected }) => isConnected);
  }

  private onStatus(connector: MailAccount, isConnected: boolean, isBySignOn?: boolean): void {
    // the user opened the dropdown to connect this account, so it is no longer needed
    if (isConnected && !this.connections[connector].isConnected && connector === signOnAccount()) closeMenus();
    this.connections = { ...this.connections, [connector]: { isConnected, isBySignOn: isBySignOn && !App.ssoMixMode } };
    this.redraw();
  }

  private redraw(): void {
    const { route } = App.Globals;
    const isShown = route && App.portalPermissionsManager.isResourceEnabled && !modulesWithout.includes(route.module);
    this.root.classList.toggle('hide', !isShown);
    this.root.classList.toggle('active', this.isOnline);
    this.root.classList.toggle('disabled', !this.isOnline);
    this.update();
  }

  private onServiceClicked({ connector, name }: ConnectedService): void {
    // connecting or disconnecting reloads the app, which would abort the uploads
    if (!Upload.clean || App.Globals.mainPage?.classList.contains('progress-visible')) {
      const { TITLE, MESSAGE } = Locale.Outlook.UNABLE_TO_CONNECT;
      vent.pub('alert:event', { title: TITLE, message: fillHtml(MESSAGE) });
      return;
    }
    vent.pub(`${connector}:status:check`, (isConnected, isBySignOn) => {
      if (!isConnected) vent.pub(`${connector}:connect`);
      else if (!isBySignOn || App.ssoMixMode) askToDisconnect(connector, Locale.Resource.LIST[name]);
    });
  }

  // --- Rendering ---

  protected template() {
    const primary = signOnAccount();
    const others = services.filter(({ connector }) => connector !== primary);
    return html`
      <div class="overflow-btn">
        <button class="resource-status icon-power" aria-expanded="false">
          <span class="line">${statusText(this.connections, App.portalPermissionsManager, Locale.Resource)}</span>
        </button>
        <div class="dropdown up">
          ${primary ? this.connection(primary) : nothing}
          <ul>${others.map((service) => this.row(service))}</ul>
        </div>
      </div>`;
  }

  private connection(primary: MailAccount): TemplateResult {
    const { MICROSOFT_BEFORE_CONNECT, MICROSOFT_CONNECTED, GOOGLE_BEFORE_CONNECT, GOOGLE_CONNECTED, EXTRA_NOTE } =
      Locale.Resource;
    const notes = {
      outlook: { online: MICROSOFT_CONNECTED, offline: MICROSOFT_BEFORE_CONNECT },
      google: { online: GOOGLE_CONNECTED, offline: GOOGLE_BEFORE_CONNECT },
    };
    return html`
      <p>${notes[primary][this.isOnline ? 'online' : 'offline']}</p>
      <ul>${this.row(services.find(({ connector }) => connector === primary)!)}</ul>
      <small>${markup(fillHtml(EXTRA_NOTE))}</small>`;
  }

  private row(service: ConnectedService): TemplateResult {
    const { connector, name, icon } = service;
    const connection = this.connections[connector];
    const button = buttonOf(connector, connection, App.portalPermissionsManager);
    const label = Locale.Resource.BUTTON[button];
    const isButton = button === 'ENABLED' || button === 'CONNECTED';
    return html`
      <li class="connected-resource">
        <span class=${icon}>${Locale.Resource.LIST[name]}</span>
        ${connection.isConnected ? html`<span class="icon-check"></span>` : nothing}
        ${
          isButton
            ? html`<button class="btn btn-normal" @click=${() => this.onServiceClicked(service)}>${label}</button>`
            : html`<small>${label}</small>`
        }
      </li>`;
  }
}

function askToDisconnect(connector: MailAccount, name: string): void {
  const { TITLE, MESSAGE } = Locale.Resource.DISCONNECT;
  vent.pub('confirm:event', {
    title: fill(TITLE, { '%name%': name }),
    message: fillHtml(MESSAGE, { '%name%': name }),
    callback: (isConfirmed) => isConfirmed && vent.pub(`${connector}:disconnect`),
  });
}
