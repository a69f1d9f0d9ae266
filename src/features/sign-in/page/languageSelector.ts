import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { languageNames } from '#locale/languageNames';
import { lookUp } from '#locale/lookUp';
import { closeMenus } from '#view/menus/menus';

const isOffered = () => App.portalPermissionsManager.isPublicLocalizationEnabled;

/** Renders nothing if the portal has localization disabled. */
export function languageSelector(): TemplateResult | typeof nothing {
  if (!isOffered()) return nothing;
  const { lang = 'en' } = App.getPref();
  const row = ([code, name]: [string, string]) => html`
    <li>
      <button type="button" lang=${code} aria-current=${code === lang || nothing} @click=${() => choose(code)}>${name}</button>
    </li>`;
  return html`
    <div class="dropdown-button">
      <button type="button" class="actionbtn icon-globe" aria-expanded="false" @click=${onOpened}>
        ${lookUp(languageNames, lang) ?? languageNames.en}
      </button>
      <ul class="dropdown up">${Object.entries(languageNames).map(row)}</ul>
    </div>`;
}

/** The portal may have disabled localization since the page was rendered. */
function onOpened(): void {
  if (isOffered()) return;
  const { TITLE, DISABLE_CONTENT } = Locale.Account.MULTI_LANGUAGE;
  closeMenus();
  vent.pub('alert:event', { title: TITLE, message: fillHtml(DISABLE_CONTENT) });
}

function choose(code: string): void {
  if (code === App.getPref().lang) return;
  // stored across portals, so that it also applies when the URL names no portal
  App.setUniPref({ lang: code });
  vent.pub('load:language', code, () => App.reload());
}
