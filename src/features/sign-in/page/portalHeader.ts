import { html, render, type TemplateResult } from 'lit-html';
import { ifDefined } from 'lit-html/directives/if-defined.js';
import { App } from '#app/App';
import { webAddress } from '#base/webAddress';
import { ready } from '#view/ready';

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** URL of a banner image that replaces the portal's icon and name. */
    penBanner?: string;
    /** URL of the portal's website. */
    bannerLink?: string;
  }
}

const openedAt = Date.now();

/** Adds a cache-busting parameter, since the image may have changed since the last visit. */
const fresh = (address: string) => `${address}${address.includes('?') ? '&' : '?'}cb=${openedAt}`;

/** Falls back to icon and name when the banner fails to load. */
const showName = ({ target }: Event) => (target as Element).closest('.banner-exist')?.classList.remove('banner-exist');

function iconAndName(): TemplateResult {
  const { penName = '', penImage } = App.getPref();
  return html`
    ${penImage && html`<img class="penLogo" src=${fresh(penImage)} width="46" height="46" alt="">`}
    <span class="penName">${penName}</span>`;
}

/** The portal's banner, or its icon and name, linked to its website. */
export function portalHeader(): TemplateResult {
  const { penName = '', penBanner, bannerLink } = App.getPref();
  return html`
    <header class="penLogin-peninfo">
      <a class=${penBanner ? 'banner-exist' : ''} href=${ifDefined(webAddress(bannerLink))} target="_blank" rel="noopener">
        ${iconAndName()}
        ${penBanner && html`<img class="penBanner" src=${fresh(penBanner)} alt=${penName} @error=${showName}>`}
      </a>
    </header>`;
}

/** Renders the header into every `<loginportalheaderwidget>`, which is how other features embed it. */
export function registerPortalHeader(): void {
  ready('loginportalheaderwidget', (element) => {
    render(element.hasAttribute('penonly') ? iconAndName() : portalHeader(), element);
    return undefined;
  });
}
