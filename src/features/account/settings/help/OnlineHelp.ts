import { html } from 'lit-html';
import { App } from '#app/App';
import { Folders, ModuleAction, ModuleNames } from '#app/routing/route';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';
import { AboutWindow } from '#widgets/branding/AboutWindow';
import { GetMenuItems, type HelpEntry } from './GetMenuItems';

/** The help entries that the portal configures. */
export class OnlineHelp extends Presenter {
  private about: AboutWindow | undefined;

  constructor(root: HTMLElement) {
    super(root, { className: 'OnlineHelp' });
    vent.on('servicesettings', () => this.update(), this);
  }

  protected override onDestroy(): void {
    this.about?.destroy();
  }

  private onAbout(): void {
    const { TITLE, PATTENTS } = Locale.Account.ABOUT;
    const { SUBSCRIPTION_TERMS_LONG, SUBSCRIPTION_TERMS } = Locale.Login;
    const terms = helpLink({ label: SUBSCRIPTION_TERMS, link: webAddress(setting('LEGAL_URL')), callback: undefined });
    this.about?.destroy();
    this.about = new AboutWindow({
      title: TITLE,
      pattents: PATTENTS.split('/').filter(Boolean),
      copyright: html`${SUBSCRIPTION_TERMS_LONG} ${terms}`,
    });
    this.about.show();
  }

  protected template() {
    const entries = GetMenuItems({ onAbout: () => this.onAbout(), onContactAdmin });
    return html`
      <div class="sub-module sub-module-help">
        <h2>${Locale.Account.HELP_PAGE}</h2>
        <ul class="menu-section">${entries.map((entry) => html`<li class="icon-record">${helpLink(entry)}</li>`)}</ul>
      </div>`;
  }
}

function onContactAdmin(): void {
  const module = ModuleNames.Messages;
  const folders = Folders[module];
  const folder = folders?.byName[folders.default];
  App.setRoute({ module, folder, action: ModuleAction.Compose, guid: null, subAction: null });
  vent.pub('view:compose:populate:support:message:contact');
}

function helpLink({ label, link, callback }: HelpEntry) {
  if (link) return html`<a href=${link} target="_blank" rel="external noopener" @click=${callback}>${label}</a>`;
  return callback ? html`<button class="btn-link" @click=${callback}>${label}</button>` : html`<span>${label}</span>`;
}
