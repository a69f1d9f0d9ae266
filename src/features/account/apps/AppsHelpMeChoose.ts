import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, ModuleNames, routeText } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';
import { type Level, levels, type OfferedApp } from './chooser';

/** Lets the user pick a platform, and shows the apps for it. It starts on the device's own platform. */
export class AppsHelpMeChoose extends Presenter {
  private platform: string | undefined = App.platformInfo.platform;

  constructor(root: HTMLElement) {
    super(root, { className: 'AppsHelpMeChoose' });
  }

  private showLevel(platform: string): void {
    this.platform = platform;
    this.update();
  }

  protected template(): TemplateResult {
    const { title, description } = Locale.Apps.Header;
    const offered = levels().filter(({ apps }) => apps.length > 0);
    const open = offered.find(({ platform }) => platform === this.platform);
    return html`
      <header><h2>${title}</h2><p>${description}</p></header>
      <div class="toolbar platforms">${offered.map((level) => this.platformButton(level))}</div>
      ${open && html`<ul id=${open.platform} class="level" aria-label=${open.label}>${open.apps.map(appItem)}</ul>`}`;
  }

  private platformButton({ platform, label, icon }: Level): TemplateResult {
    const isActive = platform === this.platform;
    return html`
      <button class="btn btn-normal icon-${icon} ${isActive ? 'active' : ''}" app=${platform} aria-pressed=${isActive}
        @click=${() => this.showLevel(platform)}>${label}</button>`;
  }
}

const appItem = (app: OfferedApp) => html`
  <li class="${app.className} icon-${app.icon}">
    <div><h3>${app.texts.Title}</h3><p>${app.texts.Description}</p></div>
    ${installLink(app)}
  </li>`;

function installLink({ key, link, texts }: OfferedApp): TemplateResult {
  const { INSTALL } = Locale.Apps;
  const label = `${INSTALL}: ${texts.Title}`;
  if (key !== 'outlookToolbar')
    return html`
      <a class="btn btn-primary" app=${key} aria-label=${label} href=${link} target="_blank" rel="external noopener">${INSTALL}</a>`;
  const folder = App.Globals.route?.folder;
  const page = routeText({ module: ModuleNames.Apps, folder, action: ModuleAction.View, guid: key });
  return html`<a class="btn btn-primary" app=${key} aria-label=${label} href="#${page}">${INSTALL}</a>`;
}
