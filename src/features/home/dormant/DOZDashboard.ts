import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { Presenter } from '#view/Presenter';
import './DOZDashboard.css';

type ListType = 'folder' | 'file' | 'user';

interface MenuItem {
  label: string;
  link?: string;
  callback?(): void;
  className?: string;
}

const appIcons = {
  outlook: 'app-outlook',
  chrome: 'app-googlechrome',
  windows: 'app-windows',
  windowsPhone8: 'app-windows',
  mac: 'app-apple',
  ios: 'app-mobile',
  'google-play': 'app-google-play',
  blackberry: 'app-blackberry',
  office: 'app-office365',
};

export const convertAppIcon = (type: string): string => lookUp(appIcons, type) ?? '';

/** The side page of the older layout: profile, folders, settings, apps and help. Mounts on construction. */
export class DOZDashboard extends Presenter {
  /** Hooks for the owner to replace. */
  readonly event = {
    onActiveSync(_click: Event) {},
    clearEvent(_click: Event) {},
    changeFolder(_kind: 'mailbox' | 'file') {},
  };
  private list: ListType = 'folder';
  private menu: MenuItem[] = [{ label: Locale.View.ONLINE_HELP, link: setting('HELP_URL') }];
  private apps: string[] = [];

  constructor(root: HTMLElement) {
    super(root, { className: 'DOZDashboard' });
    this.mount();
  }

  showList(type: ListType): void {
    this.list = type;
    this.update();
    if (type !== 'user') this.event.changeFolder(type === 'folder' ? 'mailbox' : 'file');
  }

  /** Hides the folder selector, which the owner opens. */
  resizing(): void {
    this.root.querySelector('.folder-selector')?.setAttribute('hidden', '');
  }

  addMenuItem(item: MenuItem): void {
    this.menu.push(item);
    this.update();
  }

  clearMenu(): void {
    this.menu = [];
    this.update();
  }

  addLinks(appType: string): void {
    this.apps.push(appType);
    this.update();
  }

  clearUA(): void {
    this.apps = [];
    this.update();
  }

  protected template(): TemplateResult {
    const texts = Locale.View;
    const hasActiveSync = 'ActiveSync' in window && Boolean(QueryString.get('activesync'));
    const showsApps = App.platform === 'web' && screen.width >= 480;
    return html`
      <button class="btn btn-primary">${texts.NEW_SECURE_MESSAGE}</button>
      <section class="profile">
        <p class="portal-name"></p><p class="user"></p><p class="package"></p><div class="font-size-container"></div>
        ${[texts.ACCOUNT_SETTINGS, texts.FORGET_ME, texts.LOGOUT].map((text) => html`<button class="login-link">${text}</button>`)}
      </section>
      ${this.folders()}
      <button class="activesync-title" ?hidden=${!hasActiveSync} @click=${this.onActiveSync}>OFFICE365</button>
      <section>
        <button class="login-link">${texts.PUSH_SETTINGS}</button>
        <div id="chrome-inline-settings">
          ${this.inlineSwitch('gmail', texts.ENABLE_GMAIL_INLINE)}
          ${this.inlineSwitch('office', texts.ENABLE_OFFICE365_INLINE)}
        </div>
      </section>
      <section class="panel universal-access-panel ${showsApps ? '' : 'collapsed'}">
        <h2 class="panel-header">${texts.UNIVERSAL_ACCESS}</h2>
        <div class="panel-body universal-access">${this.apps.map(appLink)}</div>
      </section>
      <section class="panel collapsed">
        <h2 class="panel-header">${texts.HELP}</h2>
        <div class="panel-body">
          <ul class="menu-section">${this.menu.map(menuItem)}</ul>
          <p>${texts.PLATFORM}</p><p>${texts.VERSION}</p>
        </div>
      </section>
      <footer>${texts.POWERED_BY}</footer>`;
  }

  private folders(): TemplateResult {
    const texts = Locale.View;
    const choice = (type: ListType, text: string) =>
      html`<li attr=${type} @click=${(click: Event) => this.onFolderSelect(type, click)}><button>${text}</button></li>`;
    const list = (type: ListType, folders: Record<string, string | TemplateResult>) => html`
      <ul class="${type}-list dashboard-list" ?hidden=${type !== this.list}>
        ${Object.entries(folders).map(([folder, name]) => html`<li folder=${folder}>${name}</li>`)}
      </ul>`;
    const inbox = html`${texts.INBOX} <b class="badge">0</b>`;
    return html`
      <ul class="folder-selector" hidden>
        ${choice('folder', texts.SECURE_EMAIL)} ${choice('file', texts.SECURE_FILE)} ${choice('user', texts.SECURE_USER)}
      </ul>
      ${list('folder', { inbox, sent: texts.SENT, draft: texts.DRAFTS, archive: texts.ARCHIVED, trash: texts.TRASH })}
      ${list('file', { inbox: texts.ALL, sent: texts.RETRIEVED, draft: texts.SENT_UPLOADED })}
      ${list('user', {})}`;
  }

  private inlineSwitch(value: 'gmail' | 'office', text: string): TemplateResult {
    const key = `inline-setting-${value}` as const;
    const isOn = App.getPref()[key] === true;
    const onInlineChange = () => {
      App.setPref({ [key]: !isOn });
      this.update();
    };
    return html`
      <button role="switch" class=${isOn ? 'checked' : ''} aria-checked=${isOn} value=${value} @click=${onInlineChange}>${text}</button>`;
  }

  private onFolderSelect(type: ListType, click: Event): void {
    this.showList(type);
    this.resizing();
    this.event.clearEvent(click);
  }

  private onActiveSync(click: Event): void {
    this.event.clearEvent(click);
    this.event.onActiveSync(click);
  }
}

function menuItem({ label, link, callback, className = '' }: MenuItem): TemplateResult {
  if (className === 'compatable-mode')
    return html`
      <li class=${className}>
        <b class="icon-caution">${Locale.ViewDashboard.COMPATABLE_MODE}</b>
        <span>${label}</span>
        <button class="btn btn-default btn-normal" @click=${callback}>GO</button>
      </li>`;
  return html`
    <li class=${className}>
      <a class="login-link" href=${webAddress(link) ?? nothing} target="_blank" rel="noopener external" @click=${callback}>${label}</a>
    </li>`;
}

const appLink = (type: string) =>
  html`<span class="login-link access-item universal-icon icon-${convertAppIcon(type)}" @click=${showAppsPage}></span>`;

function showAppsPage(): void {
  if (document.body.classList.contains('preview-attachment')) vent.pub('pdfviewer:close');
  vent.pub('change:page', 'page');
}
