import { html, type TemplateResult } from 'lit-html';
import { languageSelector } from '../page/languageSelector';
import { portalHeader } from '../page/portalHeader';
import { sellingPoints } from '../page/sellingPoints';

/** The layout shared by the step pages: portal header, form, language selector and side panel. */
export const stepFrame = (form: TemplateResult, detail: TemplateResult = sellingPoints()): TemplateResult => html`
  <div class="login-column">
    ${portalHeader()}
    ${form}
    <footer>${languageSelector()}</footer>
  </div>
  ${detail}`;
