import { html, type TemplateResult } from 'lit-html';
import { languageSelector } from '../page/languageSelector';
import { portalHeader } from '../page/portalHeader';
import { sellingPoints } from '../page/sellingPoints';

/** What the step pages have in common: the portal above their form, the language below, what speaks for it beside. */
export const stepFrame = (form: TemplateResult, detail: TemplateResult = sellingPoints()): TemplateResult => html`
  <div class="login-column">
    ${portalHeader()}
    ${form}
    <footer>${languageSelector()}</footer>
  </div>
  ${detail}`;
