import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { isInCampaigns } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { ownAddress } from '#service/session/storedSession';
import { failedBanner } from '#view/failedPanel';
import type { SheetHeaders } from '../events';
import { refresh } from '../refresh';
import type { Sheet } from '../Sheet';

export interface PaneOptions {
  /** The layout's name, and the marks of the item's state. */
  className: string;
  /** The header's second line: how the item travels, and in which state it is. */
  method: unknown;
  /** Stands in place of the portal line. */
  warning?: unknown;
  hasRefresh?: boolean;
  /** Shows the error banner above the content. */
  hasFailed?: boolean | undefined;
  /** Replace the portal's and the user's values. */
  headers?: SheetHeaders | undefined;
}

/** The frame of every kind of item. While the loading view shows, the content is hidden but stays rendered. */
export function pane(sheet: Sheet, options: PaneOptions, content: unknown): TemplateResult {
  const { className, method, warning, hasRefresh, hasFailed, headers } = options;
  // without a click, as when the connection is back, the user may be reading here
  const retry = (click?: Event) => refresh(sheet, !click);
  const refreshButton = html`
    <button class="refresh-btn actionbtn only-icon icon-refresh" @click=${() => refresh(sheet)}>
      <span>${Locale.MessageList.REFRESH}</span>
    </button>`;
  return html`
    <div class="DOZ-tl ${className}">
      <header class="DOZ-md-header">
        ${title(hasRefresh ? refreshButton : nothing)}
        <div class="DOZ-tl-toolbar toolbar">${method}</div>
        ${warning ?? portalBlock(headers)}
      </header>
      <div class="DOZ-tl-content ${sheet.isLoading ? 'hide' : ''}">
        ${hasFailed ? failedBanner(retry) : nothing} ${content} ${poweredBy()}
      </div>
      ${sheet.isLoading ? loadingView() : nothing}
    </div>`;
}

/** The sheet without an item: between two of them, or when none is open. */
export function emptyPane({ isLoading }: Sheet): TemplateResult {
  const note = html`<div class="in-place icon-trackleaf"><p>${Locale.Trackleaf.NO_INFORMATION_AVAILABLE}</p></div>`;
  return html`
    <div class="DOZ-tl empty">
      <header class="DOZ-md-header">${title(nothing)}</header>
      ${isLoading ? loadingView() : note}
    </div>`;
}

/** "Secure Message", as this product calls it, or "Secure Campaign". */
export function productTitle(productType = App.ProductType): string {
  const { SECURE_CAMPAIGN, SECURE_EMAIL, SECURE_EMAIL_XFR } = Locale.Trackleaf;
  return isInCampaigns() ? SECURE_CAMPAIGN : (lookUp(SECURE_EMAIL_XFR, productType) ?? SECURE_EMAIL);
}

function title(button: unknown): TemplateResult {
  const { MESSAGE_DETAILS_HEADER, MESSAGE_DETAILS_HEADER_TITLE } = Locale.Trackleaf;
  return html`
    <div class="DOZ-md-title">
      <button
        class="back-btn actionbtn only-icon icon-left hide-desktop hide-laptop"
        @click=${() => vent.pub('click:back:banner')}
      >
        <span>${Locale.Shell.BACK}</span>
      </button>
      <h2 class="icon-trackleaf" title=${MESSAGE_DETAILS_HEADER_TITLE}>${MESSAGE_DETAILS_HEADER}</h2>
      ${button}
    </div>`;
}

function portalBlock(headers?: SheetHeaders): TemplateResult {
  const { penImageSmall, penName, emailAddress } = { ...App.getPref(), emailAddress: ownAddress(), ...headers };
  const text = [penName, emailAddress, App.View.userGroupName()].filter(Boolean).join(' · ');
  return html`
    <p class="portal-block">
      ${penImageSmall ? html`<img src=${penImageSmall} alt="">` : nothing}
      <span class="line" title=${text}>${text}</span>
    </p>`;
}

const loadingView = () => html`
  <div class="DOZ-tl-loading AjaxLoaderView" role="status">${Locale.Trackleaf.LOADING_MESSAGE_TL}</div>`;

function poweredBy() {
  const { poweredByImage } = App.getPref();
  if (!poweredByImage) return nothing;
  const settings = Service.getData('public_settings') || undefined;
  const link = webAddress(settings?.branding?.poweredBy?.websiteUrl || settings?.legacyWebLink);
  const logo = html`<img class="penPowerBy" src=${poweredByImage} alt=${link ? new URL(link).hostname : ''}>`;
  const openInSystemBrowser = (event: Event) => {
    if (App.platform !== 'mobile') return;
    event.preventDefault();
    window.open(link, '_system', 'location=yes');
  };
  return html`
    <p class="penPowerByHolder">
      ${Locale.Trackleaf.POWERED_BY}
      ${link ? html`<a href=${link} target="_blank" rel="noopener" @click=${openInSystemBrowser}>${logo}</a>` : logo}
    </p>`;
}
