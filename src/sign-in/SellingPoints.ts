import { html, type TemplateResult } from 'lit-html';
import { App } from '../app/App';
import '../app/PlatformInfo';
import '../app/permissionManagers';
import { fillHtml } from '../base/markup';
import { Locale } from '../locale/Locale';
import { markup } from '../view/markup';

/**
 * What speaks for the program, beside every page of the sign-in. An open portal has points of its own: draw again on
 * "set:public:settings:permission".
 */
export function sellingPoints(note: TemplateResult | undefined = portalNote()): TemplateResult {
  const { isConsumerMode } = App.portalPermissionsManager;
  const texts = isConsumerMode ? Locale.Login.CONSUMER_LOGIN : Locale.Login;
  const access = App.platformInfo.isIOS ? texts.UACCESS_DETAIL_IOS : texts.UACCESS_DETAIL;
  return html`
    <aside class="login-detail">
      <div>
        ${note}
        <ul class=${isConsumerMode ? 'consumer-portal-points' : 'regular-portal-points'}>
          ${point('secure icon-circle-lock', texts.SECURE, texts.SECURE_DETAIL)}
          ${point('track icon-file-text', texts.TRACK, texts.TRACK_DETAIL)}
          ${point('mobile icon-mobile', texts.UACCESS, access)}
          ${point('recyle icon-circle-arrows', texts.GOGREEN, texts.GOGREEN_DETAIL)}
        </ul>
      </div>
      <poweredbywidget class="poweredBy"></poweredbywidget>
    </aside>`;
}

const portalNote = () =>
  App.portalPermissionsManager.isConsumerMode
    ? undefined
    : html`<p class="login-description">${Locale.Login.NOTE_DETAIL}</p>`;

/** A sign, a title and what it means. Both texts come from our tables and may hold tags. */
export const point = (sign: string, title: string, text: string): TemplateResult => html`
  <li class=${sign}><h2>${markup(fillHtml(title))}</h2> <p>${markup(fillHtml(text))}</p></li>`;
