import { html, render, type TemplateResult } from 'lit-html';
import { ifDefined } from 'lit-html/directives/if-defined.js';
import { App } from '#app/App';
import '#app/preferences/preferences';
import { webAddress } from '#base/webAddress';
import { ready } from '#view/ready';

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Address of a picture that stands for the portal's icon and name. */
    penBanner?: string;
    /** The portal's own site. */
    bannerLink?: string;
  }
}

const openedAt = Date.now();

/** The address of a picture that may have changed since the last visit. */
const fresh = (address: string) => `${address}${address.includes('?') ? '&' : '?'}cb=${openedAt}`;

/** Goes back to icon and name when the banner can't be loaded. */
const showName = ({ target }: Event) => (target as Element).closest('.banner-exist')?.classList.remove('banner-exist');

function iconAndName(): TemplateResult {
  const { penName = '', penImage } = App.getPref();
  return html`
    ${penImage && html`<img class="penLogo" src=${fresh(penImage)} width="46" height="46" alt="">`}
    <span class="penName">${penName}</span>`;
}

/** The portal's banner, or its icon and name; both lead to its own site. */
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

// pages of other rooms show it by this element
ready('loginportalheaderwidget', (element) => {
  render(element.hasAttribute('penonly') ? iconAndName() : portalHeader(), element);
  return undefined;
});
