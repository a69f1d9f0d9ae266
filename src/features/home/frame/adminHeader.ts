import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';

/** Replaces the greeting on the administrator's pages. */
export function adminHeader(isConnected: boolean): TemplateResult {
  const { NETWORK, HOST, ENCRYPTION } = Locale.Glowhall.ADMIN_LOGIN;
  const jurisdiction = App.Discovery.discoveryData?.jurisdiction;
  const location = html`
    <li><p><span class="flag icon-globe" data-jurisdiction=${jurisdiction ?? nothing}></span> ${jurisdiction}</p>${HOST}</li>`;
  return html`
    <ul class="admin-header">
      <li><p class="network ${isConnected ? 'connected icon-checkmark-circled' : 'icon-offline'}"></p>${NETWORK}</li>
      ${jurisdiction ? location : nothing}
      <li><p><span>HTTPS / SSL</span> <span>API/TLS v1.2</span> <span>AES 256 bit</span></p>${ENCRYPTION}</li>
    </ul>`;
}
