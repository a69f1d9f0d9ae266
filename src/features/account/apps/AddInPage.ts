import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import { ownAddress } from '#service/session/storedSession';
import { askRenewing } from '#service/transport/ask';
import { ServiceUser } from '#service/user/ServiceUser';
import { markup } from '#view/markup';
import { tellRefusal } from '#view/onRefusal';
import { Presenter } from '#view/Presenter';
import { downloadLink } from './chooser';

/** Guides through the installation of the Outlook add-in, and sends its activation message. */
export class AddInPage extends Presenter {
  private isActivating = false;

  private async activate(): Promise<void> {
    if (this.isActivating) return;
    this.setActivating(true);
    const { responseStatus } = await askRenewing<object>(ServiceUser.activateUserMessage);
    this.setActivating(false);
    if (responseStatus) {
      tellRefusal(responseStatus);
      return;
    }
    const { SUCCESS } = Locale.Apps.Windows.Outlook.ACTIVATION;
    const message = fillHtml(SUCCESS, { '{email_address}': ownAddress() ?? '' });
    vent.pub('alert:event', { title: ' ', message });
  }

  private setActivating(isActivating: boolean): void {
    this.isActivating = isActivating;
    this.update();
  }

  protected template(): TemplateResult {
    const texts = Locale.Page;
    return html`
      <section class="sub-page sub-page-new sub-page-outlookToolbar">
        <header>
          <h1 class="icon-app-outlook"><span>${rich(texts.OUTLOOK_INSTALLATION)}</span></h1>
          <p class="tagline">${rich(texts.OUTLOOK_TAGLINE)}</p>
          <p>${rich(texts.OUTLOOK_EXPLAIN)}</p>
        </header>
        ${step(texts.OUTLOOK_STEP_1_TITLE, texts.OUTLOOK_STEP_1_DETAIL)}
        ${step(texts.OUTLOOK_STEP_2_TITLE, texts.OUTLOOK_STEP_2_DETAIL, downloadButton(), picture('run'))}
        ${step(texts.OUTLOOK_STEP_3_TITLE, texts.OUTLOOK_STEP_3_DETAIL, picture('download'))}
        ${step(texts.OUTLOOK_STEP_4_TITLE, texts.OUTLOOK_STEP_4_DETAIL, this.activateButton(), sampleLogin())}
        ${step(texts.OUTLOOK_MINIMUM_SYSTEM_REQUIREMENTS, texts.OUTLOOK_REQUIRE_VERSION, moreInfo())}
      </section>`;
  }

  private activateButton(): TemplateResult {
    return html`
      <button class="btn btn-normal activate-btn ${this.isActivating ? 'disabled' : ''}"
        aria-disabled=${this.isActivating} @click=${this.activate}>
        <span>${Locale.Page.ACTIVATE_WITH} <span class="portal-name">${App.getPref().penName}</span></span>
      </button>`;
  }
}

/** A text of the text table that may contain markup. */
const rich = (text: string) => markup(fillHtml(text));

const step = (title: string, detail: string, ...extras: unknown[]) =>
  html`<section class="step"><h2>${rich(title)}</h2>${rich(detail)}${extras}</section>`;

const picture = (name: string) =>
  html`<img src="/images/ua/install_outlook_toolbar_${name}.svg" width="320" height="140" alt="">`;

function downloadButton(): TemplateResult {
  const link = downloadLink('outlookToolbar');
  const label = rich(Locale.Page.DOWNLOAD_TOOLBAR);
  const classes = 'btn btn-primary icon-download download-btn download-outlook';
  return link
    ? html`<a class=${classes} href=${link} target="_blank" rel="external noopener">${label}</a>`
    : html`<button class=${classes} disabled>${label}</button>`;
}

/** Shows what the add-in's own sign-in form looks like. */
function sampleLogin(): TemplateResult {
  const { FORGOT_YOUR_PASSWORD, SECURE_LOGIN } = Locale.Login;
  return html`
    <div class="sample-login" inert>
      <loginportalheaderwidget penonly></loginportalheaderwidget>
      <input type="text" value="name@company.example" disabled>
      <input type="text" value="••••••••" disabled>
      <small>${FORGOT_YOUR_PASSWORD}</small>
      <button class="btn btn-primary" disabled>${SECURE_LOGIN}</button>
    </div>`;
}

/** The text has an empty link where the help address goes, so it is left out when the portal has no such address. */
function moreInfo() {
  const address = webAddress(Service.getData('settings', 'menu')?.help?.link);
  if (!address) return nothing;
  const [before = '', after = ''] = Locale.Page.OUTLOOK_MORE_INFO.split(/<a\b[^>]*><\/a>/);
  const link = html`<a class="online-help-link" href=${address} target="_blank" rel="external noopener">${address}</a>`;
  return html`<p>${rich(before)}${link}${rich(after)}</p>`;
}
