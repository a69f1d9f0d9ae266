import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '../app/App';
import type {} from '../app/alert';
import '../app/reload';
import { Service } from '../app/Service';
import { vent } from '../base/bus';
import { fillHtml } from '../base/markup';
import { Locale } from '../locale/Locale';
import { languages } from '../locale/languages';
import { lookUp } from '../locale/lookUp';
import { menuButton } from './menuButton';

const isOffered = () => Service.getData('public_settings', 'localization')?.enabled === true;

/** Draws nothing where the portal does not offer a choice. */
export function languageSelector(): TemplateResult | typeof nothing {
  if (!isOffered()) return nothing;
  const { lang = 'en' } = App.getPref();
  const row = ([code, name]: [string, string]) => html`
    <li>
      <button type="button" lang=${code} aria-current=${code === lang || nothing} @click=${() => choose(code)}>${name}</button>
    </li>`;
  return menuButton({
    label: lookUp(languages, lang) ?? languages.en,
    look: 'actionbtn icon-globe',
    rows: Object.entries(languages).map(row),
    mayOpen,
  });
}

/** The portal may have withdrawn the choice since the page was drawn. */
function mayOpen(): boolean {
  const { TITLE, DISABLE_CONTENT } = Locale.Account.MULTI_LANGUAGE;
  if (!isOffered()) vent.pub('alert:event', { title: TITLE, message: fillHtml(DISABLE_CONTENT) });
  return isOffered();
}

function choose(code: string): void {
  if (code === App.getPref().lang) return;
  // the page without a portal shall speak it too
  App.setUniPref({ lang: code });
  vent.pub('load:language', code, () => App.reload());
}
