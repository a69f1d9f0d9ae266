import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { markup } from '#view/markup';
import { sidePanel } from './sidePanel';

/** The side panel that lists the product's benefits. Portals with open registration have their own texts. */
export function sellingPoints(): TemplateResult {
  const { isConsumerMode } = App.portalPermissionsManager;
  const texts = isConsumerMode ? Locale.Login.CONSUMER_LOGIN : Locale.Login;
  const access = App.platformInfo.isIOS ? texts.UACCESS_DETAIL_IOS : texts.UACCESS_DETAIL;
  return sidePanel(html`
    <p class="login-description ${isConsumerMode ? 'hide' : ''}">${Locale.Login.NOTE_DETAIL}</p>
    <ul class=${isConsumerMode ? 'consumer-portal-points' : 'regular-portal-points'}>
      ${point('secure icon-circle-lock', texts.SECURE, texts.SECURE_DETAIL)}
      ${point('track icon-file-text', texts.TRACK, texts.TRACK_DETAIL)}
      ${point('mobile icon-mobile', texts.UACCESS, access)}
      ${point('recyle icon-circle-arrows', texts.GOGREEN, texts.GOGREEN_DETAIL)}
    </ul>`);
}

/** A list item with icon, title and description. Both texts are rendered as HTML, so they must be trusted. */
export const point = (icon: string, title: string, text: string): TemplateResult => html`
  <li class=${icon}><h2>${markup(fillHtml(title))}</h2> <p>${markup(fillHtml(text))}</p></li>`;
