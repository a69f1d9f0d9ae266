/*
 * Builds the loading screen from the portal's icon, if it has one, a status text and links that
 * let the user out of a stalled start.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';

/** Covers the page while sign-in is in progress. Matches the app's initial loading screen. */
export function splashScreen(): TemplateResult {
  const { INITIALIZING_APPLICATION, RELOAD, RETURN_TO_LOGIN } = Locale.View;
  const { penImage } = App.getPref();
  // An empty `href` points to the current address, so following it reloads the page.
  return html`
    <div id="app-splash-screen" class="login-loader">
      <div class="AjaxLoaderView">
        ${penImage ? html`<img id="loaderPenImage" src=${penImage} width="46" height="46" alt="">` : nothing}
        <p class="ajax-loader-text" role="status">${INITIALIZING_APPLICATION}</p>
      </div>
      <p class="SplashLink">
        <a href="">${RELOAD}</a>${App.isChrome ? nothing : html`<a href="/">${RETURN_TO_LOGIN}</a>`}
      </p>
    </div>`;
}
